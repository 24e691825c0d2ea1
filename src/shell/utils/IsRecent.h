#pragma once
#include "engine/base/clock.h"

namespace Tessaro {

// Whether less time has passed since the moment. One that is still to come isn't recent: the clock was set back.
inline bool IsRecent(engine::DateTime moment, engine::TimeSpan time) {
    const engine::TimeSpan passed = engine::clock.UtcNow() - moment.ToUtc();
    return passed >= engine::TimeSpan::Zero() && passed < time;
}

}    // namespace Tessaro
