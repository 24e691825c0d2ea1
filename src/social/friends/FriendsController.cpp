#include "social/friends/FriendsController.h"

#include <algorithm>
#include <limits>

#include "analytics/game/IAppsFlyerTrackService.h"
#include "analytics/game/ILocalTrackingService.h"
#include "analytics/game/ITrackService.h"
#include "lobby/LobbyScreens.h"
#include "lobby/models/RoomModel.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/logging/Logger.h"
#include "social/facebook/IFacebookService.h"
#include "social/friends/SocialPopups.h"
#include "social/models/IFriendsManager.h"
#include "social/profile/IProfileService.h"
#include "store/models/PromotionModels.h"
#include "table/model/ActiveGameModel.h"
#include "web_api/events/social/InvitationClaimEvent.h"
#include "web_api/login/ILoginService.h"

namespace Tessaro {

constexpr char FriendListPermission[] = "user_friends";

FriendsController::FriendsController(IServiceLocator& locator, IContext* context)
    : BaseController(locator, context)
    , _serviceLocator(locator.shared_from_this())
    , _friendsManager(locator.Require<IFriendsManager>())
    , _facebookService(locator.Require<IFacebookService>())
    , _profileService(locator.Require<IProfileService>())
    , _basicPopupManager(locator.Require<IBasicPopupManager>())
    , _loginService(locator.Require<ILoginService>())
    , _requestService(locator.Require<IRequestService>())
    , _userModel(locator.Require<UserModel>())
    , _currentRoomModel(locator.Require<CurrentRoomModel>())
    , _activeGameModel(locator.Require<ActiveGameModel>())
    , _trackService(locator.Require<ITrackService>())
    , _localTrackingService(locator.Require<ILocalTrackingService>())
    , _appsFlyer(locator.Require<IAppsFlyerTrackService>())
    , _invitedUsersList(locator.Require<InvitedUsersList>())
    , _inviteVaroModel(locator.Require<InviteVaroModel>()) {}

engine::Task<> FriendsController::LoadView() {
    return LoadInto(_friendsView, ViewName::FriendsView, ViewLayer::Middle, this);
}

void FriendsController::OnViewLoaded() {
    WhileLoaded(_friendsManager->OnFriendListUpdated, [this](const IFriendsManager::Friends&) { UpdateRows(); });
    WhileLoaded(_invitedUsersList->OnInvitedUsersUpdated, [this] { ShowInvitedUsers(); });
}

void FriendsController::OnViewShown() {
    BaseController::OnViewShown();
    _friendsView->SetContext(_currentRoomModel->IsInLobby());
    _friendsView->HideScreenBelow(Context->IsOpen<ILobbyController>() || Context->IsOpen<ITournamentLobbyController>());
    _friendsView->PromiseChipsForInvitations(!_appsFlyer->InviteURL().value_or("").empty());
    _places.clear();
    SetupFriendViewContent();
}

void FriendsController::SetupFriendViewContent() {
    if (!_userModel->IsFacebookUser()) {
        Logger::Info("FriendsController::SetupFriendViewContent: guestContent");
        if (_facebookService->IsSupported()) _friendsView->ShowGuestContent();
        else _friendsView->ShowNoFacebookContent();
    } else if (_facebookService->HasPermission(FriendListPermission)) {
        Logger::Info("FriendsController::SetupFriendViewContent: facebookFriendPermission: true");
        _friendsView->ShowFacebookUserContent();
        UpdateRows();
    } else {
        Logger::Info("FriendsController::SetupFriendViewContent: facebookFriendPermission: false");
        _friendsView->ShowFriendPermission();
    }
}

// Until the screen opens again everybody keeps his place under the finger, and new friends come last.
void FriendsController::UpdateRows() {
    std::vector<FriendInfoModel> rows;
    for (const auto& each : _friendsManager->FriendsList()) rows.emplace_back(*each);
    std::ranges::stable_sort(rows, {}, [this](const FriendInfoModel& row) {
        const auto place = _places.find(row.Uid);
        return place == _places.end() ? std::numeric_limits<std::size_t>::max() : place->second;
    });
    _places.clear();
    for (std::size_t place = 0; place < rows.size(); ++place) _places[rows[place].Uid] = place;
    _friendsView->RetrieveDataAndUpdate(std::move(rows));
}

void FriendsController::ShowInvitedUsers() {
    _friendsView->ShowInvitedUsersContent(_invitedUsersList->InviteeUserModels());
}

void FriendsController::OnJoinPressed(FriendInfoModel friendInfo) {
    if (!_activeGameModel->BeginSeatRequest()) return;
    const std::string uid = std::to_string(friendInfo.Uid);
    _trackService->Track({.Counter = "click",
                          .Kingdom = _localTrackingService->GetActivePath(1),
                          .Phylum = "join_friend_game",
                          .Family = uid,
                          .Genus = _userModel->Genus()});
    _activeGameModel->SetSource("friend_game");
    _activeGameModel->AcceptBet(friendInfo.Uid, std::numeric_limits<std::int64_t>::max());    // whatever he plays for
    _requestService->SendJoinFriendGame(uid);
}

void FriendsController::OnDetailPressed(FriendInfoModel friendInfo) {
    engine::ReportIfFails(_profileService->OpenProfile(friendInfo.Uid, Context));
}

void FriendsController::OnRemovePressed(FriendInfoModel friendInfo) {
    const auto remove = [this, uid = std::to_string(friendInfo.Uid)] { _requestService->SendRemoveFriend(uid); };
    SocialPopups::AskToRemoveFriend(*_basicPopupManager, {.Name = friendInfo.Name, .OnConfirmed = WhileHere(remove)});
}

void FriendsController::OnFriendPermissionRequestPressed() {
    Logger::Info("OnFriendPermissionRequestPressed");
    const auto onGranted = [this] {
        Logger::Info("Thank you! Friend list permission is granted successfully.");
        if (_friendsView) SetupFriendViewContent();
    };
    const auto onFailed = [](const Error& error) {
        if (error.Type == ErrorType::FacebookLoginCancelled)
            Logger::Error("Permission is not granted. Please make sure you have checked friend list permission.");
        else Logger::Error("An error occured while getting your friend list permission. Please try again later.");
    };
    _facebookService->GetReadPermission(FriendListPermission, WhileHere(onGranted), onFailed);
}

void FriendsController::OnFacebookLoginPressed() {
    _userModel->Source = "friends_list";
    _loginService->SignOut(LoginType::Facebook);
}

void FriendsController::OnInviteFriendPressed() {
    _inviteVaroModel->Source = PopupSource::FriendsView;
    Context->Open<IInvitePopUpController>();
}

void FriendsController::OnClaimPressed(InviteeUserModel invitee) {
    std::make_shared<InvitationClaimEvent>(*_serviceLocator, invitee.Uid)->Execute();
}

}    // namespace Tessaro
