#pragma once
#include <map>
#include <optional>

#include "core_runtime/results/Result.h"
#include "engine/base/bytes.h"
#include "engine/base/enum_names.h"

namespace Vantor::Core::Net {

class WebRequestBase;

enum class WebMethod { Get, Post, Put, Delete, Patch };
const engine::EnumNames& NamesOf(WebMethod);

enum class WebError {
    None = 1,
    UnknownError = -1,
    NoInternet = -2,
    NoDns = -3,
    Timeout = -4,
    ConnectionLost = -5,
    Status = -6,
    ProgressTimeout = -7,
    BadRequest = -8,
    SslError = -9,
    NetworkingError = -10,
    Canceled = -11
};
const engine::EnumNames& NamesOf(WebError);

using TextMap = std::map<std::string, std::string>;

class IWebResponse {
public:
    virtual ~IWebResponse() = default;
    virtual const std::string& Text() const = 0;
    virtual const engine::Bytes& Bytes() const = 0;
    virtual int Status() const = 0;
    virtual const TextMap& Headers() const = 0;
    virtual std::optional<std::string> GetHeader(std::string_view name) const = 0;    // in any letter case
};

class BasicWebResponse : public IWebResponse {
public:
    // If `bytes` is empty, they are made from the text.
    BasicWebResponse(int status, std::string text, engine::Bytes bytes, TextMap headers);

    const std::string& Text() const override { return _text; }
    const engine::Bytes& Bytes() const override { return _bytes; }
    int Status() const override { return _status; }
    const TextMap& Headers() const override { return _headers; }
    std::optional<std::string> GetHeader(std::string_view name) const override;
    std::string ToString() const;    // with the body: not for logs

private:
    const int _status;
    const std::string _text;
    const engine::Bytes _bytes;
    const TextMap _headers;
};

struct WebErrorInfo {
    WebError ErrorType = WebError::None;
    std::shared_ptr<WebRequestBase> Request = {};
    std::shared_ptr<IWebResponse> Response = {};    // none when no answer came

    std::string ToString() const;
};

// How a request ended. Network errors and a bad status are failures.
class WebResult : public Util::Result<WebErrorInfo> {
public:
    WebResult(std::shared_ptr<WebRequestBase> request, std::shared_ptr<IWebResponse> response);
    WebResult(std::shared_ptr<WebRequestBase> request, std::shared_ptr<IWebResponse> response, bool isRetryable,
              WebError kind, std::optional<std::string> message, std::exception_ptr exception = {},
              std::shared_ptr<Util::ErrorInfo<>> innerError = {});

    // The same outcome, for a request that wraps `Request`.
    WebResult For(std::shared_ptr<WebRequestBase> request) const;

    std::string ToString() const;    // with request and response: not for logs

    std::shared_ptr<WebRequestBase> Request;
    std::shared_ptr<IWebResponse> Response;
    bool IsRetryable = false;
};

}    // namespace Vantor::Core::Net
