#pragma once
#include <memory>
#include <string>

#include "shell/locator/IServiceLocator.h"
#include "web_api/events/deep_links/DeepLinkWebEvent.h"
#include "web_api/http/WebError.h"
#include "web_api/responses/FeatureResponses.h"

namespace Tessaro {

struct IPartnerService;

// Redeems the coupon code of a partner's link.
class DeepLinkDodovEvent : public DeepLinkWebEvent {
public:
    DeepLinkDodovEvent(IServiceLocator& locator, const std::string& url);
    void Execute() override;

private:
    void OnAnswer(const CheckPartnerTicketResponse& answer);
    void OnWebRequestFailure(const WebError& error) override;

    const std::shared_ptr<IPartnerService> _partnerService;
};

}    // namespace Tessaro
