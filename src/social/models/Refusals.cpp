#include "social/models/Refusals.h"

#include "engine/base/clock.h"
#include "shell/utils/Constants.h"

namespace Tessaro {

void Refusals::Add(std::int64_t uid) {
    Times& times = _lastTwo[uid];
    times = {.Last = engine::clock.RealTime(), .Before = times.Last};
}

bool Refusals::AsksInVain(std::int64_t uid) const {
    constexpr double minute = Constants::OneMinInSecond;
    const auto found = _lastTwo.find(uid);
    if (found == _lastTwo.end()) return false;
    const auto& [last, before] = found->second;
    return last < before + minute && engine::clock.RealTime() < last + minute;
}

}    // namespace Tessaro
