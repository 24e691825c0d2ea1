/*
 * Debug panel that drives one banner ad by its slot name. PlacedAdPanel decides when the ad is
 * created, placed, shown or destroyed, and the overrides pass each step on to the PeloraManager.
 */
#pragma once
#include "dev_scenarios/ads_menu/panels/PlacedAdPanel.h"

namespace Vantor::Ads::Engine::DebugMenu {

class PeloraUIBannerManager : public PlacedAdPanel {
public:
    // Static, so the chosen position is shared by all instances and outlives any single panel.
    static inline BannerRectangle::BannerPosition bannerPosition = BannerRectangle::BannerPosition::Bottom;

    PeloraUIBannerManager() : PlacedAdPanel("PeloraUIBannerManager", "banner") {}
    void SetBannerPosition();
    void Describe(engine::Fields& fields) override;

private:
    void Subscribe(PeloraManager& manager) override;
    bool AdExists() const override { return Manager().IsBannerAdExists(_slotName); }
    void CreateAd() override { Manager().CreateBannerAd(_slotName); }
    // Runs right after creation and again whenever the screen turns.
    void PlaceAd() override { SetBannerPosition(); }
    void ShowAd() override { Manager().ShowBannerAd(_slotName); }
    void HideAd() override { Manager().HideBannerAd(_slotName); }
    void DestroyAd() override { Manager().DestroyBannerAd(_slotName); }

    engine::Ref<engine::Text> screenWidthLabel, screenHeightLabel, bannerWidthLabel, bannerHeightLabel;
    BannerRectangle _bannerRectangle;
};

}    // namespace Vantor::Ads::Engine::DebugMenu
