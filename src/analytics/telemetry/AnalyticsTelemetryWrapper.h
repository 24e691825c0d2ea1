#pragma once
#include <memory>

#include "analytics/telemetry/AnalyticsTelemetryBase.h"
#include "core_runtime/tasks/QueloExtensions.h"

namespace Vantor::Metrics::Analytics {

// Measures a task: a code flow and a recorded event, both named after it. The task must end on the main thread.
class AnalyticsTelemetryWrapper {
public:
    AnalyticsTelemetryWrapper(std::weak_ptr<AnalyticsTelemetryBase> analyticsTelemetry, std::string telemetryUserData)
        : _telemetry(std::move(analyticsTelemetry)), _userData(std::move(telemetryUserData)) {}

    // The returned task ends as `task` does, after the measurement. T is void or a Result.
    template <class T>
    engine::Task<T> WrapWithTelemetry(const std::string& methodId, const engine::Task<T>& task) const {
        const auto telemetry = _telemetry.lock();
        if (!telemetry || !telemetry->IsActive()) return task;
        TelemetryData ids;
        telemetry->BeginCodeFlow(methodId, _userData, ids.CodeFlow);
        telemetry->BeginRecordedEvent(methodId, _userData, ids.RecordedEvent);
        return Core::Tasks::QueloExtensions::Callback(task, [telemetry = _telemetry, ids](const engine::Task<T>& done) {
            Core::Util::Result<> result;
            if constexpr (!std::is_void_v<T>)
                if (done.IsCompleted()) result = done.Result();
            FinishTelemetry(telemetry.lock().get(), ids, done.Status(), result);
            return done;
        });
    }

private:
    struct TelemetryData {
        CodeFlowId CodeFlow;
        RecordedEventId RecordedEvent;
    };
    static void FinishTelemetry(AnalyticsTelemetryBase* telemetry, TelemetryData ids, engine::TaskStatus status,
                                const Core::Util::Result<>& result);

    std::weak_ptr<AnalyticsTelemetryBase> _telemetry;
    std::string _userData;
};

}    // namespace Vantor::Metrics::Analytics
