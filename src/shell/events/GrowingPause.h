#pragma once
#include <algorithm>
#include <utility>

#include "engine/base/date_time.h"
#include "engine/base/random.h"

namespace Tessaro {

// The pauses between requests that get no answer, each twice as long as the one before, up to the longest. Chance takes
// up to half of each: clients that began together, as after an outage, don't come back together. Main thread only.
class GrowingPause {
public:
    GrowingPause(double firstSeconds, double longestSeconds)
        : _first(firstSeconds), _longest(longestSeconds), _next(firstSeconds) {}

    engine::TimeSpan Next() { return Of(std::exchange(_next, std::min(2 * _next, _longest))); }
    void StartOver() { _next = _first; }
    static engine::TimeSpan Of(double seconds) {
        return engine::TimeSpan::FromSeconds(seconds * (1 - engine::random.Next() / 2));
    }

private:
    const double _first, _longest;
    double _next;
};

}    // namespace Tessaro
