#pragma once
#include <string>

// Opens addresses outside the application: those of the web, of mail and of the store. Main thread only.
namespace Tessaro::UrlUtils {

void OpenUrl(const std::string& url);
void OpenDataRequestUrl(const std::string& url);
void RedirectUrl(const std::string& url);
void OpenCampaignOverlay(const std::string& url);
void ReloadPage();         // only means something in a browser
void OpenIosSettings();    // and this on another phone

}    // namespace Tessaro::UrlUtils
