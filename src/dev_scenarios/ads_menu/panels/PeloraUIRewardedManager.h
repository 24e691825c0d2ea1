/*
 * Debug panel for one rewarded ad. It adds a branded HUD and a reward label to the flow of
 * FullScreenAdPanel, and both are brought up to date by the manager's events rather than by the
 * buttons.
 */
#pragma once
#include "dev_scenarios/ads_menu/panels/BrandedHud.h"
#include "dev_scenarios/ads_menu/panels/FullScreenAdPanel.h"
#include "dev_scenarios/ads_menu/panels/RewardLabel.h"

namespace Vantor::Ads::Engine::DebugMenu {

class PeloraUIRewardedManager : public FullScreenAdPanel {
public:
    PeloraUIRewardedManager() : FullScreenAdPanel("PeloraUIRewardedManager") {}
    void Dispose() override;
    void Describe(engine::Fields& fields) override;

private:
    void Subscribe(PeloraManager& manager) override;
    // Called at the end of Subscribe; kept apart because credits come as events of their own,
    // without an AdObject.
    void SubscribeCredits(PeloraManager& manager);
    void HandleAdLoaded();
    bool AdExists() const override { return Manager().IsRewardedAdExists(_slotName); }
    void CreateAd() override { Manager().CreateRewardedAd(_slotName); }
    void PrecacheAd() override { Manager().PrecacheRewardedAd(_slotName); }
    void ShowAd() override;
    void DestroyAd() override { Manager().DestroyRewardedAd(_slotName); }

    engine::Ref<BrandedHud> brandedHud;
    RewardLabel reward;
};

}    // namespace Vantor::Ads::Engine::DebugMenu
