/*
 * Scales the engine's real time by a factor and runs delayed calls under the shared lock.
 */
#include "standin/wire/clockwork.h"

#include <algorithm>

#include "engine/base/clock.h"

namespace standin {

Clockwork Clockwork::Faster(double factor) const {
    Clockwork faster = *this;
    faster._factor *= factor;
    return faster;
}

double Clockwork::Now() const { return engine::clock.RealTime() * _factor; }

Clockwork::Alarm Clockwork::After(double seconds, std::function<void()> action) const {
    Alarm alarm;
    alarm._live = std::make_shared<bool>(true);
    // A wait in scaled seconds is divided back to real ones: 5 seconds at factor 10 are half a
    // second. A negative wait counts as zero.
    const auto ticks = static_cast<std::int64_t>(std::max(0., seconds / _factor) * engine::TimeSpan::TicksPerSecond);
    alarm._timer =
        engine::PoolTimer(engine::TimeSpan(ticks), [mutex = _mutex, live = alarm._live, action = std::move(action)] {
            const std::lock_guard lock(*mutex);
            if (*live) action();
        });
    return alarm;
}

}    // namespace standin
