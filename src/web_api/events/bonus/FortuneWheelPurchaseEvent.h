#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "store/models/Wheel.h"
#include "web_api/events/BackendEvent.h"
#include "web_api/responses/BonusResponses.h"

namespace Tessaro {

// Buys a spin, with diamonds or with a video that was watched.
class FortuneWheelPurchaseEvent : public BackendEvent<FortuneWheelPurchaseResponse> {
public:
    FortuneWheelPurchaseEvent(IServiceLocator& locator, WheelType type, int segment, PriceType priceType);
    FortuneWheelPurchaseEvent(IServiceLocator& locator, WheelType type, int segment, const std::string& adToken,
                              std::int64_t adTimestamp);

private:
    std::shared_ptr<WebRequest> GenerateRequest() override { return _request; }
    void OnAnswer(const FortuneWheelPurchaseResponse& answer) override;
    void OnNullAnswer() override { Fail(/*isUnanswered=*/true); }
    void Fail(bool isUnanswered);

    const std::shared_ptr<WebRequest> _request;
};

}    // namespace Tessaro
