#pragma once
#include "shell/events/QueueableEvent.h"
#include "social/facebook/IFacebookService.h"

namespace Tessaro {

class UserModel;

// Signs in at Facebook, and fetches the player's profile and friends.
class FacebookLoginEvent : public QueueableEvent {
public:
    FacebookLoginEvent(std::shared_ptr<IFacebookService> facebookService, std::shared_ptr<UserModel> userModel)
        : _facebookService(std::move(facebookService)), _userModel(std::move(userModel)) {}
    void Execute() override;

private:
    void LogIn();
    void FetchProfile();
    void TakeProfile(const FacebookUser& profile);
    void FetchFriends();
    IFacebookService::Failure FailAndLogOut();

    const std::shared_ptr<IFacebookService> _facebookService;
    const std::shared_ptr<UserModel> _userModel;
};

}    // namespace Tessaro
