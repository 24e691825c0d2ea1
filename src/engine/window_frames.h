#pragma once
#include <functional>

#include "engine/base/clock.h"

namespace engine {

// Shows the open window's frames, one a call, for callers that run the loop.
class WindowFrames {
public:
    void ShowNext(const std::function<void()>& beforeFrame = {});

private:
    double _last = clock.RealTime();    // when the last frame began
    double _due = _last;                // when it was to be shown
    bool _syncs = true;
};

}    // namespace engine
