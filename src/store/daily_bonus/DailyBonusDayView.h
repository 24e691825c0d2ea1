#pragma once
#include <vector>

#include "engine/motion/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace Tessaro {

// One day in the row of the daily bonus.
class DailyBonusDayView : public engine::Component {
public:
    struct Day {
        std::int64_t Amount = 0;
        int Number = 1, Today = 1;
    };
    using Sprites = std::vector<engine::SpritePtr>;

    // The backgrounds are three pairs: for day 1, the other days, and day 5. The second of each pair is for today.
    void Fill(const Day& day, const Sprites& daySprites, const Sprites& dayBackgroundSprites);
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Text> bonusAmount, bonusDay;
    engine::Ref<engine::Image> dayGoldImage, dayBackground;
    engine::Ref<engine::Node> collectedImage, activeDayLight;
    engine::OwnedTween _turning;
};

}    // namespace Tessaro
