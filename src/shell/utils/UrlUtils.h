#pragma once
#include <string>

// Opens addresses outside the application: those of the web, of mail and of the store. Main thread only.
namespace Tessaro::UrlUtils {

void OpenUrl(const std::string& url);
void OpenDataRequestUrl(const std::string& url);
void RedirectUrl(const std::string& url);
void OpenCampaignOverlay(const std::string& url);
void ReloadPage();         // for a build that runs in a browser; does nothing here
void OpenIosSettings();    // for an iPhone's build; only logs here

}    // namespace Tessaro::UrlUtils
