#include "core_runtime/tasks/TaskUtil.h"

#include <map>
#include <mutex>

#include "core_runtime/results/Preconditions.h"
#include "core_runtime/tasks/FrameTaskUtil.h"

namespace Vantor::Core::Tasks {

static std::mutex dispatcherMutex;
static std::function<TaskUtil::Dispatcher()> dispatcherFactory;

void TaskUtil::SetThreadDispatcherFactory(std::function<Dispatcher()> factory) {
    std::lock_guard lock(dispatcherMutex);
    dispatcherFactory.swap(factory);
}

static TaskUtil::Dispatcher DefaultDispatcher() {
    std::unique_lock lock(dispatcherMutex);
    const auto factory = dispatcherFactory;
    lock.unlock();
    return factory ? factory() : nullptr;
}

engine::Task<> TaskUtil::Delay(engine::TimeSpan delay, const engine::CancellationToken& cancellationToken,
                               Dispatcher threadDispatcher) {
    if (!threadDispatcher) threadDispatcher = DefaultDispatcher();
    const engine::TaskSource<> source;
    const auto time = engine::Delay(delay, cancellationToken);
    time.WhenDone([source, time, threadDispatcher] {
        const auto finish = [source, time] { source.SetFrom(time); };
        if (threadDispatcher && !threadDispatcher->IsDisposed()) threadDispatcher->Invoke(finish);
        else if (threadDispatcher || engine::mainThread.IsCurrent()) finish();
        else engine::mainThread.Post(finish);
    });
    return source.Task();
}

engine::Task<> TaskUtil::WhenAll(const std::vector<engine::Task<>>& tasks) {
    struct Gathered {
        std::mutex mutex;
        std::size_t left;
        std::vector<std::exception_ptr> errors;
        bool cancelled = false;
    };
    if (tasks.empty()) return engine::Task<>::Done();
    const engine::TaskSource<> source;
    const auto all = std::make_shared<Gathered>();
    all->left = tasks.size();
    for (const auto& task : tasks)
        task.WhenDone([source, all, task] {
            std::unique_lock lock(all->mutex);
            if (const auto error = task.Error()) all->errors.push_back(error);
            all->cancelled |= task.Status() == engine::TaskStatus::Cancelled;
            if (--all->left > 0) return;
            lock.unlock();
            if (!all->errors.empty()) source.SetErrors(std::move(all->errors));
            else if (all->cancelled) source.SetCancelled();
            else source.SetResult();
        });
    return source.Task();
}

// A lock lives as long as work waits for it.
static std::mutex exclusiveMutex;
static std::map<std::string, std::weak_ptr<TaskLock>> exclusiveLocks;

std::shared_ptr<TaskLock> TaskUtil::ExclusiveLock(const std::string& id) {
    std::unique_lock lock(exclusiveMutex);
    std::erase_if(exclusiveLocks, [](const auto& entry) { return entry.second.expired(); });
    if (const auto known = exclusiveLocks.find(id); known != exclusiveLocks.end())
        if (auto taskLock = known->second.lock()) return taskLock;
    if (const auto count = exclusiveLocks.size(); count >= MaxExclusiveTasks) {
        lock.unlock();
        ErrorHandling::Preconditions::False(true, "Too many exclusive tasks are created {0}", static_cast<int>(count));
        throw std::runtime_error("Too many exclusive tasks are created " + std::to_string(count));
    }
    auto made = std::make_shared<TaskLock>();
    exclusiveLocks[id] = made;
    return made;
}

void TaskUtil::Cleanup() {
    FrameTaskUtil::Cleanup();
    SetThreadDispatcherFactory(nullptr);
    std::lock_guard lock(exclusiveMutex);
    exclusiveLocks.clear();
}

}    // namespace Vantor::Core::Tasks
