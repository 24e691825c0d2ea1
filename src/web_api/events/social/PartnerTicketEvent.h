#pragma once
#include <memory>
#include <string>

#include "shell/locator/IServiceLocator.h"
#include "web_api/events/ChipClaimEvent.h"
#include "web_api/http/WebError.h"
#include "web_api/responses/FeatureResponses.h"

namespace Tessaro {

class UserModel;

// Redeems a coupon code that the player typed. Success and failure both carry a message to show him.
class PartnerTicketEvent : public ChipClaimEvent<CheckPartnerTicketResponse> {
public:
    PartnerTicketEvent(IServiceLocator& locator, std::string targetPath, std::string code);

private:
    std::shared_ptr<WebRequest> GenerateRequest() override;
    void OnAnswer(const CheckPartnerTicketResponse& answer) override;
    void OnWebRequestFailure(const WebError& error) override;
    void Fail(const WebError& cause, const std::string& message);

    const std::shared_ptr<UserModel> _userModel;
    const std::string _targetPath, _code;
};

}    // namespace Tessaro
