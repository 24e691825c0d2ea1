#include "sdk_services/common/ServiceClientBase.h"

#include "core_runtime/json/Json.h"
#include "core_runtime/tasks/QueloExtensions.h"

namespace Vantor::Orvik::Services::Common {

using engine::Task;

const engine::EnumNames& NamesOf(ServiceClientJwtError) {
    using enum ServiceClientJwtError;
    static const auto names =
        engine::MakeEnumNames<ServiceClientJwtError>({{Internal, "Internal"}, {Invalid, "Invalid"}});
    return names;
}

static Task<JsonResult> WithObjectReply(const Task<TextResult>& request) {
    return Core::Tasks::QueloExtensions::CallbackOrForwardErrors(request, [](const Task<TextResult>& done) {
        const TextResult& reply = done.Result();
        const ServiceExchange& exchange = reply;
        if (!reply.IsSuccessful()) return JsonResult(reply.ErrorInfo(), exchange);
        const auto object = Core::JsonUtil::Json::Deserialize(reply.ResponseValue).Map();
        if (!object) return JsonResult(TransportError::CouldNotDeserializeResponse, exchange);
        return JsonResult(std::move(*object), exchange);
    });
}

Task<TextResult> ServiceClientBase::Send(Sender sender, ServiceCall call, RequestBody body) {
    if (auto* text = std::get_if<std::string>(&body)) call.Body = std::move(*text);
    else if (auto* parameters = std::get_if<engine::ValueMap>(&body)) {
        try {
            call.Body = Core::JsonUtil::Json::Serialize(std::move(*parameters));
        } catch (const std::exception&) {
            return Task<TextResult>::From(TextResult(TransportError::CouldNotSerializeRequest));
        }
    }
    return (this->*sender)(std::move(call));
}

Task<TextResult> ServiceClientBase::RequestString(std::string path, WebMethod method, RequestBody body,
                                                  RequestOptions options) {
    return Send(&ServiceClientBase::DoRequest, {std::move(path), method, {}, std::move(options)}, std::move(body));
}

Task<JsonResult> ServiceClientBase::RequestJson(std::string path, WebMethod method, RequestBody body,
                                                RequestOptions options) {
    return WithObjectReply(RequestString(std::move(path), method, std::move(body), std::move(options)));
}

Task<TextResult> ServiceClientBase::SimpleRequestString(std::string path, WebMethod method, RequestBody body,
                                                        RequestOptions options) {
    return Send(&ServiceClientBase::DoSimpleRequest, {std::move(path), method, {}, std::move(options)},
                std::move(body));
}

Task<JsonResult> ServiceClientBase::SimpleRequestJson(std::string path, WebMethod method, RequestBody body,
                                                      RequestOptions options) {
    return WithObjectReply(SimpleRequestString(std::move(path), method, std::move(body), std::move(options)));
}

Task<JwtLoginResult> ServiceClientBase::SetSessionFromJwt(const std::string&) {
    return Task<JwtLoginResult>::From(JwtLoginResult::Error(ServiceClientJwtError::Internal, "Not Implemented"));
}

}    // namespace Vantor::Orvik::Services::Common
