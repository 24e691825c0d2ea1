/*
 * Fetches and provides the device id in one object, so what FetchDeviceId reads is what DeviceId
 * gives from then on.
 */
#pragma once
#include <memory>
#include <string>

#include "shell/locator/IServiceLocator.h"
#include "web_api/device/IDeviceIdService.h"

namespace Tessaro {

class KovelaDeviceInfo;

// For runs on a developer's machine: it stores nothing.
class EditorDeviceIdService : public IDeviceIdFetcherService, public IDeviceIdProviderService {
public:
    explicit EditorDeviceIdService(IServiceLocator& locator);

    void FetchDeviceId() override;
    std::string DeviceId() const override { return _deviceId; }
    // Empty, whereas the Android service gives the device id here too: callers have to cope with
    // both.
    std::string UniqueDeviceId() const override { return {}; }
    std::string CrossDeviceId() const override { return {}; }

private:
    const std::shared_ptr<KovelaDeviceInfo> _deviceInfo;
    std::string _deviceId;
};

}    // namespace Tessaro
