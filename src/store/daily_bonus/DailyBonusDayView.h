#pragma once
#include <vector>

#include "engine/motion/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace Tessaro {

// One day of the daily bonus in a row.
class DailyBonusDayView : public engine::Component {
public:
    struct Day {
        int Amount = 0, Number = 1, Today = 1;
    };
    using Sprites = std::vector<engine::SpritePtr>;

    // The backgrounds come in pairs, plain and today's: for the first day, the usual one and the fifth.
    void Fill(const Day& day, const Sprites& daySprites, const Sprites& dayBackgroundSprites);
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Text> bonusAmount, bonusDay;
    engine::Ref<engine::Image> dayGoldImage, dayBackground;
    engine::Ref<engine::Node> collectedImage, activeDayLight;
    engine::OwnedTween _turning;
};

}    // namespace Tessaro
