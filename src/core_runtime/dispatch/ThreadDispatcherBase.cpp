/*
 * Holds what the dispatchers share: the check for disposal, the guard that turns an exception into
 * a report, and timers and heartbeats made by factories. A timer that fires hands its action to
 * Invoke, which decides where it runs.
 */
#include "core_runtime/dispatch/ThreadDispatcherBase.h"

#include "core_runtime/dispatch/HeartBeats.h"
#include "core_runtime/dispatch/Timers.h"
#include "core_runtime/results/Preconditions.h"

namespace Vantor::Core::Util {

bool ThreadDispatcherBase::IsLive() const { return ErrorHandling::Preconditions::False(IsDisposed(), "disposed"); }

void ThreadDispatcherBase::Run(const std::function<void()>& action) {
    try {
        action();
    } catch (...) { engine::ReportException(); }
}

PoolTimedDispatcher::PoolTimedDispatcher()
    : PoolTimedDispatcher(std::make_shared<ThreadedTimerFactory>(), std::make_shared<TimerHeartBeatFactory>()) {}

std::unique_ptr<ITimer> PoolTimedDispatcher::StartTimer(engine::TimeSpan delay, std::function<void()> action) {
    if (!IsLive()) return nullptr;
    // Holds the dispatcher weakly, so a pending timer doesn't keep it alive; if it is gone by
    // then, the action is dropped.
    return _timerFactory->CreateTimerBase(delay, [weak = weak_from_this(), action = std::move(action)] {
        if (const auto dispatcher = weak.lock()) dispatcher->Invoke(action);
    });
}

std::shared_ptr<IHeartBeat> PoolTimedDispatcher::GenerateHeartBeat() {
    if (!IsLive()) return nullptr;
    return _heartBeatFactory->CreateTimerHeartBeat(weak_from_this(), engine::TimeSpan::FromSeconds(0.1));
}

void ImmediateThreadDispatcher::Invoke(std::function<void()> action) {
    if (IsLive()) Run(action);
}

}    // namespace Vantor::Core::Util
