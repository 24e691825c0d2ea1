#include "sdk_services/log/PerformanceMetrics.h"

#include <algorithm>

#include "engine/base/text.h"

namespace Vantor::Orvik::Services::Log {

// "BuildId" becomes "buildId", and "OSVersion" becomes "osVersion".
static std::string MetricKeyOf(const std::string& name) {
    const std::size_t capitals = name.find_first_of("abcdefghijklmnopqrstuvwxyz");
    const std::size_t firstWord = std::max<std::size_t>(capitals - 1, 1);
    return engine::ToLower(name.substr(0, firstWord)) + name.substr(firstWord);
}

static engine::ValueMap WithConfirmationMethod(engine::ValueMap json, const MetricText& method) {
    if (method && !method->empty()) json.Set("confirmationMethod", method);
    return json;
}

engine::ValueMap WithMetricMembers(engine::ValueMap json, std::string_view names,
                                   std::initializer_list<MetricText> values) {
    const MetricText* value = values.begin();
    for (const std::string& name : engine::Split(names, ", ")) json.Set(MetricKeyOf(name), *value++);
    return json;
}

engine::ValueMap PerformanceMetricLoginFunnel::ToJson() const {
    return WithConfirmationMethod(PerformanceMetricWithLoginFunnel::ToJson(), ConfirmationMethod);
}

engine::ValueMap PerformanceMetricLoginFunnelFailure::ToJson() const {
    engine::ValueMap json = PerformanceMetricWithLoginFunnel::ToJson();
    json.Set("errorMessage", ErrorMessage);
    return WithConfirmationMethod(std::move(json), ConfirmationMethod);
}

}    // namespace Vantor::Orvik::Services::Log
