#include "social/friends/FriendRequestIncomingController.h"

#include <utility>

#include "analytics/game/ILocalTrackingService.h"
#include "analytics/game/ITrackService.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/screens/IViewGenerator.h"
#include "shell/utils/Constants.h"
#include "social/models/IFriendsManager.h"

namespace Tessaro {

FriendRequestIncomingController::FriendRequestIncomingController(IServiceLocator& locator, bool isInGame)
    : _friendsManager(locator.Require<IFriendsManager>())
    , _requestService(locator.Require<IRequestService>())
    , _trackService(locator.Require<ITrackService>())
    , _localTrackingService(locator.Require<ILocalTrackingService>())
    , _userModel(locator.Require<UserModel>())
    , _viewTaker(std::make_shared<ViewTaker>([this](const View& view) { OnViewArrived(view); })) {
    const ViewName name = isInGame ? ViewName::FriendInComingNotification : ViewName::FriendInComingPopup;
    engine::ReportIfFails(AwaitView(
        locator.Require<IViewGenerator>()->GetViewFromMiddle<IFriendRequestIncomingPopupView>(name), _viewTaker));
}

// Outlives the controller, so a view that comes too late doesn't stay in the scene.
engine::Task<> FriendRequestIncomingController::AwaitView(engine::Task<View> request, std::weak_ptr<ViewTaker> taker) {
    const View view = co_await request;
    if (const auto take = taker.lock()) (*take)(view);
    else view->Dispose();
}

void FriendRequestIncomingController::OnViewArrived(const View& view) {
    _view = view;
    _view->SetListener(this);
    _subscriptions.Add(_friendsManager->OnInComingFriendReceived, [this] { ShowNextRequest(); });
    _subscriptions.Add(_friendsManager->OnUserBlocked, [this](const std::string&) {
        if (_request && _friendsManager->IsBlockedUser(std::to_string(_request->UserId))) EndRequest();
    });
    _subscriptions.Add(_friendsManager->OnFriendListUpdated, [this](const IFriendsManager::Friends&) {
        if (_request && _friendsManager->IsMyFriend(_request->UserId)) EndRequest();
    });
    ShowNextRequest();
}

void FriendRequestIncomingController::ShowNextRequest() {
    if (_request) return;
    _request = _friendsManager->GetIncomingLastFriendRequest();
    if (!_request) return;
    _view->FillView(*_request);
    _view->Show();
    Track("view", "", "");
}

void FriendRequestIncomingController::OnButtonPressed(bool isAccepted) {
    if (!_request) return;
    const std::string uid = std::to_string(_request->UserId);
    _requestService->SendFriendReply(uid, isAccepted ? Constants::Friend::ReplySuccess : 0);
    Track("click", isAccepted ? "accept" : "reject", uid);
    EndRequest();
}

void FriendRequestIncomingController::EndRequest() {
    _request = nullptr;
    _view->Hide();
    ShowNextRequest();
}

void FriendRequestIncomingController::Track(const char* counter, const char* answer, const std::string& uid) const {
    _trackService->Track({.Counter = counter,
                          .Kingdom = _localTrackingService->GetActivePath(1),
                          .Phylum = "friend_request",
                          .Class = answer,
                          .Family = uid,
                          .Genus = _userModel->Genus()});
}

void FriendRequestIncomingController::Dispose() {
    _viewTaker = nullptr;
    _subscriptions.Clear();
    // A request without an answer is shown again by the next context, but not to the next player.
    if (const auto unanswered = std::exchange(_request, nullptr); unanswered && !_userModel->UserId.empty())
        _friendsManager->AddIncomingFriendRequest(unanswered);
    if (const View view = std::exchange(_view, {})) view->Dispose();
}

}    // namespace Tessaro
