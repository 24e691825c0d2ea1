/*
 * Asks the server for a player's privacy portal PIN and turns every outcome into a
 * GeneratePinResult. PlayerGeneratePin first checks that the client may act for the player, then
 * builds the path, posts the request and hands the task to ParseComplianceResponse. That callback
 * sorts out faulted, canceled and unanswered requests before ReadPinReply looks at the text.
 * Errors made on the client carry the codes 4998 and 4999, while a readable error from the server
 * is passed on with its own code.
 */
#include "sdk_services/compliance/ComplianceService.h"

#include "engine/base/console.h"
#include "sdk_services/common/ServicesPreconditions.h"
#include "sdk_services/replies/ServiceUtils.h"
#include "sdk_services/replies/VantorServiceResponse.h"

namespace Vantor::Orvik::Services::Compliance {

using Common::TextResult;
using engine::Task;

namespace {

// The message lands in the error's Message and Details stays empty; the cause, if there is one,
// travels beside the error in the result.
GeneratePinResult UnknownFailure(const char* message, std::shared_ptr<Core::Util::ErrorInfo<>> innerError = {},
                                 std::exception_ptr exception = {}) {
    const ComplianceErrorData error{ComplianceServiceUtils::ClientSideErrorCodeUnknown,
                                    ComplianceServiceErrorCategory::Unknown, message};
    return GeneratePinResult::Error(error, {}, std::move(innerError), std::move(exception));
}

// None for a reply of another shape. The reader's exception is dropped: it quotes the reply, which may hold the PIN.
std::optional<GeneratePinResult> ReadPinReply(const std::string& text) try {
    Common::JsonReader reader(text);
    auto envelope = Common::ReplyEnvelope::Read(reader);
    if (!envelope) return {};
    // The envelope has its own status, apart from the HTTP one, and 0 means success. Missing data
    // or error data is passed as a null pointer, which Parse answers with null, so both cases fall
    // through to the empty return. A success whose PIN is absent or empty is refused the same way.
    if (envelope->StatusCode == 0) {
        const auto data = PlayerGeneratePinResponse::Parse(envelope->Data ? &*envelope->Data : nullptr);
        if (data && data->Pin.value_or("") != "") return GeneratePinResult::Success(*data);
    } else if (const auto error = ComplianceErrorData::Parse(envelope->ErrorData ? &*envelope->ErrorData : nullptr))
        return GeneratePinResult::Error(*error);
    return {};
} catch (const std::exception&) { return {}; }

}    // namespace

Task<GeneratePinResult> ComplianceService::PlayerGeneratePin(std::optional<Pid> appAuthPlayerId) {
    using namespace ComplianceServiceUtils;
    // Has to come before ForPlayer, which dereferences the client and, if no player is named, its
    // session. A refusal is returned as a finished task, with no request sent.
    if (const auto error = CheckAuthorization(_client, appAuthPlayerId))
        return Task<GeneratePinResult>::From(GeneratePinResult::Error(*error));
    // For application 7 and player 42 this gives "compliance/v1/apps/7/players/42/pin".
    const std::string path = ForPlayer("compliance/v1/apps/{0}/players/{1}/pin", *_client, appAuthPlayerId);
    return ParseComplianceResponse(Common::ServiceUtils::CallbackDisposeRequestOnSuccess(
        _client->RequestString(path, Common::WebMethod::Post, std::string("{}"))));
}

std::optional<ComplianceErrorData> ComplianceServiceUtils::CheckAuthorization(
    const std::shared_ptr<Common::ServiceClientBase>& client, const std::optional<Pid>& appAuthPlayerId) {
    Core::ErrorHandling::MultiPreconditions checks;
    if (Common::ServicesMultiPreconditions::HasUserOrInternalAuth(checks, client, appAuthPlayerId)) return {};
    return ComplianceErrorData{ClientSideErrorCodePreconditions, ComplianceServiceErrorCategory::Precondition,
                               "PreconditionFailure", checks.ErrorMessage()};
}

std::string ComplianceServiceUtils::ForPlayer(std::string_view pattern, const Common::ServiceClientBase& client,
                                              const std::optional<Pid>& appAuthPlayerId) {
    // The named player wins; the session is touched only when none is given.
    const Pid playerId = appAuthPlayerId ? *appAuthPlayerId : client.Session()->PlayerId();
    return engine::Format(pattern, client.Settings()->VantorAppId, playerId.Value());
}

Task<GeneratePinResult> ComplianceServiceUtils::ParseComplianceResponse(const Task<TextResult>& task) {
    return Core::Tasks::QueloExtensions::Callback(task, [](const Task<TextResult>& done) {
        // Result is read only after the faulted and canceled cases have returned.
        if (const auto error = done.Error()) return UnknownFailure("Task was faulted.", /*innerError=*/nullptr, error);
        if (!done.IsCompleted()) return UnknownFailure("Task was canceled.");
        const TextResult& reply = done.Result();
        const auto cause = reply.IsSuccessful() ? nullptr : reply.ErrorInfo();
        if (!reply.Response || reply.Response->Status() == 0) return UnknownFailure("No response.", cause);
        // A reply that failed is read as well, since its body can hold the server's own error,
        // which says more than the general failure below.
        if (const auto result = ReadPinReply(reply.Response->Text())) return *result;
        // Logs the status alone, because the text of the reply may contain the PIN.
        engine::console.Error(
            engine::Format("The reply to a PIN request is unreadable (status {0})", reply.Response->Status()));
        return UnknownFailure("Unexpected response.", cause);
    });
}

}    // namespace Vantor::Orvik::Services::Compliance
