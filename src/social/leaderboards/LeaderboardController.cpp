#include "social/leaderboards/LeaderboardController.h"

#include "lobby/models/RoomModel.h"
#include "shell/screens/Messages.h"
#include "shell/utils/Constants.h"
#include "shell/utils/IsRecent.h"
#include "shell/utils/Util.h"
#include "social/profile/IProfileService.h"
#include "web_api/events/social/LeaderboardEvents.h"

namespace Tessaro {

LeaderboardController::LeaderboardController(IServiceLocator& locator, IContext* context)
    : BaseController(locator, context)
    , _locator(locator.shared_from_this())
    , _profileService(locator.Require<IProfileService>())
    , _currentRoomModel(locator.Require<CurrentRoomModel>())
    , _categories(locator.Require<LeaderboardCategories>())
    , _basicPopupManager(locator.Require<IBasicPopupManager>()) {}

engine::Task<> LeaderboardController::LoadView() {
    return LoadInto(_leaderboardView, ViewName::Leaderboard, ViewLayer::Middle, this);
}

void LeaderboardController::OnViewLoaded() {
    WhileLoaded(_currentRoomModel->JoinRoomResulted, [this](int) {
        _categories->Clear();
        // What it shows, or waits for, is the last room's board.
        if (Context->IsOpen<ILeaderboardController>()) OnLeaderBoardSectionPressed(_section);
    });
}

void LeaderboardController::OnViewShown() {
    BaseController::OnViewShown();
    _leaderboardView->SetContext(_currentRoomModel->IsInLobby());
}

void LeaderboardController::OnViewUnloadStarted() {
    _categories->Clear();
    _onFetched.Cancel();
    _onFetchFailed.Cancel();
}

void LeaderboardController::OnLeaderBoardSectionPressed(LeaderboardType type) {
    _section = type;
    LeaderboardCategory* category = _categories->GetCategory(type);
    if (!category) return;
    _onFetched.Cancel();
    _onFetchFailed.Cancel();
    const auto longestAge = engine::TimeSpan::FromSeconds(Constants::Leaderboard::CacheExpiryDuration);
    if (IsRecent(category->LastUpdatedTime, longestAge) && !category->Players.empty())
        _leaderboardView->FillView(category->Players);
    else Fetch(*category);
}

void LeaderboardController::Fetch(LeaderboardCategory& category) {
    const std::shared_ptr<LeaderboardCategory> shared(_categories, &category);
    std::shared_ptr<QueueableEvent> request;
    if (category.Type == LeaderboardType::Top25) request = std::make_shared<LeaderboardEvent>(*_locator, shared);
    else request = std::make_shared<LeaderboardDailyEvent>(*_locator, shared);
    _onFetched = request->OnSucceeded.Subscribe([this, &category] { _leaderboardView->FillView(category.Players); });
    _onFetchFailed = request->OnFailed.Subscribe([this](const Error&) { OnFetchFailed(); });
    request->Execute();
}

void LeaderboardController::OnFetchFailed() {
    _leaderboardView->FillView({});
    if (!Context->IsOpen<ILeaderboardController>()) return;
    const auto close = Messages::ClosingButton(PopupButtonType::Close);
    _basicPopupManager->CreateBasicPopup(Messages::Notice(Util::Localized("generic_error"), close).Build());
}

engine::Task<> LeaderboardController::OpenProfile(std::int64_t uid) {
    const auto isStillHere = [context = Context] { return context->IsOpen<ILeaderboardController>(); };
    co_await _profileService->OpenProfile(uid, Context, isStillHere);
    if (_leaderboardView) _leaderboardView->StopLoading();
}

}    // namespace Tessaro
