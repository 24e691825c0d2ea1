/*
 * Parses the proxy's JSON into a vendor id, and reports malformed text as false instead of
 * throwing.
 */
#include "web_api/device/IOSVendorProxyHelper.h"

#include "engine/base/errors.h"
#include "engine/json/json.h"

namespace Tessaro {

bool IOSVendorProxyHelper::TryParse(std::string_view json, std::optional<std::string>& deviceId) {
    // After a false result the caller holds this empty string, not an older id.
    deviceId = "";
    if (json.empty()) return false;
    try {
        deviceId = engine::ReadJson<IOSDeviceIdResponse>(json).VendorId;
        return true;
    } catch (const engine::FormatError&) { return false; }
}

}    // namespace Tessaro
