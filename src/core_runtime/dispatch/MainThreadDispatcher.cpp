#include "core_runtime/dispatch/MainThreadDispatcher.h"

#include "engine/scene/node.h"

namespace Vantor::Core::Util {

void MainThreadDispatcherDriver::OnDispatch() {
    _posted->RunPosted();
    _heartBeat->Pump();
}

MainThreadDispatcher::MainThreadDispatcher() {
    const auto host = engine::Node::Make("Main Thread Dispatcher");
    host->KeepAcrossScenes();
    _driver = host->Add<MainThreadDispatcherDriver>(_posted, _heartBeat);
}

void MainThreadDispatcher::Invoke(std::function<void()> action) {
    if (!IsLive()) return;
    if (_posted->IsCurrent()) Run(action);
    else _posted->Post(std::move(action));
}

std::unique_ptr<ITimer> MainThreadDispatcher::StartTimer(engine::TimeSpan delay, std::function<void()> action) {
    return IsLive() ? std::make_unique<MainThreadTimer>(*this, delay, std::move(action)) : nullptr;
}

std::shared_ptr<IHeartBeat> MainThreadDispatcher::GenerateHeartBeat() {
    if (!IsLive()) return nullptr;
    return _heartBeat;
}

void MainThreadDispatcher::Dispose() {
    if (_disposed.exchange(true)) return;
    const auto destroyHost = [driver = _driver] {
        if (driver) driver->GetNode().DestroyNow();
    };
    // TaskUtil::Delay may be the last owner, and release the dispatcher on a pool thread.
    if (_posted->IsCurrent()) destroyHost();
    else engine::mainThread.Post(destroyHost);
    _posted->DropPosted();
}

struct DriverRoutine::State {
    const engine::Ref<MainThreadDispatcherDriver> driver;
    engine::RoutineId running = {};           // main thread only
    std::atomic<std::uint64_t> latest = 0;    // the number of the last change
};

DriverRoutine::DriverRoutine(const MainThreadDispatcher& dispatcher)
    : _state(std::make_shared<State>(dispatcher._driver)), _posted(dispatcher._posted) {}

void DriverRoutine::Start(std::function<engine::Routine()> make) {
    const auto posted = _posted.lock();
    if (!posted) return;
    const auto change = [state = _state, number = ++_state->latest, make = std::move(make)] {
        const auto driver = state->driver.Lock();
        if (!driver || number != state->latest) return;    // a newer change has been made since
        driver->StopRoutine(state->running);
        if (!make) return;
        const engine::RoutineId started = driver->StartRoutine(make());
        if (number == state->latest) state->running = started;
        else driver->StopRoutine(started);    // the new routine has itself started another one, or stopped
    };
    if (posted->IsCurrent()) change();
    else posted->Post(change);
}

static engine::Routine RunLater(double seconds, std::function<void()> action) {
    co_await engine::Seconds{seconds};
    action();
}

MainThreadTimer::MainThreadTimer(const MainThreadDispatcher& dispatcher, engine::TimeSpan delay,
                                 std::function<void()> action)
    : _action(std::move(action)), _routine(dispatcher) {
    RestartWithTime(delay);
}

void MainThreadTimer::RestartWithTime(engine::TimeSpan delay) {
    _routine.Start([seconds = delay.TotalSeconds(), action = _action] { return RunLater(seconds, action); });
}

static engine::Routine TickEveryFrame(std::shared_ptr<engine::SharedEvent<>> ticks) {
    for (;;) {
        ticks->Raise();
        co_await engine::NextFrame();
    }
}

MainThreadHeartBeat::MainThreadHeartBeat(const MainThreadDispatcher& dispatcher) : _routine(dispatcher) {
    _routine.Start([ticks = _ticks] { return TickEveryFrame(ticks); });
}

}    // namespace Vantor::Core::Util
