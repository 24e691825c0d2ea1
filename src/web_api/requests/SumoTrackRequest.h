#pragma once
#include <optional>
#include <string>

#include "web_api/http/WebRequest.h"
#include "web_api/http/WebUrlBuilder.h"

namespace Tessaro {

// A step of the login funnel, for the outside log collector. Only what is set is sent, always in this order.
struct SumoTrackData {
    using OptionalText = std::optional<std::string>;
    OptionalText Counter = {}, Step = {}, Timestamp = {}, OS = {}, DeviceName = {}, ConnectionType = {}, DeviceId = {},
                 Session = {}, Cumulative = {}, LoginMethod = {}, Result = {}, ErrorCode = {}, BuildNumber = {},
                 VendorName = {}, UserType = {};
};

class SumoTrackRequest : public WebRequest {
public:
    explicit SumoTrackRequest(const SumoTrackData& data);

    HttpMethod Method() const override { return HttpMethod::Post; }
    Tessaro::ParameterEncoding ParameterEncoding() const override { return Tessaro::ParameterEncoding::JsonEncode; }
    std::string EndPoint() const override;
    bool ShouldLogRequest() const override { return false; }
    bool ShouldLogResponse() const override { return false; }
    WebUrlBuilder GetUrlBuilder(const std::string& baseUrl) const override;
    bool ShouldSendWebToken() const override { return false; }
};

}    // namespace Tessaro
