#include "shell/ui/FortuneWheelButtonPositioner.h"

#include <algorithm>
#include <cmath>

#include "engine/device/screen.h"
#include "engine/scene/fields.h"
#include "shell/logging/Logger.h"

namespace Tessaro {

void FortuneWheelButtonPositioner::Describe(engine::Fields& fields) {
    fields.Link("fortuneWheelButton", fortuneWheelButton, engine::Need::Optional);
    fields.Link("superWheelButton", superWheelButton, engine::Need::Optional);
}

void FortuneWheelButtonPositioner::LayOutAgain() {
    StopRoutines();
    StartRoutine(LayOut());
}

engine::Routine FortuneWheelButtonPositioner::LayOut() {
    co_await engine::NextFrame{};
    const float aspectRatio = static_cast<float>(engine::screen.width) / static_cast<float>(engine::screen.height);
    Logger::Info("aspectRatio{0}", aspectRatio);
    const float narrowness = (aspectRatio - 1.33f) / -2.4f + 0.33f;
    const float wide = narrowness < 0 ? -1 : std::min(narrowness, 0.33f) * 3 - 1;    // -1 is the widest, 0 is 4:3
    const float pivot = (std::pow(wide, 5.f) + 1) * 0.33f + 0.07f;
    for (const auto& button : {fortuneWheelButton, superWheelButton})
        if (button) button->SetPivot({pivot, 0.5f});
}

}    // namespace Tessaro
