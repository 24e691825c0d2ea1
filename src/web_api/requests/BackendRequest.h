#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>

#include "web_api/http/WebRequest.h"

namespace Tessaro {

// A request below the game backend's address, with its parameters in the query or in a form.
class BackendRequest : public WebRequest {
public:
    HttpMethod Method() const override { return _method; }
    Tessaro::ParameterEncoding ParameterEncoding() const override { return Tessaro::ParameterEncoding::UrlEncode; }
    std::string EndPoint() const override { return _endPoint; }

protected:
    BackendRequest(HttpMethod method, std::string endPoint) : _method(method), _endPoint(std::move(endPoint)) {}

    void AddClientOs();
    // Both set "client_app_version": some end points want the version's text, others the build number.
    void AddVersionText();
    void AddBuildNumber();

    // For signatures.
    static std::int64_t Now();                         // in Unix seconds
    static std::string Salt(std::string_view name);    // from deployment.json

private:
    const HttpMethod _method;
    const std::string _endPoint;
};

}    // namespace Tessaro
