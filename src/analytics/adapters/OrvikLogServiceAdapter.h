#pragma once
#include <deque>
#include <memory>

#include "analytics/adapters/LogServiceBase.h"

namespace Vantor::Metrics::Analytics::Adapters::Implementations {

// Sends the metrics through the kit's remote log service. What can't be sent is lost.
class OrvikLogServiceAdapter : public Adapters::LogServiceBase {
public:
    // A batch keeps its newest `batchLimit` metrics.
    OrvikLogServiceAdapter(std::shared_ptr<Log::ILogService> logService, int batchLimit);

    void ClearTelemetryEvents() override;
    void AddEntryModifier(EntryModifier modifier) override;
    void LogPerformance(const LogPerformanceBuilder& builder) override;
    void LogLoadTime(const LogLoadTimeBuilder& builder) override;
    void LogCrash(const LogCrashBuilder& builder) override;
    void LogMetric(const Log::IPerformanceMetric& metric) override;
    void StartBatch() override;
    void EndBatch() override;

private:
    Log::MetricJob Modified(LogMetricBase metric) const;

    const std::shared_ptr<Log::ILogService> _logService;
    const std::size_t _batchLimit;
    bool _batchMode = false;
    std::deque<LogMetricBase> _batch;
    std::vector<EntryModifier> _entryModifiers;
    engine::Subscription _onBeginLog, _onBeginLogBatch;
};

}    // namespace Vantor::Metrics::Analytics::Adapters::Implementations
