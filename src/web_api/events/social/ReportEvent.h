#pragma once
#include <memory>
#include <string>

#include "web_api/events/BackendEvent.h"
#include "web_api/requests/SocialRequests.h"

namespace Tessaro {

// Reports a player, behind the loading overlay.
class ReportEvent : public BackendEvent<std::string> {
public:
    ReportEvent(IServiceLocator& locator, ReportData report);

private:
    std::shared_ptr<WebRequest> GenerateRequest() override;
    void OnAnswer(const std::string& answer) override;
    void OnNullAnswer() override { OnAnswer(""); }
    void OnWebRequestFailure(const WebError& error) override;

    const ReportData _report;
};

}    // namespace Tessaro
