#include "web_api/login/steps/ForcedUpdateEvent.h"

#include "web_api/http/IWebService.h"
#include "web_api/requests/AccountRequests.h"
#include "web_api/responses/DeviceResponses.h"

namespace Tessaro {

ForcedUpdateEvent::ForcedUpdateEvent(IServiceLocator& locator)
    : _webService(locator.Require<IWebService>()), _sessionModel(locator.Require<SessionModel>()) {}

void ForcedUpdateEvent::Execute() {
    constexpr int timeOutSeconds = 3;
    if (_sessionModel->IsUpdateChecked) return OnEventFailed(WebError("Session error", "already checked"));
    const auto onAnswer = [this](const ForcedUpdateResponse& answer) {
        if (answer.IsUpdateRequired) OnEventSucceeded();
        else OnEventFailed(Error());
    };
    _webService->SendRequest<ForcedUpdateResponse>(std::make_shared<ForcedUpdateRequest>(), WhileHere(onAnswer),
                                                   WhileHere([this](const WebError& error) { OnEventFailed(error); }),
                                                   engine::TimeSpan::FromSeconds(timeOutSeconds));
    _sessionModel->IsUpdateChecked = true;
}

}    // namespace Tessaro
