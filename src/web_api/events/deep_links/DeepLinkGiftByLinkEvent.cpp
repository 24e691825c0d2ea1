#include "web_api/events/deep_links/DeepLinkGiftByLinkEvent.h"

#include <utility>

#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/logging/Logger.h"
#include "store/models/PostPurchaseData.h"
#include "web_api/requests/BonusRequests.h"

namespace Tessaro {

static constexpr char GiftByLinkFailure[] = "Deep Link GiftByLink Failed : Cant receive params";

DeepLinkGiftByLinkEvent::DeepLinkGiftByLinkEvent(IServiceLocator& locator, const std::string& url)
    : DeepLinkWebEvent(locator, url)
    , _userModel(locator.Require<UserModel>())
    , _postPurchaseData(locator.Require<PostPurchaseData>())
    , _requestService(locator.Require<IRequestService>()) {}

void DeepLinkGiftByLinkEvent::Execute() {
    if (!DeepLinkParams.contains("eventId") || !DeepLinkParams.contains("token")) return FailWith(GiftByLinkFailure);
    // Before the request goes: the chips come with a push of the game server, which may overtake the answer.
    _hasMarked = _postPurchaseData->PurchaseType() == PostPurchaseData::PurchaseCurrency::None;
    if (_hasMarked) _postPurchaseData->SetPurchaseType(PostPurchaseData::PurchaseCurrency::Chip);
    const auto request = std::make_shared<CheckGiftByLinkRequest>(_userModel->UserId, DeepLinkParams.at("eventId"),
                                                                  DeepLinkParams.at("token"));
    Send<CheckGiftByLinkResponse>(request, [this](const auto& answer) { OnAnswer(answer); });
}

void DeepLinkGiftByLinkEvent::OnAnswer(const CheckGiftByLinkResponse& answer) {
    if (!answer.Success()) StopAwaitingChips();
    Logger::Info("{0}", answer.ToString());
    ShowMessage(answer.Message(), [requestService = _requestService, isWon = answer.Success()] {
        if (isWon) requestService->SendUserRefreshChips();
    });
    OnEventSucceeded();
    Logger::Info("Deep Link GiftByLink Succeed!");
}

void DeepLinkGiftByLinkEvent::StopAwaitingChips() {
    if (std::exchange(_hasMarked, false)) _postPurchaseData->SetPurchaseType(PostPurchaseData::PurchaseCurrency::None);
}

void DeepLinkGiftByLinkEvent::OnWebRequestFailure(const WebError& error) {
    StopAwaitingChips();
    Logger::Error("GiftByLink failed. Reason {0}", error.Error);
    FailWith(GiftByLinkFailure);
}

}    // namespace Tessaro
