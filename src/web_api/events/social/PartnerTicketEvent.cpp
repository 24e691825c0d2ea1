#include "web_api/events/social/PartnerTicketEvent.h"

#include <utility>

#include "server_link/models/UserModel.h"
#include "shell/utils/Util.h"
#include "web_api/requests/SocialRequests.h"

namespace Tessaro {

PartnerTicketEvent::PartnerTicketEvent(IServiceLocator& locator, std::string targetPath, std::string code)
    : ChipClaimEvent(locator)
    , _userModel(locator.Require<UserModel>())
    , _targetPath(std::move(targetPath))
    , _code(std::move(code)) {}

std::shared_ptr<WebRequest> PartnerTicketEvent::GenerateRequest() {
    return std::make_shared<CheckPartnerTicketRequest>(_targetPath, _userModel->UserId, _code);
}

void PartnerTicketEvent::OnAnswer(const CheckPartnerTicketResponse& answer) {
    if (!answer.Success())
        return Fail(WebError(),
                    answer.Message.empty() ? Util::Localized("partner_not_acceptable_code") : answer.Message);
    OnEventSucceeded();
    OnEventCompleted(answer.Message);
}

// Without an answer the backend may have redeemed the code all the same.
void PartnerTicketEvent::OnWebRequestFailure(const WebError& error) {
    Fail(error, Util::Localized(error.IsUnanswered ? "partner_code_without_answer" : "partner_not_acceptable_code"));
}

void PartnerTicketEvent::Fail(const WebError& cause, const std::string& message) {
    FailClaim(WebError(cause.Error, message));
}

}    // namespace Tessaro
