#include "web_api/requests/AdRequests.h"

#include "server_link/models/BuildInfo.h"

namespace Tessaro {

AdmobDataRequest::AdmobDataRequest(const std::string& uid) : BackendRequest(HttpMethod::Get, "admob_ads.php") {
    AddParameter("uid", uid);
    AddParameter("device_type", "phone");
}

AdmobVerificationRequest::AdmobVerificationRequest(const std::string& uid, const std::string& token,
                                                   std::int64_t timestamp, bool isDailyBonus)
    : BackendRequest(HttpMethod::Post, "admob_ads.php") {
    AddParameter("uid", uid);
    AddParameter("token", token);
    AddParameter("timestamp", timestamp);
    AddParameter("daily_bonus", isDailyBonus ? 1 : 0);
}

TapJoyStatusRequest::TapJoyStatusRequest() : BackendRequest(HttpMethod::Get, "tapjoy/status") {
    AddVersionText();
    AddParameter("device_type", BuildInfo::DeviceTypeStr());
}

}    // namespace Tessaro
