#pragma once
#include <memory>
#include <string>

#include "shell/locator/IServiceLocator.h"
#include "web_api/device/IDeviceIdService.h"

namespace Tessaro {

class IPrefs;
class KovelaDeviceInfo;

// The first id that a device had stays in the preferences, whatever the platform says afterwards. The engine's have a
// copy, as a lost id is a lost account.
class AndroidDeviceIdService : public IDeviceIdFetcherService, public IDeviceIdProviderService {
public:
    explicit AndroidDeviceIdService(IServiceLocator& locator);

    void FetchDeviceId() override;
    std::string DeviceId() const override { return _deviceId; }
    std::string UniqueDeviceId() const override { return _deviceId; }
    std::string CrossDeviceId() const override { return {}; }

private:
    const std::shared_ptr<IPrefs> _prefs;
    const std::shared_ptr<KovelaDeviceInfo> _deviceInfo;
    std::string _deviceId;
};

}    // namespace Tessaro
