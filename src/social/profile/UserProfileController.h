#pragma once
#include <memory>
#include <string>
#include <vector>

#include "analytics/game/ILocalTrackingService.h"
#include "shell/screens/BaseController.h"
#include "social/models/FriendModel.h"
#include "social/profile/IUserProfileController.h"
#include "social/profile/IUserProfileSectionController.h"
#include "social/profile/IUserProfileView.h"

namespace Tessaro {

class ActiveGameModel;
struct IBasicPopupManager;
struct IFriendsManager;
struct IProfileService;
struct IProfileViewDataBuilder;
class IRemoteLayer;
struct IRequestService;
struct ITrackService;
class UserModel;

// The profile of the player whom the profile service was asked for last, in the menu and at the table.
class UserProfileController : public BaseController,
                              public IUserProfileController,
                              public IUserProfileListener,
                              public ITrackable,
                              public IBackButtonClickable {
public:
    UserProfileController(IServiceLocator& locator, IContext* context);

    std::string TrackingName() const override { return "profile"; }
    void OnAndroidBack() override { Close(); }
    void OnBackButtonPressed() override { Close(); }
    void OnAddFriendPressed() override;
    void OnBlockUserPressed(bool isBlocked) override;

private:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;
    void OnViewShown() override;
    void OnViewUnloadStarted() override;

    void ListenToTable();
    void ListenToFriends();
    void CreateSections();
    engine::Task<> ShowProfile();
    void FillView();
    void AskToRemoveFriend();
    void OnFriendReply(int result, const FriendModel& replier);
    bool IsShown(std::int64_t uid) const { return _currentProfile && _currentProfile->Uid == uid; }
    bool IsAtTable() const;
    void TrackClick(const std::string& family) const;
    void Close() { Context->Close<IUserProfileController>(); }

    const std::shared_ptr<IServiceLocator> _serviceLocator;
    const std::shared_ptr<IProfileService> _profileService;
    const std::shared_ptr<IProfileViewDataBuilder> _viewDataBuilder;
    const std::shared_ptr<IFriendsManager> _friendsManager;
    const std::shared_ptr<ILocalTrackingService> _localTrackingService;
    const std::shared_ptr<ITrackService> _trackService;
    const std::shared_ptr<IBasicPopupManager> _basicPopupManager;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<ActiveGameModel> _activeGameModel;
    const std::shared_ptr<IRemoteLayer> _remoteLayer;
    const std::shared_ptr<IRequestService> _requestService;
    engine::Ref<IUserProfileView> _profileView;
    std::shared_ptr<const UserProfile> _currentProfile;    // null while the view shows nobody
    std::vector<std::shared_ptr<IUserProfileSectionController>> _sections;
    engine::Subscription _onBlockAnswered;
};

}    // namespace Tessaro
