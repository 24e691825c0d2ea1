#pragma once
#include "core_runtime/dispatch/Batcher.h"
#include "sdk_services/log/BatchModifierCache.h"
#include "sdk_services/log/ILogService.h"

namespace Vantor::Orvik::Services::Log {

enum class LogEntryDroppedCause : std::int32_t {
    QueueSizeExceeded,
    MaxRetriesReached,
    Canceled,
    CallsSentMaxFloodControl,
    CallsQueuedMaxFloodControl,
    BatchesSentMaxFloodControl,
    ServiceDisposed
};

struct LogEntryDroppedEventArgs {
    LogJob DroppedCall;
    LogEntryDroppedCause Cause;
    std::optional<std::string> CancelReason = {};
};

// Each may be null. Without settings a batcher has its defaults.
struct BatchedLogOptions {
    std::shared_ptr<Core::Util::BatcherSettings> LogBatcherSettings = {}, PerformanceBatcherSettings = {};
    std::shared_ptr<LogJobStorage> FileLogStorage = {};      // of the entries that wait in the batcher
    std::shared_ptr<LogJobStorage> FileQueueStorage = {};    // of those that wait in the sending service for a sign-in
    std::shared_ptr<Core::Util::PreferencesBase> Prefs = {};
};

// Takes entries and metrics at any rate, answers at once, and hands them on in batches. It starts the storages, and
// disposes them and the sending service. Without a service or a heartbeat it is disposed from the start.
class BatchedLogService : public LogServiceBase {
public:
    BatchedLogService(std::shared_ptr<ILogService> service, const std::shared_ptr<Core::Util::IHeartBeat>& heartBeat,
                      const BatchedLogOptions& options = {});

    engine::Task<LogResult> Log(const std::string& level, const engine::ValueMap& entry) override;
    engine::Task<LogBatchResult> Log(const std::vector<LogEntry>& entries,
                                     const engine::ValueMap& batchModifiers) override;
    engine::Task<LogResult> LogPerformance(const MetricJob& metric) override;
    engine::Task<LogBatchResult> LogPerformance(const std::vector<MetricJob>& metrics) override;

    void Flush();
    void PauseBatchers() { SetPaused(true); }
    void ResumeBatchers() { SetPaused(false); }

    engine::SharedEvent<const LogEntryDroppedEventArgs&> OnCallDropped;
    engine::SharedEvent<const Common::InsufficientJobStorageEventArgs<LogJob>&> OnInsufficientFileStorage;

private:
    using EntryBatcher = Core::Util::Batcher<LogJob>;
    using MetricBatcher = Core::Util::Batcher<MetricJob>;
    using BatchDone = std::function<void(bool retry)>;

    void OnDispose() override;
    void SetPaused(bool isPaused);
    void StartStorage(LogJobStorage& storage);
    void ForwardEventsOf(LogServiceBase& service);
    void Enqueue(const LogEntry& entry);
    void RunEntryBatch(const std::vector<LogJob>& jobs, BatchDone done);
    void RunMetricBatch(const std::vector<MetricJob>& jobs, BatchDone done);
    static LogEntryDroppedEventArgs DropOf(const EntryBatcher::JobDroppedEventArgs& drop);

    const std::shared_ptr<ILogService> _service;
    const std::shared_ptr<LogJobStorage> _fileLogStorage, _fileQueueStorage;
    BatchModifierCache _batchModifiers;
    EntryBatcher _logBatcher;
    MetricBatcher _performanceBatcher;
    engine::Subscriptions _subscriptions;
};

}    // namespace Vantor::Orvik::Services::Log
