#include "core_runtime/tasks/TaskLock.h"

#include <deque>
#include <mutex>

namespace Vantor::Core::Tasks {

struct TaskLock::Queue : std::enable_shared_from_this<Queue> {
    // Held by the work under way: its destructor starts the next, also when a task is dropped without an outcome.
    struct Turn {
        explicit Turn(std::shared_ptr<Queue> queue) : queue(std::move(queue)) {}
        ~Turn() { queue->RunNext(); }
        const std::shared_ptr<Queue> queue;
    };

    void RunNext() {
        std::unique_lock lock(mutex);
        busy = !waiting.empty();
        if (!busy) return;
        const auto start = std::move(waiting.front());
        waiting.pop_front();
        lock.unlock();
        auto turn = std::make_shared<Turn>(shared_from_this());
        start().WhenDone([turn = std::move(turn)]() mutable { turn.reset(); });
    }

    std::mutex mutex;
    std::deque<std::function<engine::Task<>()>> waiting;
    bool busy = false;
};

TaskLock::TaskLock() : _queue(std::make_shared<Queue>()) {}

TaskLock::~TaskLock() {
    std::deque<std::function<engine::Task<>()>> never;    // what it holds is freed outside the lock
    std::lock_guard lock(_queue->mutex);
    never.swap(_queue->waiting);
}

void TaskLock::Add(std::function<engine::Task<>()> start) {
    {
        std::lock_guard lock(_queue->mutex);
        _queue->waiting.push_back(std::move(start));
        if (std::exchange(_queue->busy, true)) return;
    }
    _queue->RunNext();
}

}    // namespace Vantor::Core::Tasks
