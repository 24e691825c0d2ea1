#include "core_runtime/net/WebResult.h"

#include "core_runtime/net/WebRequestBase.h"
#include "engine/base/text.h"

namespace Vantor::Core::Net {

const engine::EnumNames& NamesOf(WebMethod) {
    using enum WebMethod;
    static const auto names = engine::MakeEnumNames<WebMethod>(
        {{Get, "Get"}, {Post, "Post"}, {Put, "Put"}, {Delete, "Delete"}, {Patch, "Patch"}});
    return names;
}

const engine::EnumNames& NamesOf(WebError) {
    using enum WebError;
    static const auto names = engine::MakeEnumNames<WebError>({{None, "None"},
                                                               {UnknownError, "UnknownError"},
                                                               {NoInternet, "NoInternet"},
                                                               {NoDns, "NoDns"},
                                                               {Timeout, "Timeout"},
                                                               {ConnectionLost, "ConnectionLost"},
                                                               {Status, "Status"},
                                                               {ProgressTimeout, "ProgressTimeout"},
                                                               {BadRequest, "BadRequest"},
                                                               {SslError, "SslError"},
                                                               {NetworkingError, "NetworkingError"},
                                                               {Canceled, "Canceled"}});
    return names;
}

BasicWebResponse::BasicWebResponse(int status, std::string text, engine::Bytes bytes, TextMap headers)
    : _status(status)
    , _text(std::move(text))
    , _bytes(bytes.empty() ? engine::ToBytes(_text) : std::move(bytes))
    , _headers(std::move(headers)) {}

std::optional<std::string> BasicWebResponse::GetHeader(std::string_view name) const {
    for (const auto& [key, value] : _headers)
        if (engine::EqualsIgnoringCase(key, name)) return value;
    return {};
}

std::string BasicWebResponse::ToString() const {
    std::string text;
    for (const auto& [name, value] : _headers) text += "response.header: " + name + " = " + value + "\n";
    text += "response.Status = " + std::to_string(_status) + "\n";
    const std::string count = "response.BytesCount = " + std::to_string(_bytes.size()) + "\n";
    if (GetHeader("Content-Type").value_or("").find("image") != std::string::npos) return text + count;
    if (_bytes.empty()) text += count;
    else {
        constexpr std::size_t shown = 16;
        text += "response.Bytes = [";
        for (std::size_t i = 0; i < std::min(shown, _bytes.size()); ++i) text += " " + std::to_string(_bytes[i]);
        text += _bytes.size() > shown ? " . . . ]\n" : "]\n";
    }
    return text + "response.Text = " + _text + "\n";
}

std::string WebErrorInfo::ToString() const { return engine::EnumName(ErrorType); }

WebResult::WebResult(std::shared_ptr<WebRequestBase> request, std::shared_ptr<IWebResponse> response)
    : Request(std::move(request)), Response(std::move(response)) {}

WebResult::WebResult(std::shared_ptr<WebRequestBase> request, std::shared_ptr<IWebResponse> response, bool isRetryable,
                     WebError kind, std::optional<std::string> message, std::exception_ptr exception,
                     std::shared_ptr<Util::ErrorInfo<>> innerError)
    : Result(std::make_shared<Info>(WebErrorInfo{kind, request, response}, std::move(message), std::move(innerError),
                                    std::move(exception)))
    , Request(std::move(request))
    , Response(std::move(response))
    , IsRetryable(isRetryable) {}

WebResult WebResult::For(std::shared_ptr<WebRequestBase> request) const {
    if (IsSuccessful()) return WebResult(std::move(request), Response);
    const auto error = ErrorInfo();
    return WebResult(std::move(request), Response, IsRetryable, error->Error.ErrorType, error->Message,
                     error->Exception, error->InnerError);
}

std::string WebResult::ToString() const {
    const std::string request = Request ? Request->ToString() : "";
    const auto* response = dynamic_cast<const BasicWebResponse*>(Response.get());
    const std::string answer = response ? response->ToString() : "";
    if (PeekSuccessful()) return "Success - Request: " + request + "\nResponse: " + answer;
    return "Error - Error Info: " + ErrorInfo()->ToString() + ", Retryable: " + (IsRetryable ? "True" : "False") +
           ", Request: " + request + "\nResponse: " + answer;
}

}    // namespace Vantor::Core::Net
