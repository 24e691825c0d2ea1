#pragma once
#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace Tessaro {

// For a rectangle that fills the safe area with a layout that needs a whole screen's width. Where notches leave less,
// it is scaled down and made so much larger that it still fills the area.
class NarrowAreaFitter : public engine::Component {
public:
    void OnLateUpdate(float seconds) override;
    void Describe(engine::Fields& fields) override;

private:
    float leastWidth = 1280;
    engine::Vec2 _fittedTo;
};

}    // namespace Tessaro
