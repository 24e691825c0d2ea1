#pragma once
#include <optional>

#include "engine/base/clock.h"

namespace Tessaro {

// For a button that stays pressable after it has sent a request: tells a press from the second half of a double one.
class DoublePressGuard {
public:
    bool Accept() {
        const double now = engine::clock.RealTime();
        if (_acceptedAt && now - *_acceptedAt < QuietSeconds) return false;
        _acceptedAt = now;
        return true;
    }

private:
    static constexpr double QuietSeconds = 0.4;
    std::optional<double> _acceptedAt;
};

}    // namespace Tessaro
