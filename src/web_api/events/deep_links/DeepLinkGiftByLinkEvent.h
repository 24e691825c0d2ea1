#pragma once
#include <memory>
#include <string>

#include "shell/locator/IServiceLocator.h"
#include "store/models/PostPurchaseData.h"
#include "web_api/events/deep_links/DeepLinkWebEvent.h"
#include "web_api/http/WebError.h"
#include "web_api/responses/BonusResponses.h"

namespace Tessaro {

struct IRequestService;

// Claims the gift of a link. Every answer is a success: the popup says whether there were chips.
class DeepLinkGiftByLinkEvent : public DeepLinkWebEvent {
public:
    DeepLinkGiftByLinkEvent(IServiceLocator& locator, const std::string& url);
    void Execute() override;

private:
    void OnAnswer(const CheckGiftByLinkResponse& answer);
    void OnWebRequestFailure(const WebError& error) override;

    const std::shared_ptr<PostPurchaseData> _postPurchaseData;
    const std::shared_ptr<IRequestService> _requestService;
    PostPurchaseData::Mark _credit = PostPurchaseData::NoMark;
};

}    // namespace Tessaro
