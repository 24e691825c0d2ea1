#pragma once
#include "engine/motion/tween.h"

namespace Tessaro {

// The endless pulse of the button that leads on in a tournament.
inline engine::Motion ButtonPulse(engine::Node& button) {
    constexpr float grown = 1.1f, seconds = 0.4f;
    return engine::ScaleTo(button, {grown, grown, 1}, seconds)
        .With(engine::Easing::Linear)
        .Loops(engine::Motion::Endless, engine::LoopKind::BackAndForth);
}

}    // namespace Tessaro
