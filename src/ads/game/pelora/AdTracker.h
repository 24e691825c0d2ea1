#pragma once
#include <memory>
#include <string>

#include "analytics/game/ITrackService.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

class UserModel;

// Counts the steps of one kind of ad, "rewarded" or "interstitial".
class AdTracker {
public:
    static constexpr std::int64_t StepValue = 99;
    struct Step {
        std::string Phylum, Class, Family, Attribute;
        AnalyticsEvent::OptionalText Genus = {};    // the player's if left out
        std::int64_t Value = StepValue;
    };

    AdTracker(IServiceLocator& locator, std::string kingdom);
    void Track(const Step& step) const;

private:
    const std::shared_ptr<ITrackService> _trackService;
    const std::shared_ptr<UserModel> _userModel;
    const std::string _kingdom;
};

}    // namespace Tessaro
