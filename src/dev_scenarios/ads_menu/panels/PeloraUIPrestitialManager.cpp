/*
 * Turns each prestitial event into a fixed report. The texts have no placeholders, so surface
 * names do not appear in them, and loading needs no handler of its own because there is no HUD or
 * reward to update.
 */
#include "dev_scenarios/ads_menu/panels/PeloraUIPrestitialManager.h"

namespace Vantor::Ads::Engine::DebugMenu {

void PeloraUIPrestitialManager::Subscribe(PeloraManager& manager) {
    ReportOn(manager.OnPrestitialAdClicked, "HandleAdClicked", "Ad clicked.");
    ReportOn(manager.OnPrestitialAdDismissed, "HandleAdDismissed", "Ad dismissed.");
    ReportOn(manager.OnPrestitialAdDisplayed, "HandleAdDisplayed", "Ad displayed.");
    ReportOn(manager.OnPrestitialAdFailedToDisplay, "HandleAdFailedToDisplay", "Ad failed to display.");
    ReportOn(manager.OnPrestitialAdFailedToLoad, "HandleAdFailedToLoad", "Ad failed to load.");
    ReportOn(manager.OnPrestitialAdLoaded, "HandleAdLoaded", "Ad loaded.");
    ReportOn(manager.OnPrestitialAdSkipped, "HandleAdSkipped", "Ad skipped.");
}

}    // namespace Vantor::Ads::Engine::DebugMenu
