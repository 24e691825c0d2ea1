#pragma once
#include <memory>

#include "web_api/events/BackendEvent.h"
#include "web_api/responses/BonusResponses.h"

namespace Tessaro {

struct FortuneWheelUserData;

// Fetches which wheels the player may buy and claim.
class FortuneWheelUserEvent : public BackendEvent<FortuneWheelUserResponse> {
public:
    FortuneWheelUserEvent(IServiceLocator& locator, std::shared_ptr<FortuneWheelUserData> data);    // which may be null

private:
    std::shared_ptr<WebRequest> GenerateRequest() override;
    void OnAnswer(const FortuneWheelUserResponse& answer) override;
    void OnNullAnswer() override { FailWith("Fortune Wheel user response is null"); }

    const std::shared_ptr<FortuneWheelUserData> _data;
};

}    // namespace Tessaro
