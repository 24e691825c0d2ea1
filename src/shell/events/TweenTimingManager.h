/*
 * Implements the timing interface with the engine's delayed calls and keeps no list of them, so
 * pending calls belong to the returned handles.
 */
#pragma once
#include "shell/events/ITimingManager.h"

namespace Tessaro {

class TweenTimingManager : public ITimingManager {
public:
    engine::DelayedCall SetDelayed(engine::TimeSpan delay, std::function<void()> action) override;
    engine::DelayedCall SetInterval(engine::TimeSpan interval, std::function<void()> action,
                                    bool invokeInStart) override;
};

}    // namespace Tessaro
