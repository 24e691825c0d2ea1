#include "social/leaderboards/Top100Controller.h"

#include "engine/base/clock.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/events/ITimingManager.h"
#include "shell/logging/Logger.h"

namespace Tessaro {

// In seconds. The shortest one keeps a week that is over by this device's clock from being requested endlessly.
static constexpr double RefreshAfterExpiry = 2, ShortestRefresh = 30, LongestRefresh = 365 * 86'400;

Top100Controller::Top100Controller(IServiceLocator& locator, IContext* context)
    : DisposableBaseController(locator, context)
    , _top100Model(locator.Require<Top100Model>())
    , _previousTop100Model(locator.Require<PreviousTop100Model>())
    , _userModel(locator.Require<UserModel>())
    , _requestService(locator.Require<IRequestService>())
    , _timingManager(locator.Require<ITimingManager>()) {}

engine::Task<> Top100Controller::LoadView() {
    return LoadInto(_top100View, ViewName::Top100View, ViewLayer::Top, this);
}

void Top100Controller::OnViewLoaded() {
    WhileLoaded(_top100Model->OnTop100Updated, [this] { ShowCurrentWeek(); });
    WhileLoaded(_previousTop100Model->OnTop100Updated, [this] { ShowPrevWeek(); });
}

void Top100Controller::OnViewShown() {
    DisposableBaseController::OnViewShown();
    OpenTab();
}

void Top100Controller::OnViewUnloadStarted() {
    _refresh.Cancel();
    _currentTab = CurrentWeekTab;
}

void Top100Controller::OnTabSelected(int index) {
    if (std::exchange(_currentTab, index) != index) OpenTab();
}

void Top100Controller::OpenTab() {
    const std::vector<std::string> boards{"TRN", "CHIP", "SAFE"};
    // A retry, in case no answer comes: an answer reschedules it.
    _refresh = _timingManager->SetDelayed(engine::TimeSpan::FromSeconds(ShortestRefresh), [this] { OpenTab(); });
    _top100View->SelectTab(_currentTab);
    if (_currentTab == CurrentWeekTab) {
        if (_top100Model->IsUpdateRequired()) _requestService->SendWeeklyLeaderboard(boards);
        else ShowCurrentWeek();
    } else if (_currentTab == PrevWeekTab) {
        if (_previousTop100Model->IsUpdateRequired()) _requestService->SendPreviousWeekLeaderboard(boards);
        else ShowPrevWeek();
    } else {
        _refresh.Cancel();
        _top100View->OpenRulesTab();
    }
}

// An answer may come when the player has gone on to another tab.
void Top100Controller::ShowCurrentWeek() {
    if (_currentTab != CurrentWeekTab) return;
    _top100View->OpenCurrentWeekTab(*_top100Model, _userModel->UserId);
    ScheduleRefresh(*_top100Model);
}

void Top100Controller::ShowPrevWeek() {
    if (_currentTab != PrevWeekTab) return;
    _top100View->OpenPrevWeekTab(*_previousTop100Model, _userModel->UserId);
    ScheduleRefresh(*_previousTop100Model);
}

void Top100Controller::ScheduleRefresh(const WeeklyBoards& boards) {
    const double secondsLeft = boards.ExpireTime / 1000. - engine::clock.UnixMilliseconds() / 1000.;
    const double delay = std::clamp(secondsLeft + RefreshAfterExpiry, ShortestRefresh, LongestRefresh);
    _refresh = _timingManager->SetDelayed(engine::TimeSpan::FromSeconds(delay), [this] {
        Logger::Info("Timer fired and leaderboard updated {0}", _currentTab);
        _top100Model->LastUpdateTime = {};
        OpenTab();
    });
}

}    // namespace Tessaro
