#pragma once
#include "core_runtime/dispatch/HeartBeats.h"
#include "core_runtime/dispatch/ThreadDispatcherBase.h"
#include "engine/async/main_thread.h"
#include "engine/scene/component.h"

namespace Vantor::Core::Util {

// Each frame it runs what other threads have posted to a MainThreadDispatcher, then ticks the heartbeat.
class MainThreadDispatcherDriver : public engine::Component {
public:
    MainThreadDispatcherDriver(std::shared_ptr<engine::MainThread> posted, std::shared_ptr<ManualHeartBeat> heartBeat)
        : _posted(std::move(posted)), _heartBeat(std::move(heartBeat)) {}
    void OnDispatch() override;

private:
    const std::shared_ptr<engine::MainThread> _posted;
    const std::shared_ptr<ManualHeartBeat> _heartBeat;
};

// Runs actions on the main thread: at once when called there, else early in the next frame. Make and dispose it there.
// Its timers count game time, its one heartbeat ticks once a frame.
class MainThreadDispatcher : public ThreadDispatcherBase {
public:
    MainThreadDispatcher();
    ~MainThreadDispatcher() override { Dispose(); }

    void Invoke(std::function<void()> action) override;
    std::unique_ptr<ITimer> StartTimer(engine::TimeSpan delay, std::function<void()> action) override;
    std::shared_ptr<IHeartBeat> GenerateHeartBeat() override;
    void Dispose() override;    // what is still posted never runs

    const engine::Ref<MainThreadDispatcherDriver>& Driver() const { return _driver; }

private:
    friend class DriverRoutine;

    const std::shared_ptr<engine::MainThread> _posted = std::make_shared<engine::MainThread>();
    const std::shared_ptr<ManualHeartBeat> _heartBeat = std::make_shared<ManualHeartBeat>();
    engine::Ref<MainThreadDispatcherDriver> _driver;
};

// Runs one coroutine at a time on the main thread. Any thread may start and stop it; it ends with this object.
class DriverRoutine {
public:
    explicit DriverRoutine(const MainThreadDispatcher& dispatcher);
    DriverRoutine(const DriverRoutine&) = delete;
    ~DriverRoutine() { Stop(); }

    void Start(std::function<engine::Routine()> make);    // ends the one before
    void Stop() { Start(nullptr); }

private:
    struct State;
    const std::shared_ptr<State> _state;
    const std::weak_ptr<engine::MainThread> _posted;
};

class MainThreadTimer : public ITimer {
public:
    MainThreadTimer(const MainThreadDispatcher& dispatcher, engine::TimeSpan delay, std::function<void()> action);
    void Cancel() override { _routine.Stop(); }
    using ITimer::RestartWithTime;
    void RestartWithTime(engine::TimeSpan delay) override;

private:
    const std::function<void()> _action;
    DriverRoutine _routine;
};

// Ticks every frame. A handler that throws ends it.
class MainThreadHeartBeat : public IHeartBeat {
public:
    explicit MainThreadHeartBeat(const MainThreadDispatcher& dispatcher);
    void Dispose() override { _routine.Stop(); }

private:
    DriverRoutine _routine;
};

}    // namespace Vantor::Core::Util
