#include "analytics/telemetry/AnalyticsTelemetryWrapper.h"

namespace Vantor::Metrics::Analytics {

// Empty for a success.
static std::string FailureOf(engine::TaskStatus status, const Core::Util::Result<>& result) {
    if (status == engine::TaskStatus::Failed) return "TaskFaulted";
    if (status == engine::TaskStatus::Cancelled) return "TaskCanceled";
    if (result.IsSuccessful()) return "";
    const auto& error = *result.ErrorInfo();
    const bool hasValue = typeid(error) != typeid(Core::Util::ErrorInfo<>) && !error.Message.empty();
    return hasValue ? error.Message : "unknown";
}

void AnalyticsTelemetryWrapper::FinishTelemetry(AnalyticsTelemetryBase* telemetry, TelemetryData ids,
                                                engine::TaskStatus status, const Core::Util::Result<>& result) {
    if (!telemetry || !telemetry->IsActive()) return;
    if (const std::string failure = FailureOf(status, result); failure.empty())
        telemetry->EndCodeFlowWithSuccess(ids.CodeFlow, "success");
    else telemetry->EndCodeFlowWithFailure(ids.CodeFlow, failure);
    telemetry->EndRecordedEvent(ids.RecordedEvent);
}

}    // namespace Vantor::Metrics::Analytics
