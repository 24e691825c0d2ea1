#include "sdk_services/common/ServiceClientResult.h"

namespace Vantor::Orvik::Services::Common {

const engine::EnumNames& NamesOf(TransportError) {
    using enum TransportError;
    static const auto names =
        engine::MakeEnumNames<TransportError>({{None, "None"},
                                               {Unknown, "Unknown"},
                                               {InternalError, "InternalError"},
                                               {CouldNotSerializeRequest, "CouldNotSerializeRequest"},
                                               {CouldNotDeserializeResponse, "CouldNotDeserializeResponse"},
                                               {Timeout, "Timeout"},
                                               {PreconditionFailed, "PreconditionFailed"}});
    return names;
}

ServiceCallResult::ServiceCallResult(TransportError kind, const ServiceExchange& exchange,
                                     std::optional<std::string> message,
                                     std::shared_ptr<Core::Util::ErrorInfo<>> innerError)
    : ServiceCallResult(std::make_shared<Info>(TransportErrorInfo{kind, exchange.Request, exchange.Response},
                                               std::move(message), std::move(innerError)),
                        exchange) {}

// The request shows as its address and the response as its status: their headers and bodies hold secrets.
std::string ServiceCallResult::Describe(const std::string& value) const {
    const std::string request = Request ? Request->Url() : "";
    const std::string response = Response ? std::to_string(Response->Status()) : "";
    if (PeekSuccessful())
        return engine::Format("Success: ResponseValue={0}, Request={1}, Response={2}, IsRetryable={3}", value, request,
                              response, IsRetryable);
    return engine::Format("Error: Info={0}, Request={1}, Response={2}, IsRetryable={3}", GetState().error->ToString(),
                          request, response, IsRetryable);
}

}    // namespace Vantor::Orvik::Services::Common
