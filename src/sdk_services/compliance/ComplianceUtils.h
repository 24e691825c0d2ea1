#pragma once
#include <string>

#include "sdk_services/common/Identifiers.h"

namespace Vantor::Orvik::Services::Compliance::ComplianceUtils {

std::string PortalUrl();

// The privacy portal's URL, signed in as that player; an empty path is its first page. It holds the PIN: never log it.
std::string PortalUrlAutoLogin(const std::string& appId, const std::string& playerId, const std::string& pin,
                               const std::string& path = {});
inline std::string PortalUrlAutoLogin(std::int32_t appId, Common::Pid playerId, const std::string& pin,
                                      const std::string& path = {}) {
    return PortalUrlAutoLogin(std::to_string(appId), playerId.ToString(), pin, path);
}

}    // namespace Vantor::Orvik::Services::Compliance::ComplianceUtils
