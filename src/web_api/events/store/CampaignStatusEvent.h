#pragma once
#include <memory>
#include <string>

#include "web_api/events/BackendEvent.h"
#include "web_api/responses/PurchaseResponses.h"

namespace Tessaro {

class UserModel;

// Succeeds when the campaign may be offered to the player.
class CampaignStatusEvent : public BackendEvent<CampaignStatusResponse> {
public:
    CampaignStatusEvent(IServiceLocator& locator, std::string campaign);
    void Execute() override;

private:
    std::shared_ptr<WebRequest> GenerateRequest() override;
    void OnAnswer(const CampaignStatusResponse& answer) override;
    void OnNullAnswer() override { OnAnswer({}); }
    void OnWebRequestFailure(const WebError& error) override;

    const std::shared_ptr<UserModel> _userModel;
    const std::string _campaign;
};

}    // namespace Tessaro
