#pragma once
#include <memory>
#include <string>

#include "shell/locator/IServiceLocator.h"
#include "web_api/events/ChipClaimEvent.h"
#include "web_api/http/WebError.h"
#include "web_api/responses/BonusResponses.h"

namespace Tessaro {

struct IRequestService;
class UserModel;

// Claims an announcement's gift. Every answer is a success: the balance shows what came of it.
class ClaimBonusEvent : public ChipClaimEvent<CheckGiftByLinkResponse> {
public:
    ClaimBonusEvent(IServiceLocator& locator, std::string eventId, std::string token);

private:
    std::shared_ptr<WebRequest> GenerateRequest() override;
    void OnAnswer(const CheckGiftByLinkResponse& answer) override;
    void OnNullAnswer() override { OnAnswer({}); }
    void OnWebRequestFailure(const WebError&) override { FailClaim(Error(ErrorType::Default, "OnClaimFail")); }

    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<IRequestService> _requestService;
    const std::string _eventId, _token;
};

}    // namespace Tessaro
