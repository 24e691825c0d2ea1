/*
 * Debug panel for one prestitial ad: the overrides pass the steps of FullScreenAdPanel to the
 * PeloraManager.
 */
#pragma once
#include "dev_scenarios/ads_menu/panels/FullScreenAdPanel.h"

namespace Vantor::Ads::Engine::DebugMenu {

class PeloraUIPrestitialManager : public FullScreenAdPanel {
public:
    PeloraUIPrestitialManager() : FullScreenAdPanel("PeloraUIPrestitialManager") {}

private:
    void Subscribe(PeloraManager& manager) override;
    bool AdExists() const override { return Manager().IsPrestitialAdExists(_slotName); }
    void CreateAd() override { Manager().CreatePrestitialAd(_slotName); }
    void PrecacheAd() override { Manager().PrecachePrestitialAd(_slotName); }
    // Needs the slot name alone; no surface is passed, unlike in the interstitial and rewarded
    // panels.
    void ShowAd() override { Manager().ShowPrestitialAd(_slotName); }
    void DestroyAd() override { Manager().DestroyPrestitialAd(_slotName); }
};

}    // namespace Vantor::Ads::Engine::DebugMenu
