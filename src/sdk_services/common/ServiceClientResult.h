#pragma once
#include <memory>
#include <string>

#include "core_runtime/net/WebRequestBase.h"

namespace Vantor::Orvik::Services::Common {

using Core::Net::WebMethod;

enum class TransportError : std::int32_t {
    None = 1,
    Unknown = -1,
    InternalError = -2,    // the exchange failed; the inner error says how
    CouldNotSerializeRequest = -3,
    CouldNotDeserializeResponse = -4,
    Timeout = -5,
    PreconditionFailed = -6
};
const engine::EnumNames& NamesOf(TransportError);

// A request and its answer, as far as there were any.
struct ServiceExchange {
    std::shared_ptr<Core::Net::WebRequestBase> Request = {};
    std::shared_ptr<Core::Net::IWebResponse> Response = {};
    bool IsRetryable = false;    // the same call may succeed another time
};

struct TransportErrorInfo {
    TransportError ErrorType = TransportError::None;
    std::shared_ptr<Core::Net::WebRequestBase> Request = {};
    std::shared_ptr<Core::Net::IWebResponse> Response = {};

    std::string ToString() const { return engine::EnumName(ErrorType); }
};

// How a call to the backend ended, whatever the type of its value.
class ServiceCallResult : public Core::Util::Result<TransportErrorInfo>, public ServiceExchange {
public:
    ServiceCallResult(TransportError kind, const ServiceExchange& exchange = {},
                      std::optional<std::string> message = {},
                      std::shared_ptr<Core::Util::ErrorInfo<>> innerError = {});
    ServiceCallResult(std::shared_ptr<Info> error, ServiceExchange exchange)
        : Result(std::move(error)), ServiceExchange(std::move(exchange)) {}

protected:
    explicit ServiceCallResult(ServiceExchange exchange) : ServiceExchange(std::move(exchange)) {}
    std::string Describe(const std::string& value) const;
};

template <class T> class ServiceClientResult : public ServiceCallResult {
public:
    using ServiceCallResult::ServiceCallResult;    // constructors for failures
    ServiceClientResult(T value, ServiceExchange exchange)
        : ServiceCallResult(std::move(exchange)), ResponseValue(std::move(value)) {}

    // With the reply's value: not for logs.
    std::string ToString() const { return Describe(Core::Util::TextOf(ResponseValue)); }

    T ResponseValue = {};    // empty on failure
};

using TextResult = ServiceClientResult<std::string>;
using JsonResult = ServiceClientResult<engine::ValueMap>;

}    // namespace Vantor::Orvik::Services::Common
