/*
 * Turns performance, load time and crash builders into named JSON metrics and hands them to the
 * remote log service. Each typed method checks its builder, fills a metric and passes it to
 * LogMetric, which sends it at once or, between StartBatch and EndBatch, queues it. EndBatch sends
 * the queue in one call. Entry modifiers run at sending, so one added while a batch is open still
 * applies to the metrics already queued.
 */
#include "analytics/adapters/OrvikLogServiceAdapter.h"

#include "analytics/state/Checks.h"
#include "core_runtime/tasks/QueloExtensions.h"

namespace Vantor::Metrics::Analytics::Adapters::Implementations {

// With a builder that fails its checks the metric stays without name and members, and the answer is false.
static bool AddCommonMembers(LogMetricBase& metric, const char* name, const LogBuilderBase& builder) {
    // The list is built in full before AllPass gets it, so each check runs even if an earlier one
    // has failed.
    if (!AllPass({Preconditions::False(builder.Category.empty(), "string.IsNullOrEmpty(builder.Category)"),
                  Preconditions::False(builder.GamePhase.empty(), "string.IsNullOrEmpty(builder.GamePhase)"),
                  Preconditions::False(builder.AppVersion.empty(), "string.IsNullOrEmpty(builder.AppVersion)"),
                  Preconditions::True(builder.MemoryUsageMB >= 0, "builder.MemoryUsageMB >= 0")}))
        return false;
    metric.Name = name;
    // The session id goes in even when it has no value; the optional members below are left out
    // then.
    metric.Json = {{"category", builder.Category},
                   {"gamePhase", builder.GamePhase},
                   {"appVersion", builder.AppVersion},
                   {"memUsageMB", builder.MemoryUsageMB},
                   {"sessionId", builder.SessionId}};
    if (builder.DeviceModel) metric.Json.Set("deviceModel", builder.DeviceModel);
    if (builder.ClientId) metric.Json.Set("clientId", builder.ClientId->ToString());
    if (builder.DeviceMemoryMB) metric.Json.Set("deviceMemoryMB", *builder.DeviceMemoryMB);
    if (builder.CarrierName) metric.Json.Set("carrierName", builder.CarrierName);
    return true;
}

// The limit is raised to at least 1 while it is still an int. With 0, LogMetric would pop from an
// empty queue; a negative number would turn into a huge size.
OrvikLogServiceAdapter::OrvikLogServiceAdapter(std::shared_ptr<Log::ILogService> logService, int batchLimit)
    : _logService(std::move(logService)), _batchLimit(std::max(batchLimit, 1)) {
    // A log service of another type has no events to repeat, so BeginLog and BeginLogBatch then
    // stay silent.
    if (const auto service = std::dynamic_pointer_cast<Log::LogServiceBase>(_logService)) {
        _onBeginLog = service->BeginLog.Subscribe([this](const auto& request) { BeginLog.Raise(request); });
        _onBeginLogBatch =
            service->BeginLogBatch.Subscribe([this](const auto& request) { BeginLogBatch.Raise(request); });
    }
}

void OrvikLogServiceAdapter::ClearTelemetryEvents() {
    _onBeginLog.Cancel();
    _onBeginLogBatch.Cancel();
}

void OrvikLogServiceAdapter::AddEntryModifier(EntryModifier modifier) {
    if (modifier) _entryModifiers.push_back(std::move(modifier));
}

void OrvikLogServiceAdapter::LogPerformance(const LogPerformanceBuilder& builder) {
    LogMetricBase metric;
    // The checks of the figures run only after the common ones have passed. With 0 samples the
    // metric keeps its name and common members but goes out without frameTime and numberOfSamples.
    if (AddCommonMembers(metric, "analytics_performance", builder) &&
        AllPass({Preconditions::True(builder.FrameTime >= 0, "builder.FrameTime >= 0"),
                 Preconditions::True(builder.NumberOfSamples > 0, "builder.NumberOfSamples > 0")})) {
        metric.Json.Set("frameTime", builder.FrameTime);
        metric.Json.Set("numberOfSamples", builder.NumberOfSamples);
    }
    LogMetric(metric);
}

void OrvikLogServiceAdapter::LogLoadTime(const LogLoadTimeBuilder& builder) {
    LogMetricBase metric;
    if (AddCommonMembers(metric, "analytics_load_time", builder) &&
        Preconditions::True(builder.LoadTime >= 0, "builder.LoadTime >= 0"))
        metric.Json.Set("loadTime", builder.LoadTime);
    LogMetric(metric);
}

void OrvikLogServiceAdapter::LogCrash(const LogCrashBuilder& builder) {
    LogMetricBase metric;
    if (AddCommonMembers(metric, "analytics_crash", builder) &&
        Preconditions::False(builder.CrashInfo.empty(), "string.IsNullOrEmpty(builder.CrashInfo)")) {
        metric.Json.Set("crashInfo", builder.CrashInfo);
        metric.Json.Set("sessionDuration", builder.SessionDuration);
    }
    LogMetric(metric);
}

// Copies name and JSON, so the caller's metric needn't outlive the call, even if the copy waits in
// a batch.
void OrvikLogServiceAdapter::LogMetric(const Log::IPerformanceMetric& metric) {
    LogMetricBase own;
    own.Name = metric.Metric();
    own.Json = metric.ToJson();
    if (_batchMode) {
        // Drops the oldest to make room: with a limit of 3 and A, B, C queued, D leaves B, C, D.
        if (_batch.size() == _batchLimit) _batch.pop_front();
        _batch.push_back(std::move(own));
    } else {
        engine::ReportIfFails(Core::Tasks::QueloExtensions::LogIfAnyErrors(
            _logService->LogPerformance(Modified(std::move(own))), /*logger=*/nullptr, {}));
    }
}

void OrvikLogServiceAdapter::StartBatch() {
    // The answer isn't used: a second start keeps what is queued, and the next EndBatch sends it
    // all.
    Preconditions::False(_batchMode, "mBatchMode");
    _batchMode = true;
}

void OrvikLogServiceAdapter::EndBatch() {
    if (!Preconditions::True(_batchMode, "mBatchMode")) return;
    _batchMode = false;    // before sending, which may end a measurement and begin the next batch
    std::vector<Log::MetricJob> metrics;
    // The queue is emptied before the modifiers run, so a metric logged by one of them isn't added
    // to the list being walked.
    for (LogMetricBase& metric : std::exchange(_batch, {})) metrics.push_back(Modified(std::move(metric)));
    if (!metrics.empty()) Log::Extensions::IgnoreErrors(_logService->LogPerformance(metrics));
}

// Modifiers run in the order they were added, each seeing the changes of those before it.
Log::MetricJob OrvikLogServiceAdapter::Modified(LogMetricBase metric) const {
    for (const EntryModifier& modify : _entryModifiers) modify(metric);
    return std::make_shared<LogMetricBase>(std::move(metric));
}

}    // namespace Vantor::Metrics::Analytics::Adapters::Implementations
