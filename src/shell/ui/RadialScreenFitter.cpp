/*
 * Translates the aspect of the screen into the smallest and largest scale of the carousel on the
 * same node, replacing the values that were set there.
 */
#include "shell/ui/RadialScreenFitter.h"

#include "engine/device/screen.h"
#include "engine/scene/fields.h"
#include "shell/ui/RadialScrollView.h"

namespace Tessaro {

void RadialScreenFitter::Describe(engine::Fields& fields) {
    fields.Value("referenceAspect", referenceAspect, engine::Need::Optional);
    fields.Value("minClampValue", minClampValue, engine::Need::Optional);
    fields.Value("maxClampValue", maxClampValue, engine::Need::Optional);
    fields.Value("diffMultiplier", diffMultiplier, engine::Need::Optional);
}

void RadialScreenFitter::OnScreenSizeChanged(engine::Vec2) {
    auto* carousel = GetNode().Get<RadialScrollView>();
    if (!carousel || engine::screen.height == 0) return;
    const float aspect = static_cast<float>(engine::screen.width) / static_cast<float>(engine::screen.height);
    // An aspect of 2.0 gives (2.0 - 1.77) * 0.6 = 0.138, so the scales become 0.562 and 0.862. Up
    // to 1.77 they stay 0.7 and 1.
    const float wider = (std::clamp(aspect, minClampValue, maxClampValue) - referenceAspect) * diffMultiplier;
    carousel->SetMinScale(0.7f - wider);
    carousel->SetMaxScale(1 - wider);
    // The setters only store the scales; this applies them.
    carousel->Scroll();
}

}    // namespace Tessaro
