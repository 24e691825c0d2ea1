#include "social/profile/ProfileViewDataBuilder.h"

#include <utility>

#include "server_link/models/UserModel.h"
#include "shell/utils/Util.h"
#include "social/facebook/IFacebookService.h"
#include "social/models/IFriendsManager.h"
#include "table/model/ActiveGameModel.h"

namespace Tessaro {

ProfileViewDataBuilder::ProfileViewDataBuilder(IServiceLocator& locator)
    : _facebookService(locator.Require<IFacebookService>())
    , _friendsManager(locator.Require<IFriendsManager>())
    , _activeGameModel(locator.Require<ActiveGameModel>())
    , _userModel(locator.Require<UserModel>()) {}

ProfileViewData ProfileViewDataBuilder::Build(const UserProfile& profile) {
    const std::string uid = std::to_string(profile.Uid);
    const TablePlayerPtr player = _activeGameModel->GetPlayerFromUserId(uid);
    return {.Uid = profile.Uid,
            .UserName = profile.Name,
            .Level = std::to_string(profile.Level),
            .Chips = Util::NumberToString(profile.Chips),
            .JoinDate = profile.JoinDate.ToText("dd-MM-yyyy"),
            .PpUrl = _facebookService->GetProfilePictureUrl(uid, ProfilePictureSize, ProfilePictureSize),
            .IsBlockedUser = _friendsManager->IsBlockedUser(uid),
            .IsUserBlockedMe = _friendsManager->IsUserBlockedMe(uid),
            .IsMyFriend = _friendsManager->IsMyFriend(profile.Uid),
            .IsFbUser = profile.Uid > 0,
            .IsFbFriend = _friendsManager->IsFacebookFriend(profile.Uid),
            .AmIFacebookUser = _facebookService->IsLoggedIn(),
            .IsNotProperPlayer = player ? player->IsBot : profile.Uid <= 0,
            .IsMe = _userModel->IsMe(profile.Uid),
            .IsGameActive = _activeGameModel->IsGameActive,
            .IsSpectator = player && player->IsSpectator(),
            .IsGift = std::exchange(_buildType, ProfileDataBuildType::Classic) == ProfileDataBuildType::Gift,
            .AmIInTable = _activeGameModel->IsPlayerStillInTable(_userModel->UserId)};
}

}    // namespace Tessaro
