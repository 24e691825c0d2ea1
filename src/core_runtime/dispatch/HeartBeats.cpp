#include "core_runtime/dispatch/HeartBeats.h"

#include "core_runtime/dispatch/ThreadDispatcherBase.h"

namespace Vantor::Core::Util {

TimerHeartBeat::TimerHeartBeat(std::weak_ptr<ThreadDispatcherBase> dispatcher, engine::TimeSpan interval) {
    const auto pending = std::make_shared<std::atomic<bool>>(false);
    _timer =
        engine::PoolTimer(engine::TimeSpan::Zero(), interval, [weak = std::move(dispatcher), ticks = _ticks, pending] {
            const auto dispatcher = weak.lock();
            if (!dispatcher || dispatcher->IsDisposed() || pending->exchange(true)) return;
            // The deleter allows the next tick once the action has run or was dropped.
            const std::shared_ptr<void> tick(nullptr, [pending](void*) { *pending = false; });
            dispatcher->Invoke([tick, ticks] { ticks->Raise(); });
        });
}

void ManualHeartBeat::Pump() const {
    try {
        _ticks->Raise();
    } catch (...) { engine::ReportException(); }
}

}    // namespace Vantor::Core::Util
