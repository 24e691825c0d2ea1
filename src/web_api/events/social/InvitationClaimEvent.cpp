#include "web_api/events/social/InvitationClaimEvent.h"

#include <utility>

#include "shell/logging/Logger.h"
#include "store/models/InvitedUsersList.h"
#include "web_api/requests/SocialRequests.h"

namespace Tessaro {

InvitationClaimEvent::InvitationClaimEvent(IServiceLocator& locator, std::string inviteeUid)
    : ChipClaimEvent(locator)
    , _loadingController(locator.Require<ILoadingController>())
    , _invitedUsers(locator.Require<InvitedUsersList>())
    , _inviteeUid(std::move(inviteeUid)) {}

void InvitationClaimEvent::Execute() {
    _claimHold = _loadingController->Hold();
    ChipClaimEvent::Execute();
}

std::shared_ptr<WebRequest> InvitationClaimEvent::GenerateRequest() {
    return std::make_shared<InvitationClaimRequest>(_inviteeUid);
}

void InvitationClaimEvent::OnAnswer(const InvitationClaimResponse& answer) {
    _claimHold = nullptr;
    _invitedUsers->RemoveInvitedByUid(_inviteeUid);
    OnEventSucceeded();
    Logger::Info("[InvitationClaimEvent]::[OnClaimSuccess]; award: {0}", answer.Award);
}

void InvitationClaimEvent::OnWebRequestFailure(const WebError& error) {
    _claimHold = nullptr;
    FailClaim(error);
    Logger::Info("[InvitationClaimEvent]::[OnClaimFailed]; error: {0}", error.ForLog());
}

}    // namespace Tessaro
