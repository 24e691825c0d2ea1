#pragma once
#include <functional>

#include "engine/base/clock.h"

namespace engine {

// The frames of the open window, one a call, for who runs the loop himself.
class WindowFrames {
public:
    void ShowNext(const std::function<void()>& beforeFrame = {});

private:
    double _last = clock.RealTime();    // when the last frame began
    double _due = _last;                // when it was to be shown
    bool _syncs = true;
};

}    // namespace engine
