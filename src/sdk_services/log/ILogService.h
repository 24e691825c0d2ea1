/*
 * Defines what a log service takes and answers, and the base that implementations share. Each call
 * returns a task whose result tells success or error; for a batch there is one result for the
 * whole and, if that succeeded, a list for its entries. LogServiceBase owns the disposed flag:
 * Dispose sets it and then calls the derived class's OnDispose, while the checks read it to refuse
 * later calls.
 */
#pragma once
#include <atomic>
#include <memory>
#include <string>
#include <vector>

#include "core_runtime/results/Result.h"
#include "engine/async/task.h"
#include "sdk_services/log/IPerformanceMetric.h"
#include "sdk_services/log/LogEntry.h"

namespace Vantor::Orvik::Services::Log {

using LogResult = Core::Util::Result<>;
using MetricJob = std::shared_ptr<const IPerformanceMetric>;

// Success of the batch doesn't mean success of its entries: a caller has to look at both.
class LogBatchResult : public LogResult {
public:
    explicit LogBatchResult(std::vector<LogResult> entryResults) : EntryResults(std::move(entryResults)) {}
    // A batch that failed as a whole has no entry results, so EntryResults must not be indexed
    // before IsSuccessful is checked.
    explicit LogBatchResult(std::string message, std::shared_ptr<Core::Util::ErrorInfo<>> innerError = {},
                            std::exception_ptr exception = {})
        : LogResult(std::make_shared<Core::Util::ErrorInfo<>>(std::move(message), std::move(innerError),
                                                              std::move(exception))) {}

    std::vector<LogResult> EntryResults;    // of a successful batch, in its order
};

// Lets a handler follow one request: the task completes with the outcome, which isn't known yet
// when the event is raised.
template <class TResult> struct LogEventArgs {
    engine::Task<TResult> LogTask;
    std::string MethodName;
};

// Collects log entries and performance metrics for the backend.
class ILogService {
public:
    virtual ~ILogService() = default;
    virtual bool IsDisposed() const = 0;
    virtual void Dispose() = 0;
    virtual engine::Task<LogResult> Log(const std::string& level, const engine::ValueMap& entry) = 0;
    // The modifiers hold for the whole batch.
    virtual engine::Task<LogBatchResult> Log(const std::vector<LogEntry>& entries,
                                             const engine::ValueMap& batchModifiers) = 0;
    virtual engine::Task<LogResult> LogPerformance(const MetricJob& metric) = 0;
    virtual engine::Task<LogBatchResult> LogPerformance(const std::vector<MetricJob>& metrics) = 0;
};

class LogServiceBase : public ILogService {
public:
    // Right before a request is sent.
    engine::SharedEvent<const LogEventArgs<LogResult>&> BeginLog;
    engine::SharedEvent<const LogEventArgs<LogBatchResult>&> BeginLogBatch;

    bool IsDisposed() const override { return _disposed; }
    // The exchange lets one caller through, even if several threads dispose at once. It is final
    // so that a derived class can't go round the flag and puts its cleanup in OnDispose.
    void Dispose() final {
        if (!_disposed.exchange(true)) OnDispose();
    }

protected:
    // Runs at most once, with IsDisposed already true. The destructors here don't call it, so the
    // owner must call Dispose.
    virtual void OnDispose() = 0;

    // These three report a failed check.
    Core::ErrorHandling::PreconditionsResult CheckLive() const;
    // Fails on a disposed service, an empty level or an entry without values.
    Core::ErrorHandling::PreconditionsResult CheckEntry(const std::string& level, const engine::ValueMap& entry) const;
    Core::ErrorHandling::PreconditionsResult CheckMetrics(const std::vector<MetricJob>& metrics,
                                                          const char* name) const;

    // Answers that don't wait for the network.
    static engine::Task<LogResult> Accepted();
    // Accepted means taken over, not delivered.
    static engine::Task<LogBatchResult> AcceptedBatch(std::size_t size);
    static engine::Task<LogResult> Refused(const std::string& reason);
    static engine::Task<LogBatchResult> RefusedBatch(const std::string& reason);

private:
    // Atomic because one thread may log while another disposes.
    std::atomic<bool> _disposed = false;
};

namespace Extensions {

// For a batch whose entries' outcomes nobody looks at.
void IgnoreErrors(const engine::Task<LogBatchResult>& task);

}    // namespace Extensions

}    // namespace Vantor::Orvik::Services::Log
