/*
 * Gives timers their common rules for cancelling, restarting and disposing, and lets the mock
 * timer be driven by hand. A cancelled timer can be restarted, a disposed one can't.
 */
#include "core_runtime/dispatch/Timers.h"

#include "core_runtime/results/Preconditions.h"

namespace Vantor::Core::Util {

using namespace ErrorHandling;

bool TimerBase::IsLive() const { return Preconditions::False(_disposed, "disposed"); }

void TimerBase::Cancel() {
    if (IsLive()) StopTimer();
}

void TimerBase::RestartWithTime(engine::TimeSpan delay) {
    if (!IsLive()) return;
    StopTimer();
    StartTimer(delay);
}

void TimerBase::Dispose() {
    if (std::exchange(_disposed, true)) return;
    // Called directly, since Cancel would refuse now that the flag is set.
    StopTimer();
}

MockTimer::MockTimer(engine::TimeSpan delay, std::function<void()> action) : TimerBase(std::move(action)) {
    if (Preconditions::NotNull(TimerAction(), "action")) StartTimer(delay);
}

void MockTimer::StartTimer(engine::TimeSpan delay) {
    _delay = delay;
    _elapsedTime = engine::TimeSpan::Zero();
}

void MockTimer::FakeUpdateDelay(engine::TimeSpan elapsed) {
    if (!IsLive() || !Preconditions::False(_delay == TimerDisposed, "timerStopped")) return;
    _elapsedTime = _elapsedTime + elapsed;
    // The delay must be exceeded: with 5 s, an elapsed time of exactly 5 s doesn't run the action.
    if (_elapsedTime > _delay) TimerAction()();
}

}    // namespace Vantor::Core::Util
