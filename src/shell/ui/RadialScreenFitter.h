#pragma once
#include "shell/ui/ScreenHandler.h"

namespace Tessaro {

// Makes the items of its node's carousel smaller on wide screens, which are less high.
class RadialScreenFitter : public ScreenListener<engine::Component, IScreenSizeListener> {
public:
    void OnScreenSizeChanged(engine::Vec2 size) override;
    void Describe(engine::Fields& fields) override;

private:
    float referenceAspect = 1.77f, minClampValue = 1.77f, maxClampValue = 2.1f, diffMultiplier = 0.6f;
};

}    // namespace Tessaro
