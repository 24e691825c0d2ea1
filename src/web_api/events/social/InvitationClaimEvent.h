#pragma once
#include <memory>
#include <string>

#include "shell/screens/ILoadingController.h"
#include "web_api/events/ChipClaimEvent.h"
#include "web_api/http/WebError.h"
#include "web_api/responses/FeatureResponses.h"

namespace Tessaro {

class InvitedUsersList;

// Claims the reward for one invited player. It uncovers the screen before it reports.
class InvitationClaimEvent : public ChipClaimEvent<InvitationClaimResponse> {
public:
    InvitationClaimEvent(IServiceLocator& locator, std::string inviteeUid);
    void Execute() override;

private:
    std::shared_ptr<WebRequest> GenerateRequest() override;
    void OnAnswer(const InvitationClaimResponse& answer) override;
    void OnWebRequestFailure(const WebError& error) override;

    const std::shared_ptr<ILoadingController> _loadingController;
    const std::shared_ptr<InvitedUsersList> _invitedUsers;
    const std::string _inviteeUid;
    LoadingHold _claimHold;
};

}    // namespace Tessaro
