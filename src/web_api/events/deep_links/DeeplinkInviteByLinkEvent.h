#pragma once
#include <string>

#include "shell/locator/IServiceLocator.h"
#include "web_api/events/deep_links/DeepLinkWebEvent.h"
#include "web_api/http/WebError.h"
#include "web_api/responses/FeatureResponses.h"

namespace Tessaro {

// Tells the backend who invited the player. Without an inviter or an award it reports neither success nor failure.
class DeeplinkInviteByLinkEvent : public DeepLinkWebEvent {
public:
    DeeplinkInviteByLinkEvent(IServiceLocator& locator, const std::string& url) : DeepLinkWebEvent(locator, url) {}
    void Execute() override;

private:
    void OnAnswer(const InvitationByLinkResponse& answer);
    void OnWebRequestFailure(const WebError& error) override;
};

}    // namespace Tessaro
