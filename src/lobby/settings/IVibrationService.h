#pragma once

namespace Tessaro {

struct IVibrationService {
    virtual ~IVibrationService() = default;
    virtual void Vibrate() = 0;    // once, if the player wants that
};

}    // namespace Tessaro
