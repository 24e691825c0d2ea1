#pragma once
#include "engine/render/sprite_renderer.h"
#include "shell/ui/ScreenHandler.h"

namespace Tessaro {

// Stretches a sliced or tiled sprite of its node over the whole screen.
class SpriteSizer : public ScreenListener<engine::Component, IScreenResolutionListener, IScreenPtoUListener> {
public:
    void OnCreated() override;
    void OnScreenResolutionChanged(int screenWidth, int screenHeight) override;
    void OnScreenPixelToUnitRatioChanged(float pixelToUnitRatio) override;

private:
    engine::SpriteRenderer* _spriteRenderer = nullptr;
    engine::Vec2 _screenResolution;
};

}    // namespace Tessaro
