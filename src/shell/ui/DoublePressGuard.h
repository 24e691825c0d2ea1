#pragma once
#include <optional>

#include "engine/base/clock.h"

namespace Tessaro {

// For a button that stays pressable after it has sent a request: tells a press from the second half of a double one.
class DoublePressGuard {
public:
    bool Accept() {
        if (_quietSince && engine::clock.RealTime() - *_quietSince < QuietSeconds) return false;
        Restart();
        return true;
    }
    // The button has just come under the finger: a press at once was meant for what lay there.
    void Restart() { _quietSince = engine::clock.RealTime(); }

private:
    static constexpr double QuietSeconds = 0.4;
    std::optional<double> _quietSince;
};

}    // namespace Tessaro
