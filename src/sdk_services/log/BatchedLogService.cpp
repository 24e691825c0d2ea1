/*
 * Queues copies of log entries and metrics in two batchers, which call RunEntryBatch and
 * RunMetricBatch to pass them to the sending service. Callers get their answer when a job is
 * queued, so a later loss shows only in OnCallDropped. With a log storage, an entry is also stored
 * while it waits; each send closes the current storage batch, and the reply deletes it after
 * undelivered entries have been stored anew. Entries left from an earlier run come back through
 * OnJobLoaded and take the same path as new ones.
 */
#include "sdk_services/log/BatchedLogService.h"

namespace Vantor::Orvik::Services::Log {

using engine::Task;

// A reply that can't be read fails the task; sending the batch again wouldn't mend that.
static bool NeedsRetry(const Task<LogBatchResult>& sent) { return sent.IsCompleted() && !sent.Result().IsSuccessful(); }

// Undelivered entries join the current storage batch, which also keeps those the batcher doesn't retry.
static void StoreUndelivered(LogJobStorage& storage, const std::vector<LogJob>& jobs, const LogBatchResult& result) {
    const auto& entries = result.EntryResults;
    // A batch that failed as a whole is stored whole. Otherwise, with 3 jobs and the results
    // success and error, only the second job is stored: the third has no result and counts as
    // delivered.
    for (std::size_t i = 0; i < jobs.size(); ++i)
        if (!result.IsSuccessful() || (i < entries.size() && !entries[i].IsSuccessful())) storage.Store(jobs[i]);
}

BatchedLogService::BatchedLogService(std::shared_ptr<ILogService> service,
                                     const std::shared_ptr<Core::Util::IHeartBeat>& heartBeat,
                                     const BatchedLogOptions& options)
    : _service(std::move(service))
    , _fileLogStorage(options.FileLogStorage)
    , _fileQueueStorage(options.FileQueueStorage)
    , _batchModifiers(options.Prefs)
    , _logBatcher(heartBeat,
                  EntryBatcher::RunJobRetryDelegate(std::bind_front(&BatchedLogService::RunEntryBatch, this)),
                  options.LogBatcherSettings)
    , _performanceBatcher(heartBeat,
                          MetricBatcher::RunJobRetryDelegate(std::bind_front(&BatchedLogService::RunMetricBatch, this)),
                          options.PerformanceBatcherSettings) {
    // Dispose reaches this class's OnDispose even from here, as the members are built and the
    // constructor's body is running.
    if (!Core::ErrorHandling::Preconditions::NotNull(_service, "service") ||
        !heartBeat) {    // the batchers report that
        Dispose();
        return;
    }
    // Subscribed before the storages start, since their loaded entries go straight to the batcher
    // and may be dropped there.
    _subscriptions.Add(_logBatcher.OnJobDropped, [this](const auto& drop) { OnCallDropped.Raise(DropOf(drop)); });
    for (const auto& storage : {_fileLogStorage, _fileQueueStorage})
        if (storage) StartStorage(*storage);
    // Only a service built on LogServiceBase has these events; for another one they stay silent.
    if (auto* raising = dynamic_cast<LogServiceBase*>(_service.get())) ForwardEventsOf(*raising);
}

void BatchedLogService::StartStorage(LogJobStorage& storage) {
    _subscriptions.Add(storage.OnInsufficientJobStorage,
                       [this](const auto& full) { OnInsufficientFileStorage.Raise(full); });
    // Entries of either storage go through Log. They are checked and batched like new ones, and
    // stored again in the log storage if there is one.
    _subscriptions.Add(storage.OnJobLoaded, [this](const auto& loaded) {
        engine::ReportIfFails(Log(loaded.Job->Level, loaded.Job->Entry));
    });
    // Last, as a storage may raise its events within Init; PreferencesJobStorage even refuses to
    // start without a handler for OnJobLoaded.
    storage.Init();
}

void BatchedLogService::ForwardEventsOf(LogServiceBase& service) {
    _subscriptions.Add(service.BeginLog, [this](const auto& call) { BeginLog.Raise(call); });
    _subscriptions.Add(service.BeginLogBatch, [this](const auto& call) { BeginLogBatch.Raise(call); });
}

// Subscriptions go first, so what the service, batchers and storages raise while they are being
// disposed no longer reaches this object. The service may be null here, when the constructor
// disposes.
void BatchedLogService::OnDispose() {
    _subscriptions.Clear();
    if (_service) _service->Dispose();
    _logBatcher.Dispose();
    for (const auto& storage : {_fileLogStorage, _fileQueueStorage})
        if (storage) storage->Dispose();
    _performanceBatcher.Dispose();
}

void BatchedLogService::Flush() {
    _logBatcher.SendBatchImmediately();
    _performanceBatcher.SendBatchImmediately();
}

void BatchedLogService::SetPaused(bool isPaused) {
    _logBatcher.SetIsPaused(isPaused);
    _performanceBatcher.SetIsPaused(isPaused);
}

void BatchedLogService::Enqueue(const LogEntry& entry) {
    // The batcher and the storage share this one copy, so the caller may change its own entry
    // afterwards.
    const LogJob job = MakeLogJob(entry);
    _logBatcher.Add(job);
    if (_fileLogStorage) _fileLogStorage->Store(job);
}

Task<LogResult> BatchedLogService::Log(const std::string& level, const engine::ValueMap& entry) {
    if (const auto check = CheckEntry(level, entry); !check) return Refused(*check.ErrorMessage);
    Enqueue(LogEntry(level, entry));
    return Accepted();
}

Task<LogBatchResult> BatchedLogService::Log(const std::vector<LogEntry>& entries,
                                            const engine::ValueMap& batchModifiers) {
    // Unlike the overload for one entry, this checks only that the service is live, not the level
    // or content of the entries.
    if (const auto check = CheckLive(); !check) return RefusedBatch(*check.ErrorMessage);
    // Merged before the entries are queued, so that a batch can't take one of them and leave
    // without its modifiers.
    _batchModifiers.Merge(batchModifiers);
    for (const LogEntry& entry : entries) Enqueue(entry);
    return AcceptedBatch(entries.size());
}

Task<LogResult> BatchedLogService::LogPerformance(const MetricJob& metric) {
    if (const auto check = CheckMetrics({metric}, "metric"); !check) return Refused(*check.ErrorMessage);
    _performanceBatcher.Add(metric);
    return Accepted();
}

Task<LogBatchResult> BatchedLogService::LogPerformance(const std::vector<MetricJob>& metrics) {
    if (const auto check = CheckMetrics(metrics, "metrics"); !check) return RefusedBatch(*check.ErrorMessage);
    _performanceBatcher.Add(metrics);
    return AcceptedBatch(metrics.size());
}

void BatchedLogService::RunEntryBatch(const std::vector<LogJob>& jobs, BatchDone done) {
    std::vector<LogEntry> entries;
    for (const LogJob& job : jobs) entries.push_back(*job);
    // Entries stored from now on belong to the next storage batch, so ending this one after the
    // reply leaves them alone. Say this returns 0: new entries and undelivered ones go to batch 1,
    // and then batch 0 is deleted.
    const int batchId = _fileLogStorage ? _fileLogStorage->BeginBatch() : 0;
    // Take empties the cache, so modifiers go along with one call and not with the batches after
    // it.
    const auto sent = _service->Log(entries, _batchModifiers.Take());
    // Captures no this and holds the storage only weakly, so a reply may come after the service is
    // gone. A disposed storage is left as it is, and its batch can be loaded at the next start.
    sent.WhenDone([sent, jobs, done = std::move(done), batchId, weakStorage = std::weak_ptr(_fileLogStorage)] {
        if (const auto storage = weakStorage.lock(); storage && !storage->IsDisposed()) {
            if (sent.IsCompleted()) StoreUndelivered(*storage, jobs, sent.Result());
            storage->EndBatch(batchId);    // last, so a kill in between loses nothing
        }
        // Asks for a retry only if the batch failed as a whole. A single entry refused in a
        // successful batch isn't sent again from here; it waits in the storage, if there is one.
        done(NeedsRetry(sent));
    });
}

// Metrics have no storage, so the reply decides only whether the batcher tries again.
void BatchedLogService::RunMetricBatch(const std::vector<MetricJob>& jobs, BatchDone done) {
    const auto sent = _service->LogPerformance(jobs);
    sent.WhenDone([sent, done = std::move(done)] { done(NeedsRetry(sent)); });
}

// The batcher knows flood control only as a cancellation with a reason text. Two such texts become
// causes of their own, without a reason; for other cancellations the text is passed on.
LogEntryDroppedEventArgs BatchedLogService::DropOf(const EntryBatcher::JobDroppedEventArgs& drop) {
    using Core::Util::JobDroppedCause;
    using enum LogEntryDroppedCause;
    if (drop.Cause == JobDroppedCause::QueueSizeExceeded) return {drop.Job, QueueSizeExceeded};
    if (drop.Cause == JobDroppedCause::MaxRetriesReached) return {drop.Job, MaxRetriesReached};
    if (drop.CancelReason == "CallsSentMaxFloodControl") return {drop.Job, CallsSentMaxFloodControl};
    if (drop.CancelReason == "BatchesSentMaxFloodControl") return {drop.Job, BatchesSentMaxFloodControl};
    return {drop.Job, Canceled, drop.CancelReason};
}

}    // namespace Vantor::Orvik::Services::Log
