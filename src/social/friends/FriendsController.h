#pragma once
#include <cstdint>
#include <memory>
#include <unordered_map>

#include "shell/screens/BaseController.h"
#include "social/SocialScreens.h"
#include "social/friends/IFriendsView.h"

namespace Tessaro {

class ActiveGameModel;
class CurrentRoomModel;
struct IAppsFlyerTrackService;
struct IBasicPopupManager;
struct IFacebookService;
struct IFriendsManager;
struct ILoginService;
struct InviteVaroModel;
struct IProfileService;
struct IRequestService;
struct ITrackService;
class UserModel;

// The friends screen of the menu. It follows its models also while it is closed.
class FriendsController : public BaseController,
                          public IFriendsController,
                          public IFriendsListener,
                          public IBackButtonClickable {
public:
    FriendsController(IServiceLocator& locator, IContext* context);

    void OnJoinPressed(FriendInfoModel friendInfo) override;
    void OnDetailPressed(FriendInfoModel friendInfo) override;
    void OnRemovePressed(FriendInfoModel friendInfo) override;
    void OnFriendPermissionRequestPressed() override;
    void OnFacebookLoginPressed() override;
    void OnInviteFriendPressed() override;
    void OnInvitedUserTabPressed() override { ShowInvitedUsers(); }
    void OnFriendsTabPressed() override { SetupFriendViewContent(); }
    void OnClaimPressed(InviteeUserModel invitee) override;
    void OnBackPressed() override { Context->Close<IFriendsController>(); }
    void OnAndroidBack() override { OnBackPressed(); }

private:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;
    void OnViewShown() override;

    void SetupFriendViewContent();
    void UpdateRows();
    void ShowInvitedUsers();

    const std::shared_ptr<IServiceLocator> _serviceLocator;
    const std::shared_ptr<IFriendsManager> _friendsManager;
    const std::shared_ptr<IFacebookService> _facebookService;
    const std::shared_ptr<IProfileService> _profileService;
    const std::shared_ptr<IBasicPopupManager> _basicPopupManager;
    const std::shared_ptr<ILoginService> _loginService;
    const std::shared_ptr<IRequestService> _requestService;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<CurrentRoomModel> _currentRoomModel;
    const std::shared_ptr<ActiveGameModel> _activeGameModel;
    const std::shared_ptr<ITrackService> _trackService;
    const std::shared_ptr<ILocalTrackingService> _localTrackingService;
    const std::shared_ptr<IAppsFlyerTrackService> _appsFlyer;
    const std::shared_ptr<InvitedUsersList> _invitedUsersList;
    const std::shared_ptr<InviteVaroModel> _inviteVaroModel;
    engine::Ref<IFriendsView> _friendsView;
    std::unordered_map<std::int64_t, std::size_t> _places;    // the rows of the shown friends, by user id
};

}    // namespace Tessaro
