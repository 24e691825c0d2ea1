#include "engine/frame.h"

#include "engine/async/main_thread.h"
#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "engine/motion/moving.h"
#include "engine/scene/scenes.h"
#include "engine/ui/rectangle.h"

namespace engine {

void StepFrame(double seconds) {
    if (clock.IsInHand()) clock.Advance(seconds);
    clock.NextFrame(seconds);
    const float delta = static_cast<float>(clock.Delta());

    input.Dispatch();
    mainThread.RunPosted();
    scenes.Dispatch();
    scenes.Update(delta);
    scenes.StepRoutines();
    StepMotion();
    scenes.LateUpdate(delta);
    RunLayout();
    scenes.StepEndOfFrame();
    scenes.FreeDestroyed();
}

}  // namespace engine
