#pragma once
#include <functional>
#include <vector>

#include "analytics/adapters/LogBuilders.h"
#include "engine/base/event.h"
#include "sdk_services/log/ILogService.h"

namespace Vantor::Metrics::Analytics::Adapters {

namespace Log = Vantor::Orvik::Services::Log;

// A metric on its way to the remote log.
struct LogMetricBase : Log::IPerformanceMetric {
    std::string Name;
    engine::ValueMap Json;

    std::string Metric() const override { return Name; }
    engine::ValueMap ToJson() const override { return Json; }
};

// Gets load times, crashes and statistics instead of tracking if it is set in AnalyticsSettings. Not thread-safe.
class LogServiceBase {
public:
    using EntryModifier = std::function<void(LogMetricBase&)>;    // may change a metric right before it is sent

    virtual ~LogServiceBase() = default;

    // The events of the remote log service, repeated here.
    engine::SharedEvent<const Log::LogEventArgs<Log::LogResult>&> BeginLog;
    engine::SharedEvent<const Log::LogEventArgs<Log::LogBatchResult>&> BeginLogBatch;
    virtual void ClearTelemetryEvents() {}    // stops repeating them

    virtual void AddEntryModifier(EntryModifier modifier) = 0;
    virtual void LogPerformance(const LogPerformanceBuilder& builder) = 0;
    virtual void LogLoadTime(const LogLoadTimeBuilder& builder) = 0;
    virtual void LogCrash(const LogCrashBuilder& builder) = 0;
    virtual void LogMetric(const Log::IPerformanceMetric& metric) = 0;
    virtual void StartBatch() = 0;
    virtual void EndBatch() = 0;

    struct Figure {
        std::string Category;
        double Value;
    };
    // One batch of performance metrics that differ only in category and value.
    void LogFigures(LogPerformanceBuilder builder, const std::vector<Figure>& figures) {
        StartBatch();
        for (const Figure& figure : figures) {
            builder.Category = figure.Category;
            builder.FrameTime = figure.Value;
            LogPerformance(builder);
        }
        EndBatch();
    }
};

}    // namespace Vantor::Metrics::Analytics::Adapters
