/*
 * Builds the privacy portal's address from the deployment's setting, plain or with a player's PIN
 * in the query.
 */
#include "sdk_services/compliance/ComplianceUtils.h"

#include "engine/assets/deployment.h"
#include "engine/base/format.h"
#include "engine/base/web_text.h"

namespace Vantor::Orvik::Services::Compliance::ComplianceUtils {

std::string PortalUrl() { return engine::DeploymentValue("PrivacyPortalUrl"); }

std::string PortalUrlAutoLogin(const std::string& appId, const std::string& playerId, const std::string& pin,
                               const std::string& path) {
    // "settings" becomes "/settings", while "/settings" and an empty path stay as they are. Only
    // the PIN is encoded below, so the path must already be fit for a URL.
    const std::string page = path.empty() || path.starts_with('/') ? path : "/" + path;
    return engine::Format("{0}/#/app/{1}/player/{2}{4}?playerPin={3}", PortalUrl(), appId, playerId,
                          engine::FormEncode(pin), page);
}

}    // namespace Vantor::Orvik::Services::Compliance::ComplianceUtils
