/*
 * Sends the player's acceptance to the game server and waits for the first of three endings: an
 * answer, a lost connection or a timeout. All three meet in End.
 */
#include "web_api/terms/TosPpEvent.h"

#include "server_link/requests/IRequestService.h"
#include "shell/events/ITimingManager.h"

namespace Tessaro {

TosPpEvent::TosPpEvent(IServiceLocator& locator, LegalType type)
    : _coversTos(type != LegalType::Pp)
    , _coversPp(type != LegalType::Tos)
    , _tosPpModel(locator.Require<TosPpModel>())
    , _requestService(locator.Require<IRequestService>())
    , _remoteLayer(locator.Require<IRemoteLayer>())
    , _timingManager(locator.Require<ITimingManager>()) {}

void TosPpEvent::Execute() {
    constexpr double secondsToAnswer = 10;
    // The subscription doubles as the sign of a run in progress, and End frees it for the next
    // run.
    if (_onLegalResponse) return;
    const auto onDisconnected = [this] {
        _hasLostConnection = true;
        End(false);
    };
    _hasLostConnection = false;
    // The handlers are set before the request goes out, so no answer can slip past.
    _onLegalResponse = _tosPpModel->OnLegalResponse.Subscribe([this](bool isSuccess) { End(isSuccess); });
    _onConnectionState = _remoteLayer->RegisterForConnectionState({.Disconnected = onDisconnected});
    _timeOut = _timingManager->SetDelayed(engine::TimeSpan::FromSeconds(secondsToAnswer), [this] { End(false); });
    // For LegalType::Tos this sends "help", false, true.
    _requestService->SendLegal(_coversTos && _coversPp ? "gameStart" : "help", _coversPp, _coversTos);
}

void TosPpEvent::End(bool isAccepted) {
    // Everything that could end the run is cancelled first, so a late answer can't end it twice
    // and a handler may call Execute again.
    _timeOut.Cancel();
    _onLegalResponse.Cancel();
    _onConnectionState = {};
    if (!isAccepted) return OnEventFailed(Error());
    if (_coversTos) _tosPpModel->TosUpdated = false;
    if (_coversPp) _tosPpModel->PpUpdated = false;
    OnEventSucceeded();
}

}    // namespace Tessaro
