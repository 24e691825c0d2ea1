#include "web_api/events/bonus/FortuneWheelClaimEvent.h"

#include "shell/logging/Logger.h"
#include "web_api/requests/BonusRequests.h"

namespace Tessaro {

FortuneWheelClaimEvent::FortuneWheelClaimEvent(IServiceLocator& locator, std::int64_t spinId, bool isDouble,
                                               Currency currency)
    : ChipClaimEvent(locator, currency), _spinId(spinId), _isDouble(isDouble) {}

std::shared_ptr<WebRequest> FortuneWheelClaimEvent::GenerateRequest() {
    return std::make_shared<FortuneWheelClaimRequest>(_spinId, _isDouble);
}

void FortuneWheelClaimEvent::OnAnswer(const FortuneWheelClaimResponse& answer) {
    if (!answer.Error.empty()) return OnWebRequestFailure(WebError("ErrorType.Default", answer.Error));
    OnEventSucceeded();
    Logger::Info("OnWheelClaimSuccess Succeed!");
}

void FortuneWheelClaimEvent::OnWebRequestFailure(const WebError& error) {
    FailClaim(Error(ErrorType::Default, "OnWheelClaimFail: " + error.ErrorMessage(), error.IsUnanswered));
}

}    // namespace Tessaro
