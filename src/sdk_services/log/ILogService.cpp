/*
 * Holds the checks and ready-made answers that log services share. A service runs a check first
 * and turns a failure into a completed task with an error result, so callers meet a refusal in the
 * same way as an error from the backend.
 */
#include "sdk_services/log/ILogService.h"

#include "core_runtime/results/MultiPreconditions.h"

namespace Vantor::Orvik::Services::Log {

using Core::ErrorHandling::MultiPreconditions;
using Core::ErrorHandling::PreconditionsResult;
using engine::Task;

PreconditionsResult LogServiceBase::CheckLive() const {
    return Core::ErrorHandling::Preconditions::False(_disposed, "disposed");
}

PreconditionsResult LogServiceBase::CheckEntry(const std::string& level, const engine::ValueMap& entry) const {
    MultiPreconditions checks;
    // A disposed service doesn't end the checks: level and entry are still looked at.
    checks.CheckForFailure(CheckLive());
    checks.False(level.empty(), "!string.IsNullOrEmpty(level)");
    checks.False(entry.Empty(), "entry.Count > 0");
    return checks.AsPreconditionsResult();
}

PreconditionsResult LogServiceBase::CheckMetrics(const std::vector<MetricJob>& metrics, const char* name) const {
    MultiPreconditions checks;
    checks.CheckForFailure(CheckLive());
    // One null metric makes the check fail for the whole list; an empty list passes.
    for (const MetricJob& metric : metrics) checks.NotNull(metric, name);
    return checks.AsPreconditionsResult();
}

Task<LogResult> LogServiceBase::Accepted() { return Task<LogResult>::From(LogResult::Success()); }

Task<LogBatchResult> LogServiceBase::AcceptedBatch(std::size_t size) {
    // One default result per entry, so a caller can match results to entries by index: 3 entries
    // give 3 results.
    return Task<LogBatchResult>::From(LogBatchResult(std::vector<LogResult>(size)));
}

Task<LogResult> LogServiceBase::Refused(const std::string& reason) {
    return Task<LogResult>::From(LogResult::Error(reason));
}

Task<LogBatchResult> LogServiceBase::RefusedBatch(const std::string& reason) {
    return Task<LogBatchResult>::From(LogBatchResult(reason));
}

void Extensions::IgnoreErrors(const Task<LogBatchResult>& task) {
    task.WhenDone([task] {
        // A failed task or batch is left alone, so its own error isn't hidden; only the entries'
        // results are marked.
        if (!task.IsCompleted() || !task.Result().IsSuccessful()) return;
        for (const LogResult& entry : task.Result().EntryResults) entry.PreventUncheckedError();
    });
}

}    // namespace Vantor::Orvik::Services::Log
