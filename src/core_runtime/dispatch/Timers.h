#pragma once
#include "core_runtime/dispatch/ITimer.h"
#include "engine/async/pool.h"

namespace Vantor::Core::Util {

// Once disposed it refuses everything.
class TimerBase : public ITimer {
public:
    explicit TimerBase(std::function<void()> action) : _action(std::move(action)) {}

    void Cancel() override;
    using ITimer::RestartWithTime;
    void RestartWithTime(engine::TimeSpan delay) override;
    void Dispose();
    const std::function<void()>& TimerAction() const { return _action; }

protected:
    virtual void StartTimer(engine::TimeSpan delay) = 0;
    virtual void StopTimer() = 0;
    bool IsLive() const;    // false once disposed, which it reports

private:
    const std::function<void()> _action;
    bool _disposed = false;
};

// Runs its action on a pool thread. An action under way runs on when the timer is cancelled.
class ThreadedTimer final : public TimerBase {
public:
    ThreadedTimer(engine::TimeSpan delay, std::function<void()> action) : TimerBase(std::move(action)) {
        StartTimer(delay);
    }

private:
    void StartTimer(engine::TimeSpan delay) override { _timer = engine::PoolTimer(delay, TimerAction()); }
    void StopTimer() override { _timer.Stop(); }

    engine::PoolTimer _timer;
};

// A timer for tests, whose time passes only by FakeUpdateDelay. Past the delay, each call runs the action again.
class MockTimer final : public TimerBase {
public:
    // The delay of a stopped one.
    static constexpr engine::TimeSpan TimerDisposed{-engine::TimeSpan::TicksPerMillisecond};

    MockTimer(engine::TimeSpan delay, std::function<void()> action);
    void FakeUpdateDelay(engine::TimeSpan elapsed);

private:
    void StartTimer(engine::TimeSpan delay) override;
    void StopTimer() override { _delay = TimerDisposed; }

    engine::TimeSpan _delay = TimerDisposed, _elapsedTime;
};

class ThreadedTimerFactory : public ITimerFactory {
public:
    std::unique_ptr<ITimer> CreateTimerBase(engine::TimeSpan delay, std::function<void()> action) override {
        return std::make_unique<ThreadedTimer>(delay, std::move(action));
    }
};

}    // namespace Vantor::Core::Util
