/*
 * Decides which wheel button the player sees, and opens the page with the wheels. SetButtonsState
 * makes the choice anew when the view is shown, a video has loaded or the wheel data has changed.
 * A free spin with a video at hand goes before the super wheel, and without either the buttons are
 * hidden. The same method also opens the page unasked when there is a new spin.
 */
#include "store/wheel/FortuneWheelButtonController.h"

#include "ads/game/IRewardedAdService.h"
#include "shell/logging/Logger.h"
#include "store/wheel/IFortuneWheelService.h"

namespace Tessaro {

FortuneWheelButtonController::FortuneWheelButtonController(IServiceLocator& locator, IContext* context)
    : BaseController(locator, context)
    , _service(locator.Require<IFortuneWheelService>())
    , _rewardedAdService(locator.Require<IRewardedAdService>())
    , _tracker(locator) {}

engine::Task<> FortuneWheelButtonController::LoadView() {
    return LoadInto(_buttonView, ViewName::FortuneWheelButton, ViewLayer::Bottom, this);
}

void FortuneWheelButtonController::OnViewLoaded() {
    // A video that has just loaded isn't bound to a RewardedVideoPlace, so the wheel can use it.
    WhileLoaded(_rewardedAdService->OnVideoStatusChanged, [this](RewardedVideoPlace, RewardedVideoResult result) {
        if (result == RewardedVideoResult::Loaded) engine::ReportIfFails(SetButtonsState());
    });
    WhileLoaded(_service->OnUserWheelDataUpdated, [this] { engine::ReportIfFails(SetButtonsState()); });
}

void FortuneWheelButtonController::OnViewShown() {
    BaseController::OnViewShown();
    engine::ReportIfFails(SetButtonsState(/*isNewVisit=*/true));
}

engine::Task<> FortuneWheelButtonController::SetButtonsState(bool isNewVisit) {
    Logger::Info("FortuneWheelButtonController SetButtonsState");
    const bool hasFreeSpin = co_await _service->IsFreeWheelAvailable();
    const bool hasSuperWheel = co_await _service->IsSuperWheelAvailable();
    std::string funnelId;
    // A free spin without a video falls through to the super wheel.
    if (hasFreeSpin && _rewardedAdService->IsRewardedAdAvailable(funnelId)) {
        Logger::Info("FortuneWheelButtonController SetButtonsState ShowFreeWheelButton");
        // The view may have gone while the service's answers were awaited, hence the check in each
        // branch.
        if (_buttonView) _buttonView->ShowFreeWheelButton();
    } else if (hasSuperWheel) {
        Logger::Info("FortuneWheelButtonController SetButtonsState ShowSuperWheelButton");
        if (_buttonView) _buttonView->ShowSuperWheelButton(_service->SuperWheelRemainingTime());
    } else {
        Logger::Info("FortuneWheelButtonController SetButtonsState HideWheelButtons");
        if (_buttonView) _buttonView->HideWheelButtons();
    }
    // The page of a spin can't be closed, and would come back as often as its claim is refused.
    const bool hasOnlyRefusedSpins = _service->GetAvailableWheels().empty() && !_service->GetClaimableWheels().empty();
    // Only OnViewShown passes isNewVisit, so a loaded video or new data doesn't bring the page
    // back for a refused spin. A new spin opens it in each of these cases.
    if (_service->HasNewSpin() || (isNewVisit && hasOnlyRefusedSpins)) Context->Open<IFortuneWheelScrollController>();
}

void FortuneWheelButtonController::OpenWheels(WheelType pressed) {
    // While the page is open a further press neither opens it again nor is tracked.
    if (Context->IsOpen<IFortuneWheelScrollController>()) return;
    Context->Open<IFortuneWheelScrollController>();
    _tracker.ButtonPressed(pressed);
}

}    // namespace Tessaro
