#include "sdk_services/varo/VaroReplies.h"

#include <algorithm>

#include "core_runtime/util/CollectionsUtil.h"
#include "engine/base/text.h"
#include "sdk_services/replies/ServiceUtils.h"

namespace Vantor::Orvik::Services::Varo::VaroReplies {

namespace Collections = Core::Util::CollectionsUtil;
using Core::Util::ErrorInfo;
using engine::ValueMap;

namespace {

// "PathNotFound" is "PATH_NOT_FOUND".
std::string WireCodeOf(const std::string& name) {
    std::string code;
    for (const char letter : name) {
        if (letter >= 'A' && letter <= 'Z' && !code.empty()) code += '_';
        code += letter;
    }
    return engine::ToUpper(code);
}

std::string MemberNameOf(const std::string& wireCode) {
    std::string name;
    for (const std::string& word : engine::Split(wireCode, "_", /*skipEmpty=*/true))
        name += engine::ToUpper(word.substr(0, 1)) + engine::ToLower(word.substr(1));
    return name;
}

// The longest first, as a code may be the start of another one.
const Common::ServiceUtils::ErrorTable<VaroServiceError>& ServiceErrors() {
    static const auto errors = [] {
        Common::ServiceUtils::ErrorTable<VaroServiceError> table;
        for (const auto& [value, name] : NamesOf(VaroServiceError()).Members())
            table.emplace_back(WireCodeOf(name), static_cast<VaroServiceError>(value));
        std::ranges::stable_sort(table, std::greater(), [](const auto& entry) { return entry.first.size(); });
        return table;
    }();
    return errors;
}

template <class E> std::shared_ptr<ErrorInfo<E>> GetError(const std::string& code, std::optional<std::string> message) {
    const std::string wanted = MemberNameOf(code);
    for (const auto& [value, name] : NamesOf(E()).Members())
        if (name == wanted) return std::make_shared<ErrorInfo<E>>(static_cast<E>(value), std::move(message));
    return std::make_shared<ErrorInfo<E>>(E::Unknown, "Exception parsing error code.", /*innerError=*/nullptr,
                                          std::make_exception_ptr(std::invalid_argument("Unknown error code " + code)));
}

template <class E> std::shared_ptr<ErrorInfo<E>> GetError(const ValueMap& error) {
    const std::string message = Collections::GetStringOrThrow(error, "message");
    return GetError<E>(Collections::GetStringOrThrow(error, "code"), message);
}

// A result with an entry for each object of "data", under its experiment.
template <class R, class ReadEntry> R ExtractVaroResponse(const Common::JsonResult& content, ReadEntry readEntry) {
    const auto readReply = [&](const ValueMap& reply) {
        if (const auto error = Collections::GetDictionary(reply, "error")) return R(GetError<VaroServiceError>(*error));
        typename R::Map entries;
        for (const auto& element : Collections::GetListOrThrow<std::shared_ptr<ValueMap>>(reply, "data")) {
            const std::string experiment = Collections::GetStringOrThrow(*element, "experiment");
            entries.insert_or_assign(experiment, readEntry(experiment, *element));
        }
        return R(std::move(entries));
    };
    return Common::ServiceUtils::ExtractResponse(content, ServiceErrors(), VaroServiceError::Unknown,
                                                 VaroServiceError::ImplementationError, readReply,
                                                 [](const auto& error) { return R(error); });
}

std::shared_ptr<const VaroAssignmentResult> ReadAssignment(const std::string& experiment, const ValueMap& element) {
    if (const auto error = Collections::GetDictionary(element, "error")) {
        const auto failed = std::make_shared<VaroAssignmentResult>(GetError<AssignmentError>(*error));
        failed->PreventUncheckedError();
        return failed;
    }
    VaroAssignmentResult::VariableMap variables;
    const auto given = Collections::GetDictionaryOrDefault(element, "variables");
    for (const auto& [name, value] : *given)
        if (!value.IsNone()) variables.emplace(name, Core::Util::TextOf(value));
    return std::make_shared<VaroAssignmentResult>(experiment, Collections::GetStringOrThrow(element, "variant"),
                                                  variables,
                                                  Collections::GetString(element, "eventPayload", std::nullopt));
}

Core::Util::Result<LogEventError> ReadLoggedEvent(const std::string&, const ValueMap& element) {
    using Logged = Core::Util::Result<LogEventError>;
    if (Collections::GetBoolOrThrow(element, "success")) return Logged::Success();
    return Logged::Error(GetError<LogEventError>(Collections::GetStringOrThrow(element, "error"), {}));
}

}    // namespace

AssignmentsResult ReadAssignments(const Common::JsonResult& content) {
    return ExtractVaroResponse<AssignmentsResult>(content, ReadAssignment);
}

LogEventsResult ReadLoggedEvents(const Common::JsonResult& content) {
    return ExtractVaroResponse<LogEventsResult>(content, ReadLoggedEvent);
}

}    // namespace Vantor::Orvik::Services::Varo::VaroReplies
