#pragma once
#include <memory>

#include "web_api/events/BackendEvent.h"
#include "web_api/responses/FeatureResponses.h"

namespace Tessaro {

struct IPartnerService;

// Fetches the partners whose coupon campaigns run.
class PartnerCheckEvent : public BackendEvent<PartnerCheckResponse> {
public:
    explicit PartnerCheckEvent(IServiceLocator& locator);

private:
    std::shared_ptr<WebRequest> GenerateRequest() override;
    void OnAnswer(const PartnerCheckResponse& answer) override;
    void OnNullAnswer() override;
    void OnWebRequestFailure(const WebError& error) override;

    const std::shared_ptr<IPartnerService> _partnerService;
};

}    // namespace Tessaro
