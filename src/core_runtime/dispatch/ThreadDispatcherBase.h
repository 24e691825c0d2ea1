#pragma once
#include <atomic>
#include <functional>
#include <memory>

#include "core_runtime/dispatch/IHeartBeat.h"
#include "core_runtime/dispatch/ITimer.h"

namespace Vantor::Core::Util {

// Runs actions on a certain thread. Made with std::make_shared. Any thread may call it; once disposed it refuses
// everything. An action that throws is reported to the console, and the next one runs.
class ThreadDispatcherBase : public std::enable_shared_from_this<ThreadDispatcherBase> {
public:
    virtual ~ThreadDispatcherBase() = default;

    virtual void Invoke(std::function<void()> action) = 0;
    [[nodiscard]] virtual std::unique_ptr<ITimer> StartTimer(engine::TimeSpan delay, std::function<void()> action) = 0;
    virtual std::shared_ptr<IHeartBeat> GenerateHeartBeat() = 0;
    virtual void Dispose() { _disposed = true; }
    bool IsDisposed() const { return _disposed; }

protected:
    bool IsLive() const;    // false once disposed, which it reports
    static void Run(const std::function<void()>& action);

    std::atomic<bool> _disposed = false;
};

// Base of the dispatchers that the frame doesn't drive. Their timers and heartbeats run on the pool and hand the
// actions to the dispatcher.
class PoolTimedDispatcher : public ThreadDispatcherBase {
public:
    PoolTimedDispatcher();
    PoolTimedDispatcher(std::shared_ptr<ITimerFactory> timerFactory,
                        std::shared_ptr<IHeartBeatFactory> heartBeatFactory)
        : _timerFactory(std::move(timerFactory)), _heartBeatFactory(std::move(heartBeatFactory)) {}

    std::unique_ptr<ITimer> StartTimer(engine::TimeSpan delay, std::function<void()> action) override;
    std::shared_ptr<IHeartBeat> GenerateHeartBeat() override;    // another one each time, ten ticks a second

private:
    const std::shared_ptr<ITimerFactory> _timerFactory;
    const std::shared_ptr<IHeartBeatFactory> _heartBeatFactory;
};

// Runs actions inside the call.
class ImmediateThreadDispatcher : public PoolTimedDispatcher {
public:
    using PoolTimedDispatcher::PoolTimedDispatcher;
    void Invoke(std::function<void()> action) override;
};

}    // namespace Vantor::Core::Util
