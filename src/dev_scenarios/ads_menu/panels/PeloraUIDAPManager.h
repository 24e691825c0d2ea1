/*
 * Debug panel for one DAP icon. Each override hands a step of PlacedAdPanel to the PeloraManager
 * under the panel's slot name, and creating and showing also pass a surface name.
 */
#pragma once
#include "dev_scenarios/ads_menu/panels/PlacedAdPanel.h"
#include "dev_scenarios/ads_menu/panels/RewardLabel.h"

namespace Vantor::Ads::Engine::DebugMenu {

class PeloraUIDAPManager : public PlacedAdPanel {
public:
    PeloraUIDAPManager() : PlacedAdPanel("PeloraUIDAPManager", "dap") {}
    void SetDAPIconPosition();
    void Describe(engine::Fields& fields) override;

private:
    void Subscribe(PeloraManager& manager) override;
    // Derived from the slot name, so CreateAd and ShowAd agree on it: slot "a" gives
    // "a_surfaceName".
    std::string Surface() const { return _slotName + "_surfaceName"; }
    bool AdExists() const override { return Manager().IsDAPExists(_slotName); }
    void CreateAd() override { Manager().CreateDAP(_slotName, Surface()); }
    void PlaceAd() override { SetDAPIconPosition(); }
    void ShowAd() override { Manager().ShowDAP(_slotName, Surface()); }
    void HideAd() override { Manager().HideDAP(_slotName); }
    void DestroyAd() override { Manager().DestroyDAP(_slotName); }

    RewardLabel reward;
};

}    // namespace Vantor::Ads::Engine::DebugMenu
