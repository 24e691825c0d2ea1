#pragma once
#include <functional>
#include <memory>

#include "engine/base/date_time.h"

namespace Vantor::Core::Util {

// Runs one action once after a delay. Destroying the timer cancels it.
class ITimer {
public:
    virtual ~ITimer() = default;
    virtual void Cancel() = 0;
    virtual void RestartWithTime(engine::TimeSpan delay) = 0;
    void RestartWithTime(float seconds) { RestartWithTime(engine::TimeSpan::FromSeconds(seconds)); }
};

class ITimerFactory {
public:
    virtual ~ITimerFactory() = default;
    virtual std::unique_ptr<ITimer> CreateTimerBase(engine::TimeSpan delay, std::function<void()> action) = 0;
};

}    // namespace Vantor::Core::Util
