#pragma once
#include <string>

namespace Tessaro {

// Ties a marketing service's id of this installation to the device's ids.
struct IDeviceTrackService {
    virtual ~IDeviceTrackService() = default;
    virtual void TrackDevice(const std::string& marketingKey, const std::string& marketingId,
                             const std::string& buildNumber) = 0;
};

}    // namespace Tessaro
