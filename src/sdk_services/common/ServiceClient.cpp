#include "sdk_services/common/ServiceClient.h"

#include "core_runtime/json/Json.h"
#include "core_runtime/platform/DeviceInfo.h"
#include "core_runtime/tasks/QueloExtensions.h"
#include "engine/base/text.h"
#include "sdk_services/replies/LoggableData.h"
#include "sdk_services/replies/ServiceUtils.h"

namespace Vantor::Orvik::Services::Common {

using Core::Net::WebRequestBase;
using Core::Net::WebResult;
using engine::Task;

static constexpr int forbiddenStatus = 403;

static Task<TextResult> RefusedForDisposal() {
    return Task<TextResult>::From(
        TextResult(TransportError::PreconditionFailed, {}, "Service Client is disposed or uri is null"));
}

static TextResult ResultOfExchange(const WebResult& web, const std::shared_ptr<WebRequestBase>& request,
                                   bool allowsEmptyReply) {
    const ServiceExchange exchange{request, web.Response, web.IsRetryable};
    if (!web.IsSuccessful())
        return TextResult(TransportError::InternalError, exchange, "Web request error.", web.ErrorInfo());
    std::string text = web.Response ? web.Response->Text() : "";
    if (text.empty() && !allowsEmptyReply)
        return TextResult(TransportError::InternalError, exchange,
                          "Response text is null, which is not allowed by ServicesSettings.");
    return TextResult(std::move(text), exchange);
}

// True when the body was replaced.
static bool CompressIfShorter(engine::Bytes& body, std::optional<std::uint32_t> minimumLength) {
    if (!minimumLength || body.size() < *minimumLength) return false;
    engine::Bytes packed = engine::Gzip(body);
    if (packed.size() >= body.size()) return false;
    body = std::move(packed);
    return true;
}

ServiceClient::ServiceClient(std::shared_ptr<Core::Net::WebClientBase> webClient,
                             std::shared_ptr<const ServicesSettings> settings,
                             std::shared_ptr<Core::Platform::DeviceInfoBase> deviceInfo)
    : _deviceInfo(deviceInfo ? std::move(deviceInfo) : Core::Platform::DeviceInfo::Instance())
    , _webClient(std::move(webClient))
    , _settings(std::move(settings))
    , _onReady(Ready.Subscribe([this] { HandleServiceSessionReady(); })) {
    namespace Preconditions = Core::ErrorHandling::Preconditions;
    const bool hasWebClient = Preconditions::NotNull(_webClient), hasSettings = Preconditions::NotNull(_settings);
    if (!hasWebClient || !hasSettings) ServiceClientCommon::Dispose();
}

const ServicesSettings& ServiceClient::SettingsOf(const ServiceCall& call) const {
    return call.Options.Settings ? *call.Options.Settings : *_settings;
}

Task<TextResult> ServiceClient::DoRequest(ServiceCall call) {
    if (!IsLive()) return RefusedForDisposal();
    auto& headers = call.Options.Headers;
    headers["app-id"] = SettingsOf(call).VantorAppId;
    const auto session = call.Options.Session ? call.Options.Session : Session();
    if (HasInternalAuth()) headers["auth-type"] = "app";
    else if (session && session->HasToken()) {
        headers["Authorization"] = "token " + session->Token();
        headers["network-id"] = std::to_string(static_cast<std::int32_t>(session->Snid()));
    }
    const std::int32_t requestId = _currentRequestId;
    return Core::Tasks::QueloExtensions::CallbackOrForwardErrors(
        DoSimpleRequest(std::move(call)), [weak = weak_from_this(), requestId](const Task<TextResult>& done) {
            if (const auto client = std::static_pointer_cast<ServiceClient>(weak.lock()))
                client->CheckSessionExpiry(requestId, done.Result());
            return done.Result();
        });
}

std::shared_ptr<WebRequestBase> ServiceClient::MakeRequest(const ServiceCall& call) const {
    const ServicesSettings& settings = SettingsOf(call);
    const bool hasBody = call.Method != WebMethod::Get && call.Body;
    engine::Bytes body = hasBody ? engine::ToBytes(*call.Body) : engine::Bytes();
    const bool isCompressed = CompressIfShorter(body, settings.MinimumCompressionLength);
    const std::string url = settings.VantorServiceUrl + call.Path.substr(call.Path.starts_with('/') ? 1 : 0);
    const auto request = _webClient->CreateRequest(call.Method, url, std::move(body));
    if (!request) return nullptr;

    auto& headers = request->Headers();
    if (hasBody) headers["Content-Type"] = "application/json";
    for (const auto& [name, value] : call.Options.Headers) headers[name] = value;
    if (isCompressed) headers["Content-Encoding"] = "gzip";
    headers.emplace("app-id", settings.VantorAppId);
    headers["client-id"] = std::to_string(static_cast<std::int32_t>(_deviceInfo->ClientId()));
    if (const auto loadId = TvAppLoadId()) headers["Tv-App-Load-Id"] = std::to_string(*loadId);
    return request;
}

Task<TextResult> ServiceClient::DoSimpleRequest(ServiceCall call) {
    const auto request = IsLive() ? MakeRequest(call) : nullptr;    // a disposed web client makes none
    if (!request) return RefusedForDisposal();
    ++_currentRequestId;
    const engine::TaskSource<TextResult> outcome;
    const auto finish = [outcome, request, allowsEmptyReply = _settings->AllowNullHttpResponses](
                            const Task<WebResult>& sent, bool timedOut) {
        if (timedOut)
            outcome.SetResult(
                TextResult(TransportError::Timeout, {request, /*Response=*/nullptr, /*IsRetryable=*/true}));
        else if (const auto error = sent.Error()) outcome.SetError(error);
        else if (sent.IsCompleted()) outcome.SetResult(ResultOfExchange(sent.Result(), request, allowsEmptyReply));
        else outcome.SetResult(TextResult(TransportError::Unknown, {request}, "Web request canceled."));
    };
    const ServicesSettings& settings = SettingsOf(call);
    const Task<> waited = Core::Tasks::QueloExtensions::CallbackWithTimeout(
        request->Send(), finish, settings.ServiceTimeoutTimeSpan, settings.ThreadDispatcher);
    Core::Tasks::Forget(waited);    // the caller gets the result through `outcome`
    return outcome.Task();
}

void ServiceClient::HandleServiceSessionReady() {
    _sessionRestoredRequestId = _currentRequestId.load();
    _isSessionValid = true;
}

bool ServiceClient::IsSessionRefusal(const Core::Net::IWebResponse* response) {
    if (!response || response->Status() != forbiddenStatus) return false;
    const auto [category, message] = ServiceUtils::ErrorHeaders::Of(*response);
    using engine::EqualsIgnoringCase;
    return EqualsIgnoringCase(category, "dov.auth.Expired") ||
           EqualsIgnoringCase(category, "dov.auth.NetworkTokenInvalid") ||
           (EqualsIgnoringCase(category, "dov.auth.Exception") &&
            EqualsIgnoringCase(message, "kab.account.accountNotFound"));
}

void ServiceClient::CheckSessionExpiry(std::int32_t requestId, const TextResult& result) {
    if (requestId < _sessionRestoredRequestId || !IsSessionRefusal(result.Response.get())) return;
    if (_isSessionValid.exchange(false)) SessionExpired.RaiseGuarded();
}

static std::string ShellQuoted(const std::string& text) { return "'" + engine::Replace(text, "'", "'\\''") + "'"; }

std::string ServiceClient::CurlCall(const WebRequestBase& request, const std::optional<std::string>& body,
                                    bool includeProgramName) {
    std::string line = includeProgramName ? "curl " : "";
    line += "-i -X " + engine::ToUpper(engine::EnumName(request.Method()));
    for (const auto& [name, value] : ServiceUtils::SanitizedHeaders(request.Headers()))
        line += " -H " + ShellQuoted(name + ":" + value);
    if (body) {
        const auto object = Core::JsonUtil::Json::Deserialize(*body).Map();
        line +=
            " -d " +
            ShellQuoted(object ? Core::JsonUtil::Json::Serialize(ServiceUtils::SanitizedLoggableData(*object)) : *body);
    }
    return line + " " + ShellQuoted(request.Url());
}

}    // namespace Vantor::Orvik::Services::Common
