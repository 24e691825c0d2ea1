#pragma once
#include <memory>
#include <optional>
#include <string>
#include <variant>

#include "sdk_services/common/ServiceClientResult.h"
#include "sdk_services/common/ServiceSession.h"
#include "sdk_services/common/ServicesSettings.h"

namespace Vantor::Orvik::Services::Common {

enum class ServiceClientJwtError : std::int32_t { Internal, Invalid };
const engine::EnumNames& NamesOf(ServiceClientJwtError);
using JwtLoginResult = Core::Util::Result<ServiceClientJwtError>;

// None, ready JSON text, or parameters to write as JSON.
using RequestBody = std::variant<std::monostate, std::string, engine::ValueMap>;

// Settings for one call; what is null comes from the client.
struct RequestOptions {
    std::shared_ptr<ServiceSession> Session = {};
    std::shared_ptr<const ServicesSettings> Settings = {};
    Core::Net::TextMap Headers = {};
};

struct ServiceCall {
    std::string Path;    // behind the base address
    WebMethod Method = WebMethod::Get;
    std::optional<std::string> Body = {};
    RequestOptions Options = {};
};

// The JSON client of Vantor's backend, shared by all packages. Made with std::make_shared. Thread-safe. An expected
// failure is a completed task with a failed result.
class ServiceClientBase : public std::enable_shared_from_this<ServiceClientBase> {
public:
    virtual ~ServiceClientBase() = default;
    virtual void Dispose() = 0;

    // With the session's authorization.
    engine::Task<TextResult> RequestString(std::string path, WebMethod method, RequestBody body = {},
                                           RequestOptions options = {});
    engine::Task<JsonResult> RequestJson(std::string path, WebMethod method, RequestBody body = {},
                                         RequestOptions options = {});
    engine::Task<JsonResult> RequestJsonWithString(std::string path, WebMethod method, std::string text,
                                                   RequestOptions options = {}) {
        return RequestJson(std::move(path), method, std::move(text), std::move(options));
    }

    // With the application's headers alone.
    engine::Task<TextResult> SimpleRequestString(std::string path, WebMethod method, RequestBody body = {},
                                                 RequestOptions options = {});
    engine::Task<JsonResult> SimpleRequestJson(std::string path, WebMethod method, RequestBody body = {},
                                               RequestOptions options = {});

    // The two kinds of request above call these.
    virtual engine::Task<TextResult> DoRequest(ServiceCall call) = 0;
    virtual engine::Task<TextResult> DoSimpleRequest(ServiceCall call) = 0;

    virtual engine::Task<bool> WaitForReady() = 0;    // for a user's authorization; cancelled on a disposed client
    virtual void SetInternalAuth() = 0;               // from now on it speaks for the application, not for a user
    virtual void SetSession(std::shared_ptr<ServiceSession> session) = 0;    // null signs out
    virtual engine::Task<JwtLoginResult> SetSessionFromJwt(const std::string& jwt);
    virtual void SetTvAppLoadId(std::optional<std::int64_t> id) = 0;
    virtual bool HasUserAuth() const = 0;
    virtual bool HasInternalAuth() const { return false; }

    // On a disposed client Session and Settings report an error and return null.
    virtual std::shared_ptr<ServiceSession> Session() const = 0;
    virtual std::shared_ptr<const ServicesSettings> Settings() const = 0;

    engine::SharedEvent<> SessionIsSet;
    engine::SharedEvent<> Ready;             // at each session with a token, and each new token
    engine::SharedEvent<> SessionExpired;    // the backend refused the token; once until the next Ready

private:
    using Sender = engine::Task<TextResult> (ServiceClientBase::*)(ServiceCall);
    engine::Task<TextResult> Send(Sender sender, ServiceCall call, RequestBody body);
};

}    // namespace Vantor::Orvik::Services::Common
