#include "sdk_services/log/LogService.h"

#include "core_runtime/platform/DeviceInfo.h"
#include "core_runtime/results/MultiPreconditions.h"
#include "sdk_services/log/LogReplies.h"
#include "sdk_services/replies/ServiceUtils.h"

namespace Vantor::Orvik::Services::Log {

using engine::Task;
using engine::ValueMap;

static constexpr const char *tooManyEntries = "Too many log entries are queued",
                            *tooManyMetrics = "Too many performance metrics are queued";

LogService::LogService(std::shared_ptr<Common::ServiceClientBase> serviceClient,
                       std::shared_ptr<const Common::ServicesSettings> settings,
                       std::shared_ptr<Core::Platform::DeviceInfoBase> deviceInfo,
                       std::shared_ptr<LogJobStorage> fileQueueStorage)
    : _serviceClient(std::move(serviceClient))
    , _settings(std::move(settings))
    , _deviceInfo(deviceInfo ? std::move(deviceInfo) : Core::Platform::DeviceInfo::Instance())
    , _fileQueueStorage(std::move(fileQueueStorage)) {
    Core::ErrorHandling::MultiPreconditions checks;
    checks.NotNull(_serviceClient, "serviceClient");
    checks.NotNull(_settings, "settings");
    if (!checks.IsSuccessful()) Dispose();
}

// --- sending

std::string LogService::AppPath(const std::string& end) const {
    return "log/v1/app/" + _settings->VantorAppId + "/" + end;
}

std::string LogService::MetricPath(const std::string& end) const {
    const auto session = _serviceClient->Session();
    const std::int32_t network = session ? static_cast<std::int32_t>(session->Snid()) : 0;
    const std::int32_t client = _deviceInfo->ClientId();
    return AppPath(engine::Format("perf/sn/{0}/client/{1}/{2}", network, client, end));
}

template <class R> Task<R> LogService::Post(const char* methodName, std::string path, ValueMap body) {
    constexpr bool isBatch = std::same_as<R, LogBatchResult>;
    const engine::TaskSource<R> outcome;
    if constexpr (isBatch) BeginLogBatch.Raise({outcome.Task(), methodName});
    else BeginLog.Raise({outcome.Task(), methodName});
    const auto request = _serviceClient->RequestJson(std::move(path), Common::WebMethod::Post, std::move(body));
    return Core::Tasks::QueloExtensions::CallbackOrForwardErrors(
        Common::ServiceUtils::CallbackDisposeRequestOnSuccess(request), outcome,
        [](const Task<Common::JsonResult>& done) {
            if constexpr (isBatch) return LogReplies::ReadBatch(done.Result());
            else return LogReplies::ReadSingle(done.Result());
        });
}

Task<LogBatchResult> LogService::SendEntries(const std::vector<LogEntry>& entries, const ValueMap& modifiers) {
    if (entries.empty()) return AcceptedBatch(0);
    engine::ValueList data;
    for (const LogEntry& entry : entries) {
        ValueMap element = entry.Entry;
        element.Set("level", entry.Level);
        data.push_back(std::move(element));
    }
    ValueMap body{{"data", std::move(data)}};
    if (!modifiers.Empty()) body.Set("modifiers", modifiers);
    return Post<LogBatchResult>("LogService.Log(entries)", AppPath("levels"), std::move(body));
}

Task<LogBatchResult> LogService::SendMetrics(const std::vector<MetricJob>& metrics) {
    if (metrics.empty()) return AcceptedBatch(0);
    engine::ValueList data;
    for (const MetricJob& metric : metrics) {
        ValueMap element = metric->ToJson();
        element.Set("metric", metric->Metric());
        data.push_back(std::move(element));
    }
    return Post<LogBatchResult>("LogService.LogPerformance(metrics)", MetricPath("metrics"),
                                {{"data", std::move(data)}});
}

Task<LogResult> LogService::Log(const std::string& level, const ValueMap& entry) {
    if (const auto check = CheckEntry(level, entry); !check) return Refused(*check.ErrorMessage);
    if (SendsAtOnce()) return Post<LogResult>("LogService.Log(level, entry)", AppPath("level/" + level), entry);
    return QueueEntries({LogEntry(level, entry)}) ? Accepted() : Refused(tooManyEntries);
}

Task<LogBatchResult> LogService::Log(const std::vector<LogEntry>& entries, const ValueMap& batchModifiers) {
    if (const auto check = CheckLive(); !check) return RefusedBatch(*check.ErrorMessage);
    if (SendsAtOnce()) return SendEntries(entries, batchModifiers);
    return QueueEntries(entries) ? AcceptedBatch(entries.size()) : RefusedBatch(tooManyEntries);
}

Task<LogResult> LogService::LogPerformance(const MetricJob& metric) {
    if (const auto check = CheckMetrics({metric}, "metric"); !check) return Refused(*check.ErrorMessage);
    if (!SendsAtOnce()) return QueueMetrics({metric}) ? Accepted() : Refused(tooManyMetrics);
    return Post<LogResult>("LogService.LogPerformance(metric)", MetricPath("metric/" + metric->Metric()),
                           metric->ToJson());
}

Task<LogBatchResult> LogService::LogPerformance(const std::vector<MetricJob>& metrics) {
    if (const auto check = CheckMetrics(metrics, "metrics"); !check) return RefusedBatch(*check.ErrorMessage);
    if (SendsAtOnce()) return SendMetrics(metrics);
    return QueueMetrics(metrics) ? AcceptedBatch(metrics.size()) : RefusedBatch(tooManyMetrics);
}

// --- waiting for a user

bool LogService::QueueEntries(const std::vector<LogEntry>& entries) {
    if (_queuedLogEntries.size() + entries.size() > maxQueuedLogEntries) return false;
    for (const LogEntry& entry : entries) {
        const LogJob job = MakeLogJob(entry);
        _queuedLogEntries.push_back(*job);
        if (_fileQueueStorage) _fileQueueStorage->Store(job);
    }
    ListenForSession();
    return true;
}

bool LogService::QueueMetrics(const std::vector<MetricJob>& metrics) {
    if (_queuedPerformanceMetrics.size() + metrics.size() > maxQueuedPerformanceMetrics) return false;
    _queuedPerformanceMetrics.insert(_queuedPerformanceMetrics.end(), metrics.begin(), metrics.end());
    ListenForSession();
    return true;
}

void LogService::ListenForSession() {
    if (!_onReady) _onReady = _serviceClient->Ready.Subscribe([this] { FlushQueues(); });
}

void LogService::FlushQueues() {
    if (!_serviceClient->HasUserAuth()) return;
    _onReady.Cancel();
    if (const auto entries = std::exchange(_queuedLogEntries, {}); !entries.empty()) {
        const auto storedBatch = _fileQueueStorage ? std::optional(_fileQueueStorage->BeginBatch()) : std::nullopt;
        ReportFlush(SendEntries(entries, {}), storedBatch);
    }
    if (const auto metrics = std::exchange(_queuedPerformanceMetrics, {}); !metrics.empty())
        ReportFlush(SendMetrics(metrics), {});
}

// A batch that didn't arrive stays in the storage, and comes back at the next start.
void LogService::ReportFlush(const Task<LogBatchResult>& sent, std::optional<int> storedBatch) {
    sent.WhenDone([weak = weak_from_this(), sent, storedBatch] {
        const auto service = weak.lock();
        if (!service || service->IsDisposed() || !sent.IsCompleted()) return;
        if (sent.Result().IsSuccessful() && storedBatch) service->_fileQueueStorage->EndBatch(*storedBatch);
        service->QueuedLogResultsReceived.Raise({sent.Result()});
    });
}

}    // namespace Vantor::Orvik::Services::Log
