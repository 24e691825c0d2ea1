/*
 * Brings the offer-wall status and rewards from the backend into the TapJoy service. The player's
 * id is noted with the request, and an answer that arrives after a change of player is dropped.
 */
#include "web_api/events/ads/TapJoyStatusEvent.h"

#include "ads/game/ITapJoyService.h"
#include "server_link/models/UserModel.h"
#include "web_api/requests/AdRequests.h"

namespace Tessaro {

TapJoyStatusEvent::TapJoyStatusEvent(IServiceLocator& locator)
    : BackendEvent(locator)
    , _tapJoyService(locator.Require<ITapJoyService>())
    , _userModel(locator.Require<UserModel>()) {}

std::shared_ptr<WebRequest> TapJoyStatusEvent::GenerateRequest() {
    _userId = _userModel->UserId;
    return std::make_shared<TapJoyStatusRequest>();
}

void TapJoyStatusEvent::OnAnswer(const TapJoyStatusResponse& answer) {
    if (_userModel->UserId != _userId) return FailWith("The player has signed out");
    const auto service = _tapJoyService.lock();
    // Checked before Reset, so an answer that lacks a part doesn't wipe what the service holds.
    if (!service || !answer.Status || !answer.Reward) return OnEventFailed(WebError());
    service->Reset();
    service->SetOpenStatus(answer.Status->Chip, answer.Status->Diamond);
    service->AddRewards(answer.Reward->Chip, answer.Reward->Diamond);
    OnEventSucceeded();
}

}    // namespace Tessaro
