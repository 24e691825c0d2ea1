#pragma once
#include "engine/base/ref.h"

namespace engine {
class Text;
}

namespace Tessaro {

// The top bar, as the menu's other screens find it in the locator.
struct IChipAnimationCauser {
    virtual ~IChipAnimationCauser() = default;
    // When the bar next shows new chips, this text of the gain flies there. Then it is put back.
    virtual void ScheduleChipGainAnimation(engine::Ref<engine::Text> text) = 0;
};

}    // namespace Tessaro
