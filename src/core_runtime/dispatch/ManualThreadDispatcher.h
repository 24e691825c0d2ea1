#pragma once
#include <deque>
#include <mutex>
#include <thread>

#include "core_runtime/dispatch/ThreadDispatcherBase.h"

namespace Vantor::Core::Util {

// Runs its actions in ProcessQueue; those invoked on the owner's thread, if there is one, at once.
class ManualThreadDispatcher : public PoolTimedDispatcher {
public:
    explicit ManualThreadDispatcher(bool ownedByThisThread) {
        if (ownedByThisThread) _owner = std::this_thread::get_id();
    }
    ManualThreadDispatcher(bool ownedByThisThread, std::shared_ptr<ITimerFactory> timerFactory,
                           std::shared_ptr<IHeartBeatFactory> heartBeatFactory)
        : PoolTimedDispatcher(std::move(timerFactory), std::move(heartBeatFactory)) {
        if (ownedByThisThread) _owner = std::this_thread::get_id();
    }

    void Invoke(std::function<void()> action) override;
    void ProcessQueue();    // also runs what the actions add
    bool HasQueuedActions() const;

private:
    std::thread::id _owner;
    mutable std::mutex _mutex;
    std::deque<std::function<void()>> _actions;
};

}    // namespace Vantor::Core::Util
