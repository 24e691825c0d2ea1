#include "shell/ui/AnimCurve.h"

#include <cmath>

#include "engine/scene/fields.h"

namespace Tessaro {

void AnimCurve::Describe(engine::Fields& fields) {
    fields.Value("animationCurve", animationCurve);
    fields.Value("timeScale", timeScale, engine::Need::Optional);
}

void AnimCurve::OnUpdate(float seconds) {
    const float length = animationCurve.Length();
    if (length > 0) _currentTime = std::fmod(_currentTime + seconds * timeScale, length);
}

}    // namespace Tessaro
