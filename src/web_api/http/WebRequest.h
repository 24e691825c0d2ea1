#pragma once
#include <string>

#include "engine/base/bytes.h"
#include "engine/base/value.h"
#include "web_api/http/WebUrlBuilder.h"

namespace Tessaro {

enum class HttpMethod { Get = 0, Post = 1, Put = 2, Delete = 3, Patch = 4 };
enum class ParameterEncoding {
    UrlEncode = 0,    // the query of a GET, else a form
    JsonEncode = 1
};

// One call of a web server: where it goes and its parameters, in the order they were added.
class WebRequest {
public:
    virtual ~WebRequest() = default;

    virtual HttpMethod Method() const = 0;
    virtual Tessaro::ParameterEncoding ParameterEncoding() const = 0;
    virtual std::string EndPoint() const = 0;
    virtual bool ShouldLogRequest() const { return true; }
    virtual bool ShouldLogResponse() const { return true; }
    virtual WebUrlBuilder GetUrlBuilder(const std::string& baseUrl) const { return {baseUrl, EndPoint()}; }
    virtual bool ShouldSendWebToken() const { return true; }

    // Both append the common parameters, "engine" and "client_os", unless the request has set them itself.
    std::string ToJsonString() const;
    WebUrlBuilder::Parameters GetParameters() const;

protected:
    void AddParameter(std::string key, engine::Value value);    // throws std::invalid_argument for a key it has

private:
    engine::ValueMap WithCommonKeys() const;

    engine::ValueMap _parameters;
};

// Uploads a file. Its end point is a whole address.
class UploadFileRequest : public WebRequest {
public:
    virtual const engine::Bytes& Payload() const = 0;
    virtual std::string ContentType() const = 0;
};

}    // namespace Tessaro
