/*
 * Builds each delayed or repeated call as an engine::DelayedCall that the caller owns.
 */
#include "shell/events/TweenTimingManager.h"

namespace Tessaro {

engine::DelayedCall TweenTimingManager::SetDelayed(engine::TimeSpan delay, std::function<void()> action) {
    return {delay.TotalSeconds(), std::move(action)};
}

engine::DelayedCall TweenTimingManager::SetInterval(engine::TimeSpan interval, std::function<void()> action,
                                                    bool invokeInStart) {
    // Must come before the move below empties the action; the caller has no handle yet during this
    // call.
    if (invokeInStart && action) action();
    return {interval.TotalSeconds(), std::move(action), /*repeats=*/true};
}

}    // namespace Tessaro
