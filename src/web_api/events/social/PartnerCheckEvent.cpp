#include "web_api/events/social/PartnerCheckEvent.h"

#include <utility>
#include <vector>

#include "engine/base/enum_names.h"
#include "shell/logging/Logger.h"
#include "store/models/StoreData.h"
#include "store/partners/IPartnerService.h"
#include "web_api/requests/SocialRequests.h"

namespace Tessaro {

PartnerCheckEvent::PartnerCheckEvent(IServiceLocator& locator)
    : BackendEvent(locator), _partnerService(locator.Require<IPartnerService>()) {}

std::shared_ptr<WebRequest> PartnerCheckEvent::GenerateRequest() { return std::make_shared<PartnerCheckRequest>(); }

void PartnerCheckEvent::OnAnswer(const PartnerCheckResponse& answer) {
    if (!answer.Partners) return OnNullAnswer();
    std::vector<PartnerData> partners;
    for (const PartnerWebData& partner : *answer.Partners)
        if (const auto type = NamesOf(PartnerType{}).ValueOf(partner.Partner))
            partners.push_back({static_cast<PartnerType>(*type), partner.TargetURL});
    _partnerService->SetPartners(std::move(partners));
    Logger::Info("Partner Check Event: Partners Received!");
    OnEventSucceeded();
}

void PartnerCheckEvent::OnNullAnswer() {
    Logger::Info("Partner Check Event: Partners NOT Received!");
    FailWith("Partners Empty!");
}

void PartnerCheckEvent::OnWebRequestFailure(const WebError& error) {
    Logger::Info("Partner Check Event: Failed!");
    OnEventFailed(error);
}

}    // namespace Tessaro
