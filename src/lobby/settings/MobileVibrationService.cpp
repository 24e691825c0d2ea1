#include "lobby/settings/MobileVibrationService.h"

#include "engine/device/device.h"
#include "lobby/models/SettingsModel.h"

namespace Tessaro {

MobileVibrationService::MobileVibrationService(SettingsModel& settings)
    : _onSettingChanged(
          settings.IsVibrationActive.Subscribe([this](bool isActive) { _isEnabled = isActive; }, /*forceSync=*/true)) {}

void MobileVibrationService::Vibrate() {
    if (_isEnabled) engine::device.Vibrate();
}

}    // namespace Tessaro
