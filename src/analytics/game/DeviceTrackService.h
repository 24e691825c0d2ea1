#pragma once
#include "analytics/game/IDeviceTrackService.h"
#include "shell/locator/IServiceLocator.h"

namespace Vantor::Orvik::Services::Track {
class BatchedTrackServiceBase;
}

namespace Tessaro {

class KovelaDeviceInfo;

class DeviceTrackService : public IDeviceTrackService {
public:
    explicit DeviceTrackService(IServiceLocator& locator);
    void TrackDevice(const std::string& marketingKey, const std::string& marketingId,
                     const std::string& buildNumber) override;

private:
    const std::shared_ptr<Vantor::Orvik::Services::Track::BatchedTrackServiceBase> _batchedService;
    const std::shared_ptr<KovelaDeviceInfo> _deviceInfo;
    const std::vector<std::pair<std::string, std::string>> _identifiers;    // name and value
};

}    // namespace Tessaro
