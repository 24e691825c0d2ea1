#pragma once
#include <exception>
#include <optional>
#include <string>

#include "core_runtime/results/Result.h"
#include "engine/async/task.h"

// For callers that look at how a task ended instead of catching what it throws. Any thread.
namespace Vantor::Core::Tasks {

// Completes when the task ends, however it ends, and marks its error as seen.
engine::Task<> Ended(const engine::Task<>& task);
// Only for a task whose fault somebody else looks at; others get engine::ReportIfFails.
inline void Forget(const engine::Task<>& task) { static_cast<void>(Ended(task)); }

// The task that the call gives, or a faulted one when the call throws.
template <class Call> auto Started(Call call) -> decltype(call()) {
    try {
        return call();
    } catch (...) { return decltype(call())::Failed(std::current_exception()); }
}

// For a task that has ended, and whose value is a Result.
template <class T> bool Succeeded(const engine::Task<T>& task) {
    return task.IsCompleted() && task.Result().IsSuccessful();
}
std::optional<std::string> FaultMessage(const engine::Task<>& task);    // none unless it faulted
template <class T> std::string FailureMessage(const engine::Task<T>& task) {
    return task.IsCompleted() ? task.Result().ErrorInfo()->Message : FaultMessage(task).value_or("cancelled");
}

}    // namespace Vantor::Core::Tasks
