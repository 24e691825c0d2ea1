/*
 * Runs queued actions one by one as a chain of pool jobs. Invoke puts an action into the queue,
 * and the first one starts a job; each job takes one action, runs it and starts the next job if
 * more wait. The mutex guards the queue's state but is free while an action runs.
 */
#include "core_runtime/dispatch/SingleThreadDispatcher.h"

#include <deque>
#include <mutex>
#include <thread>

#include "core_runtime/results/Preconditions.h"
#include "engine/async/pool.h"

namespace Vantor::Core::Util {

struct SingleThreadDispatcher::Queue : std::enable_shared_from_this<Queue> {
    explicit Queue(int maxSize) : maxSize(maxSize) {}

    // Call it with the mutex locked. Each action is a pool job of its own, so that a long queue doesn't block a thread.
    void Add(std::function<void()> action) {
        waiting.push_back(std::move(action));
        if (!std::exchange(busy, true)) Continue();
    }

    void Continue() {
        engine::RunOnPool([self = shared_from_this()] { self->RunFirst(); });
    }

    void RunFirst() {
        std::unique_lock lock(mutex);
        auto action = std::move(waiting.front());
        waiting.pop_front();
        running = std::this_thread::get_id();
        lock.unlock();
        Run(action);
        // Destroys what the action captured while the mutex is free and this thread still counts
        // as inside, so a destructor may call Invoke.
        action = nullptr;
        lock.lock();
        running = {};
        // busy stays true from one job to the next, so an Add in between doesn't start a second
        // chain.
        busy = !waiting.empty();
        if (busy) Continue();
    }

    bool IsInside() const { return running == std::this_thread::get_id(); }

    const int maxSize;
    mutable std::mutex mutex;
    std::deque<std::function<void()>> waiting;
    bool busy = false;
    std::thread::id running;
};

SingleThreadDispatcher::SingleThreadDispatcher(int maxQueueSize) : _queue(std::make_shared<Queue>(maxQueueSize)) {}

SingleThreadDispatcher::SingleThreadDispatcher(int maxQueueSize, std::shared_ptr<ITimerFactory> timerFactory,
                                               std::shared_ptr<IHeartBeatFactory> heartBeatFactory)
    : PoolTimedDispatcher(std::move(timerFactory), std::move(heartBeatFactory))
    , _queue(std::make_shared<Queue>(maxQueueSize)) {}

void SingleThreadDispatcher::Invoke(std::function<void()> action) {
    if (!IsLive()) return;
    std::unique_lock lock(_queue->mutex);
    if (_queue->IsInside()) {
        lock.unlock();
        return Run(action);
    }
    // The running action counts too: with a limit of 2, one running and one waiting fill it.
    const auto size = static_cast<int>(_queue->waiting.size()) + (_queue->running != std::thread::id());
    if (size < _queue->maxSize) return _queue->Add(std::move(action));
    lock.unlock();
    ErrorHandling::Preconditions::True(false, "An action was dropped: {0} are waiting", size);
}

void SingleThreadDispatcher::WaitToFinish() {
    const engine::TaskSource<> reached;
    {
        std::lock_guard lock(_queue->mutex);
        if (!_queue->busy || _queue->IsInside()) return;
        // Goes in past the size limit. As actions run in order, those accepted earlier are done
        // when this one runs.
        _queue->Add([reached] { reached.SetResult(); });
    }
    engine::Wait(reached.Task(), engine::TimeSpan::Max());
}

void SingleThreadDispatcher::Dispose() {
    if (IsDisposed()) return;
    // Waits before the dispatcher is marked disposed, so that actions still in the queue can call
    // Invoke.
    WaitToFinish();
    PoolTimedDispatcher::Dispose();
}

int SingleThreadDispatcher::Count() const {
    std::lock_guard lock(_queue->mutex);
    return _queue->busy;
}

}    // namespace Vantor::Core::Util
