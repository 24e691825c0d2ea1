#pragma once
#include "core_runtime/dispatch/ThreadDispatcherBase.h"

namespace Vantor::Core::Util {

// Runs actions one at a time in their order, on pool threads. An action invoked from inside another runs at once. When
// too many wait, a new one is dropped and reported.
class SingleThreadDispatcher : public PoolTimedDispatcher {
public:
    static constexpr int DefaultMaxQueueSize = 1000;

    explicit SingleThreadDispatcher(int maxQueueSize = DefaultMaxQueueSize);
    SingleThreadDispatcher(std::shared_ptr<ITimerFactory> timerFactory,
                           std::shared_ptr<IHeartBeatFactory> heartBeatFactory)
        : SingleThreadDispatcher(DefaultMaxQueueSize, std::move(timerFactory), std::move(heartBeatFactory)) {}
    SingleThreadDispatcher(int maxQueueSize, std::shared_ptr<ITimerFactory> timerFactory,
                           std::shared_ptr<IHeartBeatFactory> heartBeatFactory);

    void Invoke(std::function<void()> action) override;

    // Both block until all actions accepted so far have run, except when an action calls them: it can't wait for
    // itself.
    void WaitToFinish();
    void Dispose() override;

    int Count() const;    // 1 while anything is left to run, else 0

private:
    struct Queue;
    const std::shared_ptr<Queue> _queue;    // what is left in it still runs when the dispatcher is gone
};

}    // namespace Vantor::Core::Util
