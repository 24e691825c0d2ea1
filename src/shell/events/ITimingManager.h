#pragma once
#include <functional>

#include "engine/base/date_time.h"
#include "engine/motion/tween.h"

namespace Tessaro {

// Delayed and repeated calls, in real time. The handle ends them: keep it as a member.
struct ITimingManager {
    virtual ~ITimingManager() = default;
    [[nodiscard]] virtual engine::DelayedCall SetDelayed(engine::TimeSpan delay, std::function<void()> action) = 0;
    [[nodiscard]] virtual engine::DelayedCall SetInterval(engine::TimeSpan interval, std::function<void()> action,
                                                          bool invokeInStart) = 0;
};

}    // namespace Tessaro
