/*
 * Builds the backend requests for signing in, checking for a forced update, and finding or saving
 * a device by its idfa. Each constructor fills in its parameters completely, so a request is ready
 * once it is made.
 */
#include "web_api/requests/AccountRequests.h"

#include "server_link/models/BuildInfo.h"
#include "shell/utils/Util.h"

namespace Tessaro {

WebLoginRequest::WebLoginRequest(const WebLoginData& login) : BackendRequest(HttpMethod::Post, "mobile_login.php") {
    AddParameter("device_id", login.DeviceId);
    // The salt follows the device id here, but precedes the idfa in the device requests below. The
    // order is part of the hash.
    AddParameter("hash", Util::Md5(login.DeviceId + Salt("LoginSalt")));
    AddParameter("device_type", BuildInfo::DeviceTypeStr());
    AddParameter("version", std::to_string(BuildInfo::BuildNumber()));
    // "0" stands for an unknown user.
    AddParameter("uid", login.Uid.empty() ? "0" : login.Uid);
    AddParameter("onesignal_player_id", login.OneSignalPlayerId);
    AddParameter("login_type", LoginTypeExtensions::Value(login.LoginType));
    AddParameter("device_token", login.DeviceToken);
    // A test user is sent as "facebook" but gets no access token, because this compares the real
    // login type.
    if (login.LoginType == LoginType::Facebook && !login.AccessToken.empty())
        AddParameter("access_token", login.AccessToken);
    // Unlike the access token, this is sent even when it is empty.
    if (login.LoginType == LoginType::Apple) AddParameter("identity_token", login.IdentityToken);
}

ForcedUpdateRequest::ForcedUpdateRequest() : BackendRequest(HttpMethod::Get, "forcedupdate") {
    AddClientOs();
    AddVersionText();
}

GetDeviceIdByIdfaRequest::GetDeviceIdByIdfaRequest(const std::string& idfa)
    : BackendRequest(HttpMethod::Post, "device_information.php") {
    AddParameter("action", "get_by_idfa");
    AddParameter("idfa", idfa);
    AddParameter("hash", Util::Md5(Salt("DeviceInformationSalt") + idfa));
}

// The vendor id travels as device_id; the hash covers only the salt and the idfa, as in the lookup
// above.
SaveIdfaRequest::SaveIdfaRequest(const std::string& idfa, const std::string& vendorId)
    : BackendRequest(HttpMethod::Post, "device_information.php") {
    AddParameter("action", "save_idfa");
    AddParameter("idfa", idfa);
    AddParameter("device_id", vendorId);
    AddParameter("hash", Util::Md5(Salt("DeviceInformationSalt") + idfa));
}

}    // namespace Tessaro
