/*
 * Asks a credit to validate itself and turns the answer into one of two events for listeners.
 * CreditAvailable gives the credit a pair of callbacks: a reward ends in
 * OnCreditValidationSuccess, while an error code, or a success that brings no reward, ends in
 * RaiseValidationFailure. Where the credit is told NotifyGranted, that happens before the event is
 * raised.
 */
#include "ads/manager/PeloraManager.h"
#include "ads/runner/PeloraLog.h"
#include "engine/base/console.h"

namespace Vantor::Ads::Engine::Integration {

template <class... Arguments> static void LogCredit(std::string_view format, const Arguments&... arguments) {
    engine::console.Plain(PeloraLine("CreditAvailable", format, arguments...));
}

// True for the four codes after which OnValidationFailure still calls NotifyGranted, although
// listeners hear of a failure; other codes leave the credit without that call.
static bool IsFinalRefusal(const std::string& errorCode) {
    return errorCode == Credit::E_W2E_EXCEEDED_LIMIT_FOR_TIME_PERIOD || errorCode == Credit::E_W2E_INVALID_SIGNATURE ||
           errorCode == Credit::E_W2E_EXPIRED_CLAIM || errorCode == Credit::E_W2E_REWARD_CLAIMED;
}

// The credit owns the callbacks, and may outlive this manager.
void PeloraManager::CreditAvailable(Credit& credit) {
    const engine::Ref<PeloraManager> self = this;
    // Both callbacks hold the credit by reference, so it must still exist when either one runs.
    credit.Validate(
        [self, &credit](const std::optional<Reward>& reward) {
            if (self) self->OnValidationSuccess(credit, reward);
        },
        [self, &credit](const std::string& errorCode, const std::string&) {
            if (self) self->OnValidationFailure(credit, errorCode);
        });
}

void PeloraManager::OnValidationSuccess(const Credit& credit, const std::optional<Reward>& reward) {
    if (!reward) {
        LogCredit("ValidationSuccess impressionId={0} Reward is null", credit.ImpressionId);
        return RaiseValidationFailure(credit);
    }
    const auto& [type, value, validity, signature] = *reward;
    LogCredit("ValidationSuccess impressionId={0} type={1} value={2} validity={3} validitySignature={4} surface={5}",
              credit.ImpressionId, type, value, validity, signature, credit.SurfaceName);
    credit.NotifyGranted();
    LogCredit("Invoke OnCreditValidationSuccess impressionId={0}", credit.ImpressionId);
    OnCreditValidationSuccess.Raise({{credit.SlotName, credit.SurfaceName}, type, value, validity, signature});
}

void PeloraManager::OnValidationFailure(const Credit& credit, const std::string& errorCode) {
    LogCredit("ValidationFailure impressionId={0} errorCode={1}", credit.ImpressionId, errorCode);
    if (IsFinalRefusal(errorCode)) credit.NotifyGranted();
    RaiseValidationFailure(credit);
}

// Shared by the null reward and the error codes. The SDK's errorCode is not passed in, so it
// reaches the log but not the listeners.
void PeloraManager::RaiseValidationFailure(const Credit& credit) {
    LogCredit("Invoke OnCreditValidationFailure impressionId={0}", credit.ImpressionId);
    OnCreditValidationFailure.Raise({{credit.SlotName, credit.SurfaceName}, "", VALIDATION_ERROR_STRING});
}

}    // namespace Vantor::Ads::Engine::Integration
