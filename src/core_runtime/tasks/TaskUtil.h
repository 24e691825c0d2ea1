#pragma once
#include <vector>

#include "core_runtime/tasks/TaskLock.h"
#include "engine/base/type_name.h"

// Any thread.
namespace Vantor::Core::Tasks::TaskUtil {

using Dispatcher = QueloExtensions::Dispatcher;

// The factory makes the dispatcher of delays that are given none. Without it they end on the main thread.
void SetThreadDispatcherFactory(std::function<Dispatcher()> factory);

// Ends on the dispatcher's thread; on the timer's own once the dispatcher is disposed. Cancelled with the token.
engine::Task<> Delay(engine::TimeSpan delay, const engine::CancellationToken& cancellationToken,
                     Dispatcher threadDispatcher = {});
inline engine::Task<> Delay(engine::TimeSpan delay, Dispatcher threadDispatcher = {}) {
    return Delay(delay, {}, std::move(threadDispatcher));
}

// The task that ends first, whatever its outcome. Throws std::invalid_argument when there is none.
template <class T> engine::Task<engine::Task<T>> WhenAny(const std::vector<engine::Task<T>>& tasks) {
    if (tasks.empty()) throw std::invalid_argument("The tasks argument contains no tasks.");
    const engine::TaskSource<engine::Task<T>> first;
    for (const auto& task : tasks) task.WhenDone([first, task] { first.SetResult(task); });
    return first.Task();
}

// Ends when all have ended, with their values in the same order. Fails with the first error of each failed task, else
// is cancelled if one was.
engine::Task<> WhenAll(const std::vector<engine::Task<>>& tasks);
template <class T> engine::Task<std::vector<T>> WhenAll(const std::vector<engine::Task<T>>& tasks) {
    const engine::Task<> all = WhenAll(std::vector<engine::Task<>>(tasks.begin(), tasks.end()));
    const engine::TaskSource<std::vector<T>> source;
    all.WhenDone([source, all, tasks] {
        if (all.Status() == engine::TaskStatus::Cancelled) return source.SetCancelled(), void();
        if (!all.IsCompleted()) return source.SetErrors(all.Errors()), void();
        std::vector<T> values;
        for (const auto& task : tasks) values.push_back(task.Result());
        source.SetResult(std::move(values));
    });
    return source.Task();
}

// Runs work with the same id one after another. Without an id, the work of the same lambda.
inline constexpr int MaxExclusiveTasks = 256;                      // the number of ids that may have work at once
std::shared_ptr<TaskLock> ExclusiveLock(const std::string& id);    // throws when there are more
template <class Creator>
auto RunExclusively(Creator taskCreator, const std::string& id = engine::FullTypeName<Creator>()) {
    using Made = std::invoke_result_t<Creator&>;
    try {
        const auto lock = ExclusiveLock(id);
        const Made task = lock->Lock(std::move(taskCreator));
        task.WhenDone([lock] {});    // keeps the lock alive until the task ends
        return task;
    } catch (...) { return Made::Failed(std::current_exception()); }
}

// Forgets the dispatcher, all ids and all frame routines.
void Cleanup();

}    // namespace Vantor::Core::Tasks::TaskUtil
