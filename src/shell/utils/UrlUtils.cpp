/*
 * Hands addresses to the device; the differently named openers go through OpenUrl, so a change
 * there reaches them too.
 */
#include "shell/utils/UrlUtils.h"

#include "engine/device/open_address.h"
#include "shell/logging/Logger.h"

namespace Tessaro::UrlUtils {

void OpenUrl(const std::string& url) { engine::OpenAddress(url); }
void OpenDataRequestUrl(const std::string& url) { OpenUrl(url); }
void RedirectUrl(const std::string& url) { OpenUrl(url); }
void OpenCampaignOverlay(const std::string& url) { OpenUrl(url); }
void ReloadPage() {}
void OpenIosSettings() { Logger::Info("iOS Settings opening..."); }

}    // namespace Tessaro::UrlUtils
