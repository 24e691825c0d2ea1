#include "sdk_services/replies/LoggableData.h"

#include <algorithm>
#include <array>

#include "core_runtime/json/Json.h"
#include "engine/base/text.h"

namespace Vantor::Orvik::Services::Common::ServiceUtils {

using Core::Net::TextMap;
using engine::Value;
using engine::ValueMap;

static constexpr const char* redacted = "[Redacted]";
static constexpr std::array<std::string_view, 4> secretKeys{"secret", "token", "sso_token", "pin"};

static Value SanitizedValue(const Value& value) {
    if (const auto object = value.Map()) return SanitizedLoggableData(*object);
    const auto list = value.List();
    if (!list) return value;
    engine::ValueList copy;
    for (const Value& element : *list) copy.push_back(SanitizedValue(element));
    return copy;
}

static ValueMap LoggableHeaders(const TextMap& headers) {
    ValueMap copy;
    for (const auto& [name, value] : SanitizedHeaders(headers)) copy.Set(name, value);
    return copy;
}

static Value LoggableBody(const TextMap& headers, const std::string& text) {
    const bool isJson = std::ranges::any_of(headers, [](const auto& header) {
        return engine::EqualsIgnoringCase(header.first, "Content-Type") &&
               header.second.starts_with("application/json");
    });
    const auto object = isJson ? Core::JsonUtil::Json::Deserialize(text).Map() : nullptr;
    return object ? Value(SanitizedLoggableData(*object)) : Value();
}

TextMap SanitizedHeaders(TextMap headers) {
    for (auto& [name, value] : headers)
        if (engine::EqualsIgnoringCase(name, "Authorization")) value = redacted;
    return headers;
}

ValueMap SanitizedLoggableData(const ValueMap& dictionary) {
    ValueMap copy;
    for (const auto& [key, value] : dictionary)
        copy.Set(key, std::ranges::find(secretKeys, key) != secretKeys.end() ? Value(redacted) : SanitizedValue(value));
    return copy;
}

ValueMap SanitizedLoggableData(const Core::Net::WebRequestBase& request) {
    return {{"Url", request.Url()},
            {"Method", engine::EnumName(request.Method())},
            {"Headers", LoggableHeaders(request.Headers())},
            {"Body", LoggableBody(request.Headers(), request.Text())}};
}

ValueMap SanitizedLoggableData(const Core::Net::IWebResponse& response) {
    return {{"Status", response.Status()},
            {"Headers", LoggableHeaders(response.Headers())},
            {"Body", LoggableBody(response.Headers(), response.Text())}};
}

}    // namespace Vantor::Orvik::Services::Common::ServiceUtils
