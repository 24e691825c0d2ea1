#pragma once
#include "engine/motion/easing.h"
#include "engine/scene/component.h"

namespace Tessaro {

// Plays a curve over and over, for others to read.
class AnimCurve : public engine::Component {
public:
    float GetCurrentPoint() const { return animationCurve.At(_currentTime); }

    void Describe(engine::Fields& fields) override;
    void OnUpdate(float seconds) override;

private:
    engine::Curve animationCurve;
    float timeScale = 1;
    float _currentTime = 0;
};

}    // namespace Tessaro
