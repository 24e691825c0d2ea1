#pragma once
#include <memory>

#include "web_api/events/BackendEvent.h"
#include "web_api/responses/FeatureResponses.h"

namespace Tessaro {

struct IFacebookService;
class InvitedUsersList;

// Fetches the invited players whose reward waits.
class InvitationUnclaimedRewardsEvent : public BackendEvent<InvitationUnclaimedRewardsResponse> {
public:
    explicit InvitationUnclaimedRewardsEvent(IServiceLocator& locator);

private:
    std::shared_ptr<WebRequest> GenerateRequest() override;
    void OnAnswer(const InvitationUnclaimedRewardsResponse& answer) override;
    void OnWebRequestFailure(const WebError& error) override;

    const std::shared_ptr<InvitedUsersList> _invitedUsers;
    const std::shared_ptr<IFacebookService> _facebookService;
    int _removalsBefore = 0;
};

}    // namespace Tessaro
