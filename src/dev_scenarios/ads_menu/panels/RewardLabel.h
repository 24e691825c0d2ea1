#pragma once
#include <string>

#include "ads/records/AdEventArgs.h"
#include "engine/scene/fields.h"
#include "engine/ui/text.h"

namespace Vantor::Ads::Engine::DebugMenu {

// Shows how the last credit's validation ended. The caller gives the beginning of each log line.
struct RewardLabel {
    engine::Ref<engine::Text> rewardLabel;

    // Both return the report that a panel may show.
    std::string ShowSuccess(const CreditSuccessEventArgs& credit, const char* logPrefix) const;
    std::string ShowFailure(const CreditFailureEventArgs& credit, const char* logPrefix,
                            const char* separator = " - ") const;
    void Reset() const { Show("Reward: None"); }
    void Describe(engine::Fields& fields) { fields.Link("rewardLabel", rewardLabel, engine::Need::Optional); }

private:
    void Show(const std::string& text) const {
        if (rewardLabel) rewardLabel->SetText(text);
    }
};

}    // namespace Vantor::Ads::Engine::DebugMenu
