#pragma once
#include "engine/base/event.h"
#include "lobby/settings/IVibrationService.h"

namespace Tessaro {

class SettingsModel;

class MobileVibrationService : public IVibrationService {
public:
    explicit MobileVibrationService(SettingsModel& settings);
    void Vibrate() override;

private:
    bool _isEnabled = true;
    engine::Subscription _onSettingChanged;
};

}    // namespace Tessaro
