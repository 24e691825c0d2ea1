#include "web_api/events/social/InvitationUnclaimedRewardsEvent.h"

#include <utility>
#include <vector>

#include "shell/logging/Logger.h"
#include "social/facebook/IFacebookService.h"
#include "store/models/InvitedUsersList.h"
#include "web_api/requests/SocialRequests.h"

namespace Tessaro {

InvitationUnclaimedRewardsEvent::InvitationUnclaimedRewardsEvent(IServiceLocator& locator)
    : BackendEvent(locator)
    , _invitedUsers(locator.Require<InvitedUsersList>())
    , _facebookService(locator.Require<IFacebookService>()) {}

std::shared_ptr<WebRequest> InvitationUnclaimedRewardsEvent::GenerateRequest() {
    _removalsBefore = _invitedUsers->RemovalCount();
    return std::make_shared<InvitationUnclaimedRewardsRequest>();
}

void InvitationUnclaimedRewardsEvent::OnAnswer(const InvitationUnclaimedRewardsResponse& answer) {
    if (_invitedUsers->RemovalCount() != _removalsBefore) return FailWith("The list has changed meanwhile");
    OnEventSucceeded();
    std::vector<InviteeUserModel> invitees = answer.UnclaimedRewards;
    for (InviteeUserModel& invitee : invitees)
        invitee.ProfileImageUrl =
            _facebookService->GetProfilePictureUrl(invitee.Uid, ProfilePictureSize, ProfilePictureSize);
    _invitedUsers->SetInviteeUserModels(std::move(invitees));
    Logger::Info("[InvitationUnclaimedRewardsEvent]::[OnInvitationSucceeded]; count: {0}",
                 answer.UnclaimedRewards.size());
}

void InvitationUnclaimedRewardsEvent::OnWebRequestFailure(const WebError& error) {
    Logger::Info("[InvitationUnclaimedRewardsEvent]::[OnInvitationFailed]; error: {0}", error.ForLog());
    OnEventFailed(error);
}

}    // namespace Tessaro
