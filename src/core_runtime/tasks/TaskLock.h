#pragma once
#include "core_runtime/tasks/QueloExtensions.h"

namespace Vantor::Core::Tasks {

// Runs asynchronous work one after another, in the order in which it came. Any thread.
class TaskLock {
public:
    TaskLock();
    TaskLock(const TaskLock&) = delete;
    ~TaskLock();    // what hasn't begun never does

    // Calls the creator once all earlier work has ended, whatever its outcome, and its continuations have run; on an
    // idle lock, at once. Returns a task with the outcome of the creator's.
    template <class T> engine::Task<T> Lock(std::function<engine::Task<T>()> taskCreator) {
        const engine::TaskSource<T> source;
        Add([source, taskCreator = std::move(taskCreator)] {
            const auto task = QueloExtensions::Callback(engine::Task<>::Done(), taskCreator);    // may throw
            return QueloExtensions::Callback(
                task, [source](const engine::Task<T>& ended) { QueloExtensions::MarshalResults(source, ended); });
        });
        return source.Task();
    }
    template <class Creator> auto Lock(Creator taskCreator) { return Lock(std::function(std::move(taskCreator))); }

private:
    struct Queue;
    void Add(std::function<engine::Task<>()> start);
    const std::shared_ptr<Queue> _queue;    // work under way outlives the lock
};

}    // namespace Vantor::Core::Tasks
