#include "web_api/events/deep_links/DeepLinkDodovEvent.h"

#include "shell/logging/Logger.h"
#include "shell/utils/Util.h"
#include "store/models/StoreData.h"
#include "store/partners/IPartnerService.h"
#include "web_api/requests/SocialRequests.h"

namespace Tessaro {

DeepLinkDodovEvent::DeepLinkDodovEvent(IServiceLocator& locator, const std::string& url)
    : DeepLinkWebEvent(locator, url), _partnerService(locator.Require<IPartnerService>()) {}

void DeepLinkDodovEvent::Execute() {
    if (!DeepLinkParams.contains("code")) return FailWith("Deep Link Dovevadode Failed : Cant receive param key code");
    const auto partner = _partnerService->GetPartner(PartnerType::Dodov);
    if (!partner) {
        ShowMessage(Util::Localized("generic_error"));    // the list of partners may be on its way
        return FailWith("Deep Link Dovevadode Failed : The partner has no campaign");
    }
    const auto request =
        std::make_shared<CheckPartnerTicketRequest>(partner->TargetUrl, UserModel->UserId, DeepLinkParams.at("code"));
    request->SetType("dodov_dovevadode");
    Send<CheckPartnerTicketResponse>(request, [this](const auto& answer) { OnAnswer(answer); });
}

void DeepLinkDodovEvent::OnAnswer(const CheckPartnerTicketResponse& answer) {
    if (!answer.Success()) return FailWith("Deep Link Dovevadode Failed : Response Status is not 1");
    ShowMessage(answer.Message);
    OnEventSucceeded();
    Logger::Info("Deep Link Dovevadode Succeed!");
}

void DeepLinkDodovEvent::OnWebRequestFailure(const WebError& error) {
    Logger::Info("Deep Link Dovevadode Failed : {0}", error.ForLog());
    OnEventFailed(error);
}

}    // namespace Tessaro
