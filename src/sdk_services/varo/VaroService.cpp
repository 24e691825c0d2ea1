#include "sdk_services/varo/VaroService.h"

#include "core_runtime/platform/DeviceInfo.h"
#include "sdk_services/common/ServicesPreconditions.h"
#include "sdk_services/replies/ServiceUtils.h"
#include "sdk_services/varo/VaroReplies.h"

namespace Vantor::Orvik::Services::Varo {

using engine::Task;
using engine::ValueMap;

static engine::Value AttributesAsJson(const VaroAttributes& attributes) {
    if (!attributes) return {};
    ValueMap object;
    for (const auto& [name, value] : *attributes) object.Set(name, value);
    return object;
}

VaroService::VaroService(std::shared_ptr<Common::ServiceClientBase> serviceClient,
                         std::shared_ptr<const Common::ServicesSettings> settings,
                         std::shared_ptr<Core::Platform::DeviceInfoBase> deviceInfo)
    : _settings(std::move(settings))
    , _deviceInfo(deviceInfo ? std::move(deviceInfo) : Core::Platform::DeviceInfo::Instance()) {
    Core::ErrorHandling::MultiPreconditions checks;
    checks.NotNull(serviceClient, "serviceClient");
    checks.NotNull(_settings, "settings");
    if (checks.IsSuccessful()) _serviceClient = std::move(serviceClient);    // without it every call is refused
}

std::optional<std::string> VaroService::VaroEnvironmentToString(VaroEnvironment environment) {
    switch (environment) {
        case VaroEnvironment::Production: return "production";
        case VaroEnvironment::Staging: return "staging";
        case VaroEnvironment::Development: return "development";
    }
    return {};
}

std::shared_ptr<Core::Util::ErrorInfo<VaroServiceError>> VaroService::CheckAuthorization(
    const std::optional<Common::Kesh>& user) const {
    const auto check = Common::ServicesPreconditions::HasUserOrInternalAuth(_serviceClient, user);
    if (check) return nullptr;
    return std::make_shared<Core::Util::ErrorInfo<VaroServiceError>>(VaroServiceError::InternalError,
                                                                     check.ErrorMessage);
}

ValueMap VaroService::BeginBody(const std::string& appId, const std::optional<Common::Kesh>& user) const {
    const Common::Kesh kesh = user ? *user : _serviceClient->Session()->Kesh();
    return {{"appId", appId}, {"clientId", GetClientId()}, {"debug", false}, {"kesh", kesh.ToString()}};
}

template <class R>
Task<R> VaroService::Post(const char* path, ValueMap body, R (*read)(const Common::JsonResult&)) const {
    const auto request = _serviceClient->RequestJson(path, Common::WebMethod::Post, std::move(body));
    return Core::Tasks::QueloExtensions::CallbackOrForwardErrors(
        Common::ServiceUtils::CallbackDisposeRequestOnSuccess(request),
        [read](const Task<Common::JsonResult>& done) { return read(done.Result()); });
}

Task<AssignmentsResult> VaroService::Assignments(const std::vector<std::string>& experiments,
                                                 const AssignmentOptions& options) {
    if (const auto error = CheckAuthorization(options.User))
        return Task<AssignmentsResult>::From(AssignmentsResult(error));
    engine::ValueList asked;
    for (const std::string& experiment : experiments)
        if (Core::ErrorHandling::Preconditions::False(experiment.empty(), "!string.IsNullOrEmpty(experiment)"))
            asked.push_back(ValueMap{{"experiment", experiment}});

    ValueMap body = BeginBody(options.AppId.value_or(_settings->VantorAppId), options.User);
    body.Set("assignments", std::move(asked));
    body.Set("environment", VaroEnvironmentToString(options.Environment));
    body.Set("includeGamewideExperiments", options.IncludeGamewideExperiments);
    body.Set("attributes", AttributesAsJson(options.Attributes));
    if (options.Snid) body.Set("snId", static_cast<std::int32_t>(*options.Snid));
    if (!options.UserId.empty()) body.Set("userId", options.UserId);
    if (!options.ClientIp.empty()) body.Set("client-ip", options.ClientIp);
    return Post("optimize/v3/assignments", std::move(body), VaroReplies::ReadAssignments);
}

Task<LogEventsResult> VaroService::LogEvents(const std::vector<VaroEvent>& events, const LogEventsOptions& options) {
    if (const auto error = CheckAuthorization(options.User)) return Task<LogEventsResult>::From(LogEventsResult(error));
    engine::ValueList logged;
    for (const VaroEvent& event : events)
        logged.push_back(ValueMap{{"experiment", event.Experiment},
                                  {"type", event.Type == VaroEventType::View ? "view" : "result"},
                                  {"eventPayload", event.Payload},
                                  {"attributes", AttributesAsJson(event.Attributes)}});

    ValueMap body = BeginBody(_settings->VantorAppId, options.User);
    body.Set("environment", VaroEnvironmentToString(options.Environment));
    body.Set("events", std::move(logged));
    if (!options.ClientIp.empty()) body.Set("client-ip", options.ClientIp);
    return Post("optimize/v3/events", std::move(body), VaroReplies::ReadLoggedEvents);
}

}    // namespace Vantor::Orvik::Services::Varo
