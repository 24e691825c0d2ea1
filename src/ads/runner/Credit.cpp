/*
 * Carries a rewarded credit from the SDK's offer to the answer about its validation.
 * RaiseEventForNativeMessage parses the offer and raises CreditAvailable; a listener may then call
 * Validate, which files the credit under its impression id and asks the native side. The answer
 * carries only that id, so the handlers look the credit up in ProcessingCredits and run the
 * callbacks stored in it. The map is guarded by its mutex, which is released before callbacks run.
 */
#include "ads/runner/Credit.h"

#include <map>
#include <mutex>

#include "ads/bridge/NativeInterface.h"
#include "ads/records/SdkJson.h"
#include "ads/runner/PeloraLog.h"
#include "engine/base/console.h"

namespace Vantor::Ads::Engine {

using engine::console;

namespace {

// The handlers below log under the name of their public entry point, where __func__ would give
// their own.
constexpr const char* ValidationHandler = "RaiseEventWithParameterForNativeMessage";

// Shares ownership of the credits, so one under validation stays alive even if the listener keeps
// no pointer to it.
struct {
    std::mutex mutex;
    std::map<std::string, std::shared_ptr<Credit>> byImpressionId;
} ProcessingCredits;

void RemoveCredit(const std::string& impressionId) {
    const std::lock_guard lock(ProcessingCredits.mutex);
    ProcessingCredits.byImpressionId.erase(impressionId);
}

}    // namespace

// The pointer may come back null without an exception, so callers check it as well as catching
// FormatError.
std::shared_ptr<Credit> Credit::CreateFromJSON(const std::string& json) {
    return engine::ReadJson<std::shared_ptr<Credit>>(json);
}

void Credit::Describe(engine::JsonFields& fields) {
    fields("impressionId", ImpressionId);
    fields("providerPayload", ProviderPayload);
    fields("providerPayloadSignature", ProviderPayloadSignature);
    fields("rewardClaim", RewardClaim);
    fields("rewardClaimSignature", RewardClaimSignature);
    fields("slotName", SlotName);
    fields("surfaceName", SurfaceName);
}

// The credit must be owned by a shared_ptr, as from CreateFromJSON, or shared_from_this throws.
// With an empty id it only logs: neither callback is kept or called. Empty callbacks are skipped,
// since calling one later would throw.
void Credit::Validate(SuccessCallback validationSuccess, FailureCallback validationFailure) {
    if (!AddCredit(shared_from_this())) return console.Plain(PeloraLine(__func__, "impressionId is null or empty"));
    if (validationSuccess) _validationSuccess.push_back(std::move(validationSuccess));
    if (validationFailure) _validationFailure.push_back(std::move(validationFailure));
    // Comes last, so that the credit and its callbacks are in place however soon the answer
    // arrives.
    NativeInterface::ValidateCredit(ImpressionId);
}

void Credit::NotifyGranted() const {
    console.Plain(PeloraLine(__func__, "impressionId={0}", ImpressionId));
    NativeInterface::NotifyCreditGranted(ImpressionId);
}

bool Credit::AddCredit(const std::shared_ptr<Credit>& credit) {
    if (credit->ImpressionId.empty()) return false;
    const std::lock_guard lock(ProcessingCredits.mutex);
    // A credit with the same id replaces the earlier one, whose callbacks the answer then no
    // longer reaches.
    ProcessingCredits.byImpressionId[credit->ImpressionId] = credit;
    return true;
}

// Returns a shared pointer, so the credit outlives the lock even if it is removed meanwhile. An
// unknown id gives null.
std::shared_ptr<Credit> Credit::RetrieveCredit(const std::string& impressionId) {
    const std::lock_guard lock(ProcessingCredits.mutex);
    const auto found = ProcessingCredits.byImpressionId.find(impressionId);
    return found == ProcessingCredits.byImpressionId.end() ? nullptr : found->second;
}

void Credit::RaiseEventForNativeMessage(const std::string& message, NativeMessageType type) {
    if (type != NativeMessageType::CreditAvailable)
        return console.Plain(engine::Format("PELORA: method={0} message=Unknown Type", __func__));
    // Keeps standard exceptions, such as the FormatError of broken JSON, from reaching the native
    // message's caller; they end as a log line.
    try {
        const auto credit = CreateFromJSON(message);
        if (!credit) return console.Plain(PeloraLine(__func__, "Credit Not Found"));
        console.Plain(engine::Format("PELORA: method={0}, msg=msgType=CreditAvailable impressionId={1}{2}", __func__,
                                     credit->ImpressionId,
                                     CreditAvailable.HasHandlers() ? "" : " Credit.CreditAvailable is null"));
        // The listener gets a reference, while this function holds the pointer. Unless Validate or
        // the listener takes a share, the credit ends with this call.
        CreditAvailable.Raise(*credit);
    } catch (const std::exception& error) {
        console.Plain(PeloraLine(__func__, "Failed to parse credit, ex={0}", error.what()));
    }
}

// Takes the two answers to a validation; the offer itself goes through RaiseEventForNativeMessage.
void Credit::RaiseEventWithParameterForNativeMessage(const std::string& message, NativeMessageType type) {
    if (type == NativeMessageType::ValidationSuccess) OnValidationSuccess(message);
    else if (type == NativeMessageType::ValidationFailure) OnValidationFailure(message);
    else console.Plain(PeloraLine(ValidationHandler, "payload={0} type=Unknown", message));
}

// Text that cannot be read as a RewardMsg is dropped silently. The reward may be absent even in a
// readable answer, so the callbacks receive an optional.
void Credit::OnValidationSuccess(const std::string& message) {
    const auto answer = ReadSdkJson<RewardMsg>(message);
    if (!answer) return;
    if (!answer->impressionId) return console.Plain(PeloraLine(ValidationHandler, "impressionId is null"));
    const std::string& id = *answer->impressionId;
    const auto credit = RetrieveCredit(id);
    if (!credit || credit->_validationSuccess.empty())
        return console.Plain(
            PeloraLine(ValidationHandler, "Credit or Credit.ValidationSuccess is null with ImpressionId={0}", id));
    console.Plain(PeloraLine(ValidationHandler, "Invoking credit.ValidationSuccess with impressionId({0})", id));
    // The exchange empties the stored list first, so a repeated answer does not run the same
    // callbacks twice. A callback that calls Validate again adds to the new list, not to the one
    // being walked.
    for (const auto& callback : std::exchange(credit->_validationSuccess, {})) callback(answer->reward);
}

void Credit::OnValidationFailure(const std::string& message) {
    const auto answer = ReadSdkJson<RewardErrorMsg>(message);
    if (!answer) return console.Error(PeloraLine(ValidationHandler, "Failed to parse RewardError({0})", message));
    const auto& [id, errorCode, errorMessage] = *answer;
    if (id.empty())
        return console.Error(
            PeloraLine(ValidationHandler, "RewardError.impressionId is empty, RewardError=({0})", message));
    // Logged before the lookup, so the refusal is on record even when no credit is found for it.
    console.Error(PeloraLine(ValidationHandler,
                             "credit validation fails, impressionId={0}, errorCode={1} errorMessage={2}", id, errorCode,
                             errorMessage));
    const auto credit = RetrieveCredit(id);
    if (!credit)
        return console.Error(
            PeloraLine(ValidationHandler, "CreditValidationFailure: credit is null, impressionId={0}", id));
    // Takes the list out before the calls, as on success. The callbacks get the code as text, to
    // compare with the E_W2E constants.
    for (const auto& callback : std::exchange(credit->_validationFailure, {})) callback(errorCode, errorMessage);
    RemoveCredit(id);
}

}    // namespace Vantor::Ads::Engine
