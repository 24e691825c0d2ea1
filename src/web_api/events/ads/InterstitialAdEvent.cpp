/*
 * Passes the backend's ad rules on to the interstitial ad service. A null answer or a failed
 * request doesn't reach the service, which then keeps the rules it had.
 */
#include "web_api/events/ads/InterstitialAdEvent.h"

#include "ads/game/IInterstitialAdService.h"
#include "web_api/requests/AdRequests.h"

namespace Tessaro {

InterstitialAdEvent::InterstitialAdEvent(IServiceLocator& locator)
    : BackendEvent(locator), _interstitialAdService(locator.Require<IInterstitialAdService>()) {}

std::shared_ptr<WebRequest> InterstitialAdEvent::GenerateRequest() {
    return std::make_shared<InterstitialInfoRequest>();
}

void InterstitialAdEvent::OnAnswer(const InterstitialInfoResponse& answer) {
    _interstitialAdService->SetInterstitialInfo(answer.Ads);
    OnEventSucceeded();
}

}    // namespace Tessaro
