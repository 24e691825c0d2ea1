#pragma once
#include "core_runtime/dispatch/IHeartBeat.h"
#include "engine/async/pool.h"

namespace Vantor::Core::Util {

// Ticks at once and then at every interval, unless the last tick still waits or runs.
class TimerHeartBeat : public IHeartBeat {
public:
    TimerHeartBeat(std::weak_ptr<ThreadDispatcherBase> dispatcher, engine::TimeSpan interval);
    void Dispose() override { _timer.Stop(); }

private:
    engine::PoolTimer _timer;
};

// Ticks when Pump is called.
class ManualHeartBeat : public IHeartBeat {
public:
    void Pump() const;    // if a handler throws, those after it miss this tick
};

class TimerHeartBeatFactory : public IHeartBeatFactory {
public:
    std::shared_ptr<IHeartBeat> CreateTimerHeartBeat(std::weak_ptr<ThreadDispatcherBase> dispatcher,
                                                     engine::TimeSpan interval) override {
        return std::make_shared<TimerHeartBeat>(std::move(dispatcher), interval);
    }
};

}    // namespace Vantor::Core::Util
