/*
 * Shows one stage of the chest's list, with its prize, its time and a chest that is disabled,
 * ticking, claimable or claimed. TimeBonusView fills the rows anew at each change of stage, and
 * then sends ticks and the opening just to the row of the current stage.
 */
#pragma once
#include <cstdint>
#include <functional>
#include <string>

#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace Tessaro {

// One stage in the chest's list.
class TimeBonusItemView : public engine::Component {
public:
    enum class TimeBonusState { Disabled = 0, Ticking = 1, CanClaim = 2, Claimed = 3 };

    // passedTime is in seconds and is 0 for every row but the current one.
    void Initialize(int chipPrize, bool isClaimed, bool isTicking, int totalTime, std::function<void()> onClick,
                    std::int64_t passedTime);
    void OpenChest();
    void Tick(int remainingSeconds);
    void OnClick();

    void Describe(engine::Fields& fields) override;

private:
    void Prepare();

    engine::SpritePtr openChest, closedChest, disabledChest;
    engine::Ref<engine::Text> remainingTimeText, prizeText, wonText, completedTimeText;
    engine::Ref<engine::Image> timer, chestImage;
    engine::Ref<engine::Node> currentMark;    // shown while the stage counts down or can be claimed

    TimeBonusState _timeBonusState = TimeBonusState::Disabled;
    int _totalTime = 0;
    std::int64_t _passedTime = 0;
    std::function<void()> _onClick;
    std::string _chipPrize;
};

}    // namespace Tessaro
