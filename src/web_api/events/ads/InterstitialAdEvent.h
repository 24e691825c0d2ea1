/*
 * Declares an event that supplies just its request and the handling of a real answer. Null answers
 * and failures take BackendEvent's default way and fail the event.
 */
#pragma once
#include <memory>

#include "web_api/events/BackendEvent.h"
#include "web_api/responses/AdResponses.h"

namespace Tessaro {

struct IInterstitialAdService;

// Fetches the rules for full-screen ads.
class InterstitialAdEvent : public BackendEvent<InterstitialInfoResponse> {
public:
    explicit InterstitialAdEvent(IServiceLocator& locator);

private:
    std::shared_ptr<WebRequest> GenerateRequest() override;
    void OnAnswer(const InterstitialInfoResponse& answer) override;

    const std::shared_ptr<IInterstitialAdService> _interstitialAdService;
};

}    // namespace Tessaro
