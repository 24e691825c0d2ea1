#include "web_api/requests/SumoTrackRequest.h"

#include "engine/assets/deployment.h"

namespace Tessaro {

SumoTrackRequest::SumoTrackRequest(const SumoTrackData& data) {
    const auto add = [this](const char* key, const SumoTrackData::OptionalText& value) {
        if (value) AddParameter(key, *value);
    };
    add("counter", data.Counter);
    add("step", data.Step);
    add("ts", data.Timestamp);
    add("os", data.OS);
    add("device_name", data.DeviceName);
    add("conn", data.ConnectionType);
    add("device_id", data.DeviceId);
    add("session", data.Session);
    add("cumulative_ts", data.Cumulative);
    add("login_method", data.LoginMethod);
    add("result", data.Result);
    add("error_code", data.ErrorCode);
    add("build_number", data.BuildNumber);
    add("sdk_name", data.VendorName);
    add("user_type", data.UserType);
}

std::string SumoTrackRequest::EndPoint() const {
    return "receiver/v1/http/" + engine::DeploymentValue("LogCollectorToken");
}

WebUrlBuilder SumoTrackRequest::GetUrlBuilder(const std::string&) const {
    return {engine::DeploymentValue("LogCollectorUrl"), EndPoint()};
}

}    // namespace Tessaro
