/*
 * Reports what happens to an interstitial ad and shows a branded HUD once the ad has loaded. Most
 * events become a plain report through ReportOn; the loaded event has a handler of its own because
 * it must also fetch the HUD's icon. The HUD stays until it is dismissed, which disposing of the
 * panel's ad does.
 */
#include "dev_scenarios/ads_menu/panels/PeloraUIInterstitialManager.h"

#include "engine/base/console.h"

namespace Vantor::Ads::Engine::DebugMenu {

void PeloraUIInterstitialManager::Describe(engine::Fields& fields) {
    FullScreenAdPanel::Describe(fields);
    fields.Link("brandedHud", brandedHud);
}

void PeloraUIInterstitialManager::Subscribe(PeloraManager& manager) {
    ReportOn(manager.OnInterstitialAdClicked, "HandleAdClicked", "Ad clicked at surface {0}");
    ReportOn(manager.OnInterstitialAdDismissed, "HandleAdDismissed", "Ad dismissed at surface {0}");
    ReportOn(manager.OnInterstitialAdDisplayed, "HandleAdDisplayed", "Ad displayed at surface {0}");
    ReportOn(manager.OnInterstitialAdFailedToDisplay, "HandleAdFailedToDisplay", "Ad failed to display at surface {0}");
    ReportOn(manager.OnInterstitialAdFailedMemoryThreshold, "HandleAdFailedMemoryThreshold",
             "Ad failed to display: low memory at '{1}' at surface {0}");
    ReportOn(manager.OnInterstitialAdFailedToLoad, "HandleAdFailedToLoad", "Ad failed to load.", Kind::Automation);
    ReportOn(manager.OnInterstitialAdSkipped, "HandleAdSkipped", "Ad skipped.");
    // Takes only the ad object, so the slot has to be read from the ad for the IsOwn test.
    Listen(manager.OnInterstitialAdLoaded, [this](AdObject& ad) {
        if (IsOwn(ad.SlotName())) HandleAdLoaded();
    });
}

void PeloraUIInterstitialManager::HandleAdLoaded() {
    engine::console.Plain("PeloraUIInterstitialManager: HandleAdLoaded");
    ShowReport("Ad Loaded.", Kind::Automation);
    // The icon is asked for by slot name, and only after that slot's ad has reported that it
    // loaded.
    brandedHud->Show(Manager().GetInterstitialBrandedHudIcon(_slotName));
}

void PeloraUIInterstitialManager::CreateAd() {
    // Set before the ad is created, so that the id is already in place when the manager makes it.
    NativeInterface::SetPeloraAppLoadId(PlaceholderAppLoadId);
    Manager().CreateInterstitialAd(_slotName);
}

void PeloraUIInterstitialManager::Dispose() {
    FullScreenAdPanel::Dispose();
    // The reference is tested so that a panel without a HUD can be disposed of too.
    if (brandedHud) brandedHud->DismissBrandedHUD();
}

}    // namespace Vantor::Ads::Engine::DebugMenu
