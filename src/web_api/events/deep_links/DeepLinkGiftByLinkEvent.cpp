#include "web_api/events/deep_links/DeepLinkGiftByLinkEvent.h"

#include "server_link/requests/IRequestService.h"
#include "shell/logging/Logger.h"
#include "web_api/requests/BonusRequests.h"

namespace Tessaro {

static constexpr char GiftByLinkFailure[] = "Deep Link GiftByLink Failed : Cant receive params";

DeepLinkGiftByLinkEvent::DeepLinkGiftByLinkEvent(IServiceLocator& locator, const std::string& url)
    : DeepLinkWebEvent(locator, url)
    , _postPurchaseData(locator.Require<PostPurchaseData>())
    , _requestService(locator.Require<IRequestService>()) {}

void DeepLinkGiftByLinkEvent::Execute() {
    if (!DeepLinkParams.contains("eventId") || !DeepLinkParams.contains("token")) return FailWith(GiftByLinkFailure);
    // Before the request goes: the chips come with a push of the game server, which may overtake the answer.
    _credit = _postPurchaseData->Await(PostPurchaseData::PurchaseCurrency::Chip);
    const auto request = std::make_shared<CheckGiftByLinkRequest>(UserModel->UserId, DeepLinkParams.at("eventId"),
                                                                  DeepLinkParams.at("token"));
    Send<CheckGiftByLinkResponse>(request, [this](const auto& answer) { OnAnswer(answer); });
}

void DeepLinkGiftByLinkEvent::OnAnswer(const CheckGiftByLinkResponse& answer) {
    if (!answer.Success()) _postPurchaseData->TakeBack(_credit);
    Logger::Info("{0}", answer.ToString());
    ShowMessage(answer.Message(), [requestService = _requestService, isWon = answer.Success()] {
        if (isWon) requestService->SendUserRefreshChips();
    });
    OnEventSucceeded();
    Logger::Info("Deep Link GiftByLink Succeed!");
}

void DeepLinkGiftByLinkEvent::OnWebRequestFailure(const WebError& error) {
    _postPurchaseData->TakeBack(_credit);
    Logger::Error("GiftByLink failed. Reason {0}", error.ForLog());
    FailWith(GiftByLinkFailure);
}

}    // namespace Tessaro
