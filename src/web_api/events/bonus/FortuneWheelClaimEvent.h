#pragma once
#include <cstdint>
#include <memory>

#include "shell/locator/IServiceLocator.h"
#include "web_api/events/ChipClaimEvent.h"
#include "web_api/http/WebError.h"
#include "web_api/responses/BonusResponses.h"

namespace Tessaro {

// Claims the prize of a spin.
class FortuneWheelClaimEvent : public ChipClaimEvent<FortuneWheelClaimResponse> {
public:
    FortuneWheelClaimEvent(IServiceLocator& locator, std::int64_t spinId, bool isDouble,
                           Currency currency = Currency::Chip);

private:
    std::shared_ptr<WebRequest> GenerateRequest() override;
    void OnAnswer(const FortuneWheelClaimResponse& answer) override;
    void OnWebRequestFailure(const WebError& error) override;

    const std::int64_t _spinId;
    const bool _isDouble;
};

}    // namespace Tessaro
