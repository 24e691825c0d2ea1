#include "web_api/events/store/CampaignStatusEvent.h"

#include <utility>

#include "server_link/models/UserModel.h"
#include "shell/logging/Logger.h"
#include "web_api/requests/StoreRequests.h"

namespace Tessaro {

CampaignStatusEvent::CampaignStatusEvent(IServiceLocator& locator, std::string campaign)
    : BackendEvent(locator), _userModel(locator.Get<UserModel>()), _campaign(std::move(campaign)) {}

void CampaignStatusEvent::Execute() {
    if (!_userModel || _userModel->UserId.empty()) return OnEventFailed(Error(ErrorType::UserNotFound));
    BackendEvent::Execute();
}

std::shared_ptr<WebRequest> CampaignStatusEvent::GenerateRequest() {
    return std::make_shared<CampaignStatusRequest>(_userModel->UserId, _campaign);
}

void CampaignStatusEvent::OnAnswer(const CampaignStatusResponse& answer) {
    if (answer.IsAvailable) return OnEventSucceeded();
    OnEventFailed(Error(ErrorType::Default));
    Logger::Info("{0} campaign is not available.", _campaign);
}

void CampaignStatusEvent::OnWebRequestFailure(const WebError& error) {
    Logger::Error("{0}", error.Reason());
    OnEventFailed(error);
}

}    // namespace Tessaro
