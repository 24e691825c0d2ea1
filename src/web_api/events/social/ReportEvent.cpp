#include "web_api/events/social/ReportEvent.h"

#include <utility>

#include "shell/logging/Logger.h"
#include "web_api/http/WebRequest.h"

namespace Tessaro {

ReportEvent::ReportEvent(IServiceLocator& locator, ReportData report)
    : BackendEvent(locator, /*showLoading=*/true), _report(std::move(report)) {}

std::shared_ptr<WebRequest> ReportEvent::GenerateRequest() { return std::make_shared<ReportRequest>(_report); }

void ReportEvent::OnAnswer(const std::string& answer) {
    if (answer != "1") {
        Logger::Info("Report Failure!");
        return OnEventFailed(WebError());
    }
    Logger::Info("Report Success");
    OnEventSucceeded();
}

void ReportEvent::OnWebRequestFailure(const WebError& error) {
    Logger::Error("Report Error!\n{0}", error.Reason());
    OnEventFailed(WebError());
}

}    // namespace Tessaro
