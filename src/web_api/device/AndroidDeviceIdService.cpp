/*
 * Settles the device id from the first source that has one: the preferences, the engine's copy,
 * the platform, and at last a random id. The result is in both stores before listeners are told.
 */
#include "web_api/device/AndroidDeviceIdService.h"

#include "engine/base/guid.h"
#include "engine/storage/preferences.h"
#include "server_link/models/KovelaDeviceInfo.h"
#include "shell/prefs/IPrefs.h"
#include "shell/utils/Constants.h"

namespace Tessaro {

AndroidDeviceIdService::AndroidDeviceIdService(IServiceLocator& locator)
    : _prefs(locator.Require<IPrefs>()), _deviceInfo(locator.Require<KovelaDeviceInfo>()) {}

void AndroidDeviceIdService::FetchDeviceId() {
    _deviceId = _prefs->GetString(Constants::PrefKeyCachedDeviceId).value_or("");
    if (_deviceId.empty()) {
        // If only the preferences were lost, the engine's copy is taken and the platform isn't
        // asked.
        _deviceId = engine::preferences.GetText(Constants::PrefKeyCachedDeviceId);
        if (_deviceId.empty()) _deviceId = _deviceInfo->AndroidId();
        // A random id for devices without one: else they would all be the same guest.
        if (_deviceId.empty() || _deviceId == Vantor::Core::Platform::DeviceInfoConstants::UnknownValue)
            _deviceId = engine::Guid::Random().ToText();
        _prefs->SetString(Constants::PrefKeyCachedDeviceId, _deviceId);
    }
    // Outside the condition, so that an id found in the preferences also restores a lost engine
    // copy.
    engine::preferences.SetText(Constants::PrefKeyCachedDeviceId, _deviceId);
    OnFetchCompleted.Raise();
}

}    // namespace Tessaro
