/*
 * Reports the events of a DAP icon and of its full-screen ad, shows how credits were validated,
 * and works out where the icon lies on the screen. Creation, showing and disposal are steered by
 * PlacedAdPanel, which also has the icon placed again when the screen turns.
 */
#include "dev_scenarios/ads_menu/panels/PeloraUIDAPManager.h"

#include "engine/base/number_text.h"
#include "engine/device/screen.h"

namespace Vantor::Ads::Engine::DebugMenu {

void PeloraUIDAPManager::Describe(engine::Fields& fields) {
    // The base links its own fields first; the reward label is linked by RewardLabel itself.
    PlacedAdPanel::Describe(fields);
    reward.Describe(fields);
}

void PeloraUIDAPManager::Subscribe(PeloraManager& manager) {
    ReportOn(manager.OnDAPIconLoaded, "HandleDAPIconLoaded", "DAP Icon loaded at {0}.");
    ReportOn(manager.OnDAPIconDisplayed, "HandleDAPIconDisplayed", "DAP Icon displayed at {0}.");
    ReportOn(manager.OnDAPIconClicked, "HandleOnDAPIconClicked", "DAP Icon clicked at {0}.", Kind::Automation);
    ReportOn(manager.OnDAPIconFailedToDisplay, "HandleDAPIconFailedToDisplay", "DAP Icon failed to display at {0}.",
             Kind::Automation);
    // The only report here with a second placeholder, {1}, which its text uses for the memory
    // figure.
    ReportOn(manager.OnDAPFailedMemoryThreshold, "HandleDAPFailedMemoryThreshold",
             "DAP failed to display at {0}.: low memory at {1}");
    ReportOn(manager.OnFullScreenAdDisplayed, "HandleFullScreenAdDisplayed", "FullScreen Ad displayed at {0}");
    ReportOn(manager.OnFullSreenAdClicked, "HandleFullSreenAdClicked", "FullSreen Ad clicked at {0}");
    ReportOn(manager.OnFullScreenAdFailedToDisplay, "HandleFullScreenAdFailedToDisplay",
             "FullScreen Ad Failed to display at {0}");
    ReportOn(manager.OnFullScreenAdFailedToLoad, "HandleFullScreenAdFailedToLoad",
             "FullScreen Ad failed to load at {0}");
    ReportOn(manager.OnFullScreenAdLoaded, "HandleFullScreenAdLoaded", "FullScreen Ad loaded at {0}");
    ReportOn(manager.OnFullScreenAdDismissed, "HandleFullScreenAdDismissed", "FullScreen Ad dismissed at {0}");

    // Credits of any slot are shown.
    Listen(manager.OnCreditValidationSuccess, [this](const CreditSuccessEventArgs& credit) {
        // ShowSuccess does two jobs: it updates the reward label and returns the sentence that
        // becomes the panel's report. ShowFailure below works the same way.
        ShowReport(reward.ShowSuccess(credit, "PeloraUIDAPManager HandleCreditValidationSuccess"), Kind::Automation);
    });
    Listen(manager.OnCreditValidationFailure, [this](const CreditFailureEventArgs& credit) {
        ShowReport(reward.ShowFailure(credit, "PeloraUIDAPManager PeloraUIDAPManager"), Kind::Automation);
    });
}

// Reads the screen size on each call, so a call after a turn gives a position that fits the new
// width and height. A screen of 1080 by 1920 gives 432 across (1080 * 0.4) and 1344 down (1920 *
// 0.7), with both sides 100.
void PeloraUIDAPManager::SetDAPIconPosition() {
    constexpr double across = 0.4, down = 0.7;    // of the screen
    constexpr std::int32_t side = 100;
    const auto round = [](double pixels) { return static_cast<std::int32_t>(engine::RoundToEven(pixels)); };
    Manager().SetDAPIconPosition(
        _slotName, {round(engine::screen.width * across), round(engine::screen.height * down), side, side});
}

}    // namespace Vantor::Ads::Engine::DebugMenu
