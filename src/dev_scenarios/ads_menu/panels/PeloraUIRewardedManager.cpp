/*
 * Follows a rewarded ad from loading to credit. Once the ad has loaded, the panel shows the
 * branded HUD and tells the manager that the player was prompted; showing the ad first tells it
 * that the prompt was accepted. Credit validation arrives as separate events, which update the
 * reward label and the report. Disposing clears both the HUD and the label.
 */
#include "dev_scenarios/ads_menu/panels/PeloraUIRewardedManager.h"

#include "engine/base/console.h"

namespace Vantor::Ads::Engine::DebugMenu {

void PeloraUIRewardedManager::Describe(engine::Fields& fields) {
    FullScreenAdPanel::Describe(fields);
    fields.Link("brandedHud", brandedHud);
    reward.Describe(fields);
}

void PeloraUIRewardedManager::Subscribe(PeloraManager& manager) {
    ReportOn(manager.OnRewardedAdClicked, "HandleAdClicked", "Ad clicked. At surface: '{0}'");
    ReportOn(manager.OnRewardedAdDisplayed, "OnAdDisplayed", "Ad displayed. At surface: '{0}'");
    ReportOn(manager.OnRewardedAdFailedMemoryThreshold, "HandleAdFailedMemoryThreshold",
             "Ad failed memory threshold: low memory at '{1}' at surface: '{0}'");
    ReportOn(manager.OnRewardedAdFailedToDisplay, "HandleAdFailedToDisplay", "Ad failed to display. at surface: '{0}'");
    ReportOn(manager.OnRewardedAdFailedToLoad, "HandleAdFailedToLoad", "Ad failed to load.", Kind::Automation);
    // Handled by hand rather than through ReportOn because the text depends on DidReceiveCredit.
    // With a credit at surface "shop" it reads: Ad dismissed with credit. At surface: 'shop'.
    Listen(manager.OnRewardedAdDismissedWithResult, [this](AdObject& ad, const RewardedAdEventArgs& arguments) {
        if (!IsOwn(ad.SlotName())) return;
        Report("HandleAdDismissed", engine::Format("Ad dismissed {1} credit. At surface: '{0}'", arguments.SurfaceName,
                                                   arguments.DidReceiveCredit ? "with" : "without"));
    });
    Listen(manager.OnRewardedAdLoaded, [this](AdObject& ad, const RewardedAdEventArgs&) {
        if (IsOwn(ad.SlotName())) HandleAdLoaded();
    });
    SubscribeCredits(manager);
}

void PeloraUIRewardedManager::SubscribeCredits(PeloraManager& manager) {
    Listen(manager.OnCreditValidationSuccess, [this](const CreditSuccessEventArgs& credit) {
        // Credit events name their slot, so credits earned in other slots leave this panel's label
        // and report unchanged.
        if (!IsOwn(credit.SlotName)) return;
        ShowReport(reward.ShowSuccess(credit, "PeloraUIRewardedManager HandleCreditValidationSuccess"),
                   Kind::Automation);
    });
    Listen(manager.OnCreditValidationFailure, [this](const CreditFailureEventArgs& credit) {
        if (!IsOwn(credit.SlotName)) return;
        ShowReport(reward.ShowFailure(credit, "PeloraUIRewardedManager HandleCreditValidationFailure"),
                   Kind::Automation);
    });
}

void PeloraUIRewardedManager::HandleAdLoaded() {
    engine::console.Plain("PeloraUIRewardedManager: HandleAdLoaded");
    ShowReport("Ad loaded.", Kind::Automation);
    brandedHud->Show(Manager().GetRewardedAdBrandedHudIcon(_slotName));
    // Both calls tell the manager that the offer is now before the player. They wait for the load,
    // so no offer is recorded for an ad that failed to load.
    Manager().DidPromptRewardedAd(_slotName, Surface());
    Manager().DidSurfaceRewardedAd(_slotName, Surface());
}

void PeloraUIRewardedManager::ShowAd() {
    // These two are the counterparts of the calls in HandleAdLoaded and use the same slot and
    // surface. They come before the show call, so acceptance is recorded ahead of the display.
    Manager().DidPromptAcceptRewardedAd(_slotName, Surface());
    Manager().DidSurfaceClickRewardedAd(_slotName, Surface());
    Manager().ShowRewardedAd(_slotName, Surface());
}

void PeloraUIRewardedManager::Dispose() {
    FullScreenAdPanel::Dispose();
    if (brandedHud) brandedHud->DismissBrandedHUD();
    // Puts the label back to "Reward: None", so the last credit is not taken for one of the next
    // ad.
    reward.Reset();
}

}    // namespace Vantor::Ads::Engine::DebugMenu
