#pragma once
#include <memory>

#include "shell/locator/IServiceLocator.h"
#include "social/profile/IProfileViewDataBuilder.h"

namespace Tessaro {

class ActiveGameModel;
struct IFacebookService;
struct IFriendsManager;
class UserModel;

// Puts a profile together with what the player's friends and table say of that person.
class ProfileViewDataBuilder : public IProfileViewDataBuilder {
public:
    explicit ProfileViewDataBuilder(IServiceLocator& locator);
    ProfileDataBuildType BuildType() const override { return _buildType; }
    void SetBuildType(ProfileDataBuildType value) override { _buildType = value; }
    ProfileViewData Build(const UserProfile& profile) override;

private:
    const std::shared_ptr<IFacebookService> _facebookService;
    const std::shared_ptr<IFriendsManager> _friendsManager;
    const std::shared_ptr<ActiveGameModel> _activeGameModel;
    const std::shared_ptr<UserModel> _userModel;
    ProfileDataBuildType _buildType = ProfileDataBuildType::Classic;
};

}    // namespace Tessaro
