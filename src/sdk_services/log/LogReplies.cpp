#include "sdk_services/log/LogReplies.h"

#include "core_runtime/json/Json.h"
#include "core_runtime/util/CollectionsUtil.h"

namespace Vantor::Orvik::Services::Log::LogReplies {

namespace Collections = Core::Util::CollectionsUtil;
using engine::ValueMap;

static std::string FormatError(const ValueMap& error) {
    const auto text = [&](const char* key) { return Collections::GetString(error, key, "<none>"); };
    return engine::Format("Error: [ Category = {0}, Code = {1}, Details = {2}, Message = {3} ]", text("category"),
                          Collections::GetInt(error, "code", 0), text("details"), text("message"));
}

static LogResult ReadEntryResult(const ValueMap& element) {
    if (Collections::GetIntOrThrow(element, "status_code") == 0) return LogResult::Success();
    if (const auto error = Collections::GetDictionary(element, "error_data"))
        return LogResult::Error(error->Empty() ? "" : FormatError(*error));
    return LogResult::Error(Collections::GetString(element, "error_data", ""));
}

LogResult ReadSingle(const Common::JsonResult& reply) {
    if (reply.IsSuccessful()) return LogResult::Success();
    const auto body = reply.Response ? Core::JsonUtil::Json::Deserialize(reply.Response->Text()).Map() : nullptr;
    const std::string message =
        body ? FormatError(*Collections::GetDictionaryOrThrow(*body, "error_data")) : "Internal error.";
    return LogResult::Error(message, message, reply.ErrorInfo());
}

LogBatchResult ReadBatch(const Common::JsonResult& reply) {
    if (!reply.IsSuccessful()) return LogBatchResult("Internal error occurred.", reply.ErrorInfo());
    std::vector<LogResult> results;
    for (const auto& element : Collections::GetListOrThrow<std::shared_ptr<ValueMap>>(reply.ResponseValue, "data"))
        results.push_back(ReadEntryResult(*element));
    return LogBatchResult(std::move(results));
}

}    // namespace Vantor::Orvik::Services::Log::LogReplies
