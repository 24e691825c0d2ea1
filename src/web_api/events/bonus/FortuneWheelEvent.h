#pragma once
#include <memory>

#include "web_api/events/BackendEvent.h"
#include "web_api/responses/BonusResponses.h"

namespace Tessaro {

struct FortuneWheelData;

// Fetches all wheels.
class FortuneWheelEvent : public BackendEvent<FortuneWheelGetDataResponse> {
public:
    FortuneWheelEvent(IServiceLocator& locator, std::shared_ptr<FortuneWheelData> data);    // which may be null

private:
    std::shared_ptr<WebRequest> GenerateRequest() override;
    void OnAnswer(const FortuneWheelGetDataResponse& answer) override;
    void OnNullAnswer() override { FailWith("Fortune wheel event failed"); }

    const std::shared_ptr<FortuneWheelData> _data;
};

}    // namespace Tessaro
