/*
 * Claims a gift by event id and token. The content of the answer isn't read: the game server is
 * asked for the player's chips instead, and a null answer takes the same way.
 */
#include "web_api/events/bonus/ClaimBonusEvent.h"

#include <utility>

#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/logging/Logger.h"
#include "web_api/requests/BonusRequests.h"

namespace Tessaro {

ClaimBonusEvent::ClaimBonusEvent(IServiceLocator& locator, std::string eventId, std::string token)
    : ChipClaimEvent(locator)
    , _userModel(locator.Require<UserModel>())
    , _requestService(locator.Require<IRequestService>())
    , _eventId(std::move(eventId))
    , _token(std::move(token)) {}

std::shared_ptr<WebRequest> ClaimBonusEvent::GenerateRequest() {
    return std::make_shared<CheckGiftByLinkRequest>(_userModel->UserId, _eventId, _token);
}

void ClaimBonusEvent::OnAnswer(const CheckGiftByLinkResponse&) {
    // The credit has been awaited since Execute, so the balance that this brings can be shown as a
    // reward.
    _requestService->SendUserRefreshChips();
    OnEventSucceeded();
    Logger::Info("OnClaimSuccess Succeed!");
}

}    // namespace Tessaro
