#include "social/profile/UserProfileController.h"

#include "analytics/game/ITrackService.h"
#include "server_link/messaging/IRemoteLayer.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "server_link/responses/SocialResponses.h"
#include "shell/screens/Messages.h"
#include "shell/utils/Constants.h"
#include "shell/utils/Util.h"
#include "social/achievements/AchievementSectionView.h"
#include "social/achievements/AchievementsSectionController.h"
#include "social/friends/SocialPopups.h"
#include "social/gifts/GiftsSectionController.h"
#include "social/models/IFriendsManager.h"
#include "social/profile/IProfileService.h"
#include "social/profile/IProfileViewDataBuilder.h"
#include "social/profile/ReportSectionController.h"
#include "social/profile/StatisticsSectionController.h"
#include "table/model/ActiveGameModel.h"

namespace Tessaro {

UserProfileController::UserProfileController(IServiceLocator& locator, IContext* context)
    : BaseController(locator, context)
    , _serviceLocator(locator.shared_from_this())
    , _profileService(locator.Require<IProfileService>())
    , _viewDataBuilder(locator.Require<IProfileViewDataBuilder>())
    , _friendsManager(locator.Require<IFriendsManager>())
    , _localTrackingService(locator.Require<ILocalTrackingService>())
    , _trackService(locator.Require<ITrackService>())
    , _basicPopupManager(locator.Require<IBasicPopupManager>())
    , _userModel(locator.Require<UserModel>())
    , _activeGameModel(locator.Require<ActiveGameModel>())
    , _remoteLayer(locator.Require<IRemoteLayer>())
    , _requestService(locator.Require<IRequestService>()) {}

engine::Task<> UserProfileController::LoadView() {
    return LoadInto(_profileView, ViewName::ProfileView, ViewLayer::Top, this);
}

void UserProfileController::OnViewLoaded() {
    ListenToTable();
    ListenToFriends();
    CreateSections();
    WhileLoaded(
        _profileView->SetTabListener([this](const std::string&, const std::string& tabName) { TrackClick(tabName); }));
}

void UserProfileController::ListenToTable() {
    ActiveGameModel& game = *_activeGameModel;
    WhileLoaded(game.GameStart, [this] { Close(); });
    WhileLoaded(game.OnGameEnd, [this] { Close(); });
    WhileLoaded(game.OnGiftSent, [this](const TablePlayerPtr& sender, const TablePlayerPtr&, const std::string&) {
        if (sender && _userModel->IsMe(sender->UserId)) Close();
    });
    WhileLoaded(game.OnGiftSentError, [this] {
        Messages::ShowOnTop(*_basicPopupManager, Util::Localized("generic_error"), PopupButtonType::Close);
    });
}

void UserProfileController::ListenToFriends() {
    using Friend = IFriendsManager::Friend;
    IFriendsManager& friends = *_friendsManager;
    WhileLoaded(friends.OnFriendReply, [this](int result, const Friend& replier) { OnFriendReply(result, *replier); });
    WhileLoaded(friends.OnFriendRemove, [this](const Friend& removed) {
        if (IsShown(removed->UserId))
            _profileView->UpdateFriendButtonState(/*isFriend=*/false, /*isInteractable=*/true);
    });
    WhileLoaded(friends.OnUserBlocked, [this](const std::string& blocker) {
        if (!_currentProfile) return;
        const std::string uid = std::to_string(_currentProfile->Uid);
        if (blocker == uid) _profileView->SetBlocksMe(_friendsManager->IsUserBlockedMe(uid));
        else if (blocker == _userModel->UserId) _profileView->SetBlocked(_friendsManager->IsBlockedUser(uid));
    });
}

void UserProfileController::CreateSections() {
    const IUserProfileView& view = *_profileView;
    IServiceLocator& locator = *_serviceLocator;
    _sections = {std::make_shared<StatisticsSectionController>(
                     view.GetProfileSectionView<StatisticProfileSectionView>(ProfileSection::Statistics)),
                 std::make_shared<AchievementsSectionController>(
                     locator, view.GetProfileSectionView<AchievementSectionView>(ProfileSection::Achievements)),
                 std::make_shared<ReportSectionController>(
                     locator, view.GetProfileSectionView<ReportProfileSectionView>(ProfileSection::Report))};
    if (IsAtTable())
        _sections.push_back(std::make_shared<GiftsSectionController>(
            locator, view.GetProfileSectionView<GiftSectionView>(ProfileSection::Gifts)));
}

bool UserProfileController::IsAtTable() const { return _userModel->CurrentContext == ContextType::Game; }

void UserProfileController::OnViewShown() {
    BaseController::OnViewShown();
    if (_viewDataBuilder->BuildType() == ProfileDataBuildType::Classic) TrackClick("");
    engine::ReportIfFails(ShowProfile());
}

engine::Task<> UserProfileController::ShowProfile() {
    const auto request = _profileService->GetProfile(_profileService->LastRequestedUid());
    if (!request.IsDone()) {    // the cached profile has just expired: no other may show meanwhile
        _currentProfile = nullptr;
        _profileView->ShowNobody();
    }
    _currentProfile = co_await request;
    if (!_profileView) co_return;
    FillView();
    for (const auto& section : _sections) section->Show(*_currentProfile);
}

void UserProfileController::FillView() {
    ProfileViewData data = _viewDataBuilder->Build(*_currentProfile);
    data.AmIInTable &= IsAtTable();    // after a tournament game the model still has its players
    _profileView->Fill(data);
}

void UserProfileController::OnAddFriendPressed() {
    if (_friendsManager->IsMyFriend(_currentProfile->Uid)) return AskToRemoveFriend();
    TrackClick("add_friend");
    _requestService->SendAddFriend(std::to_string(_currentProfile->Uid));
}

void UserProfileController::AskToRemoveFriend() {
    const std::int64_t uid = _currentProfile->Uid;
    const auto remove = [this, uid] {
        TrackClick("remove_friend");
        _requestService->SendRemoveFriend(std::to_string(uid));
    };
    const auto keep = [this, uid] {
        if (_profileView && IsShown(uid))
            _profileView->UpdateFriendButtonState(_friendsManager->IsMyFriend(uid), /*isInteractable=*/true);
    };
    SocialPopups::AskToRemoveFriend(
        *_basicPopupManager,
        {.Name = _currentProfile->Name, .OnConfirmed = WhileHere(remove), .OnCancelled = WhileHere(keep)});
}

void UserProfileController::OnBlockUserPressed(bool isBlocked) {
    TrackClick(isBlocked ? "block" : "unblock");
    const std::string uid = std::to_string(_currentProfile->Uid);
    if (isBlocked) _friendsManager->UpdateBlockStatus(uid, true);    // the answer may be lost with the line
    _onBlockAnswered = _remoteLayer->RegisterForResponse<BlockUserResponse>([=, this](const BlockUserResponse& answer) {
        if (answer.ErrorCode == Constants::Success) return;
        _friendsManager->UpdateBlockStatus(uid, !isBlocked);
        _friendsManager->BlockUser(_userModel->UserId);    // so that the button is right again
    });
    _requestService->SendBlockUser(uid, isBlocked ? Constants::Profile::BlockedValue : 0);
}

void UserProfileController::OnFriendReply(int result, const FriendModel& replier) {
    const bool isFriend = result == Constants::Friend::ReplySuccess;
    auto message =
        Messages::Notice(Util::Localized(isFriend ? "friend_request_approved" : "friend_request_denied",
                                         Util::NameInSentence(replier.Name)),
                         Messages::ClosingButton(isFriend ? PopupButtonType::Check : PopupButtonType::Close));
    _basicPopupManager->CreateBasicPopup(message.ComingUnasked().Build());
    if (IsShown(replier.UserId)) _profileView->UpdateFriendButtonState(isFriend, /*isInteractable=*/true);
}

void UserProfileController::TrackClick(const std::string& family) const {
    _trackService->Track({.Counter = "click",
                          .Kingdom = _localTrackingService->GetParentPath(),
                          .Phylum = "profile",
                          .Class = _userModel->IsMe(_profileService->LastRequestedUid()) ? "own" : "others",
                          .Family = family,
                          .Genus = _userModel->Genus()});
}

void UserProfileController::OnViewUnloadStarted() {
    for (const auto& section : _sections) section->Dispose();
    _sections.clear();
}

}    // namespace Tessaro
