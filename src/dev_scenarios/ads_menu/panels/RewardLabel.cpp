/*
 * Writes the outcome of a credit validation to the log and the label, and returns a longer
 * sentence with slot and surface for the caller to report.
 */
#include "dev_scenarios/ads_menu/panels/RewardLabel.h"

#include "engine/base/console.h"
#include "engine/base/format.h"

namespace Vantor::Ads::Engine::DebugMenu {

std::string RewardLabel::ShowSuccess(const CreditSuccessEventArgs& credit, const char* logPrefix) const {
    // The prefix is the last argument but opens the line, hence {6} at the front.
    engine::console.Plain(engine::Format(
        "{6} current reward: {0}, {1}; Validity: {2}; ValiditySignature: {3} at slotname: {4} surface:{5}",
        credit.RewardType, credit.RewardValue, credit.RewardValidity, credit.RewardValiditySignature, credit.SlotName,
        credit.SurfaceName, logPrefix));
    // Type "coins" and value "5" give "coins = 5", used in both the label and the returned text.
    const std::string reward = credit.RewardType + " = " + credit.RewardValue;
    Show("Reward: " + reward);
    return engine::Format("Credit Validation adSlot {0} for surface {1} Success: {2}", credit.SlotName,
                          credit.SurfaceName, reward);
}

std::string RewardLabel::ShowFailure(const CreditFailureEventArgs& credit, const char* logPrefix,
                                     const char* separator) const {
    engine::console.Plain(
        engine::Format("{0} failed with error[{1},{2}", logPrefix, credit.ErrorCode, credit.ErrorMessage));
    // Code "7" and message "timeout" give "7 - timeout" with the default separator.
    const std::string error = credit.ErrorCode + separator + credit.ErrorMessage;
    Show(error);
    return engine::Format("Credit Validation adSlot {0} for surface {1} Failed: {2}", credit.SlotName,
                          credit.SurfaceName, error);
}

}    // namespace Vantor::Ads::Engine::DebugMenu
