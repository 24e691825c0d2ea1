#pragma once
#include <cstdint>
#include <string>

#include "web_api/requests/BackendRequest.h"

namespace Tessaro {

struct AdmobDataRequest : BackendRequest {
    explicit AdmobDataRequest(const std::string& uid);
};

struct AdmobVerificationRequest : BackendRequest {
    AdmobVerificationRequest(const std::string& uid, const std::string& token, std::int64_t timestamp,
                             bool isDailyBonus);
};

struct InterstitialInfoRequest : BackendRequest {
    InterstitialInfoRequest() : BackendRequest(HttpMethod::Get, "ad/interstitial") {}
};

struct TapJoyStatusRequest : BackendRequest {
    TapJoyStatusRequest();
};

}    // namespace Tessaro
