#include "sdk_services/replies/ServiceUtils.h"

#include "core_runtime/util/CollectionsUtil.h"

namespace Vantor::Orvik::Services::Common::ServiceUtils {

namespace CollectionsUtil = Core::Util::CollectionsUtil;

ErrorHeaders ErrorHeaders::Of(const Core::Net::IWebResponse& response) {
    return {response.GetHeader("ERROR-CATEGORY").value_or(""), response.GetHeader("ERROR-MESSAGE").value_or("")};
}

bool IsNetworkConnectionProblemOrInternetIsUnreachable(const std::shared_ptr<ErrorInfo<>>& errorInfo) {
    using enum Core::Net::WebError;
    if (!errorInfo || !errorInfo->InnerError) return false;
    const auto* web = errorInfo->InnerError->ErrorAs<Core::Net::WebErrorInfo>();
    if (!web) return false;
    const auto kind = web->ErrorType;
    return kind == NetworkingError || kind == Timeout || kind == NoDns || kind == NoInternet;
}

Details::ErrorBody Details::ReadErrorBody(const engine::ValueMap& reply) {
    auto error = CollectionsUtil::GetDictionary(reply, "error");
    if (!error) error = CollectionsUtil::GetDictionaryOrThrow(reply, "error_data");
    return {CollectionsUtil::GetIntOrThrow(*error, "code"), CollectionsUtil::GetStringOrThrow(*error, "message")};
}

std::optional<std::int32_t> Details::ReadStatus(const engine::ValueMap& reply) {
    for (const char* key : {"status", "status_code"})
        if (reply.Has(key)) return CollectionsUtil::GetIntOrThrow(reply, key);
    return {};
}

}    // namespace Vantor::Orvik::Services::Common::ServiceUtils
