#pragma once
#include <string>

#include "web_api/models/SessionModel.h"
#include "web_api/requests/BackendRequest.h"

namespace Tessaro {

// Who signs in, and how.
struct WebLoginData {
    std::string DeviceId = {};
    std::string Uid = {};    // empty when it isn't known
    std::string OneSignalPlayerId = {};
    Tessaro::LoginType LoginType = Tessaro::LoginType::Guest;
    std::string DeviceToken = {};
    std::string AccessToken = {};      // sent with a Facebook login
    std::string IdentityToken = {};    // sent with an Apple login
};

struct WebLoginRequest : BackendRequest {
    explicit WebLoginRequest(const WebLoginData& login);
};

struct ForcedUpdateRequest : BackendRequest {
    ForcedUpdateRequest();
};

struct FacebookStatusRequest : BackendRequest {
    FacebookStatusRequest() : BackendRequest(HttpMethod::Post, "facebook_status.php") {}
};

// The iPhone build finds a device again by its advertising id.
struct GetDeviceIdByIdfaRequest : BackendRequest {
    explicit GetDeviceIdByIdfaRequest(const std::string& idfa);
};

struct SaveIdfaRequest : BackendRequest {
    SaveIdfaRequest(const std::string& idfa, const std::string& vendorId);
};

}    // namespace Tessaro
