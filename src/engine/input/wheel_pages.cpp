#include "engine/input/wheel_pages.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/clock.h"

namespace engine {

int WheelPages::Turn(float notches) {
    constexpr double rest = 0.5;           // seconds; parts of a notch from before it count no more
    constexpr double sweepPause = 0.06;    // between the notches of one sweep, at most
    constexpr double sweepPage = 0.2;      // between its pages, at least
    const double now = clock.UnscaledTime(), pause = now - std::exchange(_latest, now);
    if (pause > rest || notches * _part < 0) _part = 0;
    _part += notches;
    const int way = static_cast<int>(std::clamp(_part, -1.f, 1.f));
    if (way == 0) return 0;
    _part = std::fmod(_part, 1.f);
    if (pause < sweepPause && now - _turned < sweepPage) return 0;
    _turned = now;
    return way;
}

}    // namespace engine
