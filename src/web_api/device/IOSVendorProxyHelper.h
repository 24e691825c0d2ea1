#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "web_api/responses/DeviceResponses.h"

namespace Tessaro {

using IOSDeviceIdResponse = CloudDeviceIdResult;

// Reads what the iPhone's proxy says of the vendor id.
struct IOSVendorProxyHelper {
    static bool TryParse(std::string_view json, std::optional<std::string>& deviceId);
    static bool IsValid(std::string_view deviceId) { return !deviceId.empty() && deviceId != "-1" && deviceId != "-2"; }
};

}    // namespace Tessaro
