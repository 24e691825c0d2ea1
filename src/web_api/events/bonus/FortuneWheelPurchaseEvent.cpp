#include "web_api/events/bonus/FortuneWheelPurchaseEvent.h"

#include "web_api/requests/BonusRequests.h"

namespace Tessaro {

FortuneWheelPurchaseEvent::FortuneWheelPurchaseEvent(IServiceLocator& locator, WheelType type, int segment,
                                                     PriceType priceType)
    : BackendEvent(locator), _request(std::make_shared<FortuneWheelPurchaseRequest>(type, segment, priceType)) {}

FortuneWheelPurchaseEvent::FortuneWheelPurchaseEvent(IServiceLocator& locator, WheelType type, int segment,
                                                     const std::string& adToken, std::int64_t adTimestamp)
    : BackendEvent(locator)
    , _request(std::make_shared<FortuneWheelPurchaseRequest>(type, segment, adToken, adTimestamp)) {}

void FortuneWheelPurchaseEvent::OnAnswer(const FortuneWheelPurchaseResponse& answer) {
    if (!answer.Error.empty()) return Fail(/*isUnanswered=*/false);
    OnEventSucceeded();
}

void FortuneWheelPurchaseEvent::Fail(bool isUnanswered) {
    OnEventFailed(Error(ErrorType::Default, "Fortune wheel purchase failed.", isUnanswered));
}

}    // namespace Tessaro
