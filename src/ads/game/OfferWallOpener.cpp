/*
 * Takes one request at a time from the loading cover to an open wall. Open covers the screen,
 * starts the timeout and either connects first or goes straight to ShowWall; the service's answer,
 * a failed connection or the timeout ends in EndWait. The hold doubles as the sign that a request
 * is waiting.
 */
#include "ads/game/OfferWallOpener.h"

namespace Tessaro {

OfferWallOpener::OfferWallOpener(IServiceLocator& locator)
    : _tapJoyService(locator.Require<ITapJoyService>()), _loadingController(locator.Require<ILoadingController>()) {}

OfferWallOpener::~OfferWallOpener() {
    // Withdraws only a wall still awaited; one already shown is left alone.
    if (_hold) GiveUp();
}

void OfferWallOpener::Open(Request request) {
    // A second tap while waiting is ignored, along with its callbacks.
    if (_hold) return;
    _hold = _loadingController->Hold();
    _request = std::make_shared<const Request>(std::move(request));
    _timeout = engine::DelayedCall(TimeoutSeconds, [this] { GiveUp(); });
    // Without its object the service never answers Connect, while ShowContent fails at once.
    if (_tapJoyService->IsConnected() || !_tapJoyService->IsTapJoyObjectInitialized()) return ShowWall();
    // Subscribed before Connect, so that an answer given during the call isn't missed.
    _onConnectionSuccess = _tapJoyService->OnConnectionSuccess.Subscribe([this] { ShowWall(); });
    _onConnectionFailed = _tapJoyService->OnConnectionFailed.Subscribe([this] { EndWait(); });
    _tapJoyService->Connect();
}

void OfferWallOpener::ShowWall() {
    // Otherwise a later connection would show the wall again.
    _onConnectionSuccess.Cancel();
    _onConnectionFailed.Cancel();
    const std::weak_ptr<const Request> weak = _request;
    // The raw this is used only after the lock succeeds: the opener owns the request, so callbacks
    // that come after its end, or after a newer request, do nothing.
    const auto onShown = [this, weak](bool shown, int statusCode) {
        if (const auto request = weak.lock()) OnShown(*request, shown, statusCode);
    };
    const auto onDismissed = [this, weak] {
        const auto request = weak.lock();
        if (!request) return;
        EndWait();
        if (request->OnDismissed) request->OnDismissed();
    };
    _tapJoyService->ShowContent(_request->Placement, onShown, onDismissed);
}

// The wait ends before OnNotShown runs, so that callback may call Open again without being turned
// away by the hold.
void OfferWallOpener::OnShown(const Request& request, bool shown, int statusCode) {
    EndWait();    // a shown wall covers the screen itself
    if (shown) return _tapJoyService->TrackHandler().TrackOpenedEvent(request.Placement, request.IsParentPath);
    _tapJoyService->TrackHandler().TrackOpeningFailed(request.Placement, std::to_string(statusCode));
    if (request.OnNotShown) request.OnNotShown();
}

// A wall that came now would cover whatever the player has gone on to.
void OfferWallOpener::GiveUp() {
    _tapJoyService->WithdrawContent();
    EndWait();
}

void OfferWallOpener::EndWait() {
    _timeout.Cancel();
    _onConnectionSuccess.Cancel();
    _onConnectionFailed.Cancel();
    _hold = nullptr;
}

}    // namespace Tessaro
