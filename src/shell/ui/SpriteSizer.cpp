/*
 * Sizes the node's sprite to the screen when ScreenHandler reports a change. The resolution
 * arrives before the ratio, and the size is set on the ratio.
 */
#include "shell/ui/SpriteSizer.h"

namespace Tessaro {

void SpriteSizer::OnCreated() { _spriteRenderer = GetNode().Get<engine::SpriteRenderer>(); }

void SpriteSizer::OnScreenResolutionChanged(int screenWidth, int screenHeight) {
    _screenResolution = {static_cast<float>(screenWidth), static_cast<float>(screenHeight)};
}

void SpriteSizer::OnScreenPixelToUnitRatioChanged(float pixelToUnitRatio) {
    if (!_spriteRenderer || pixelToUnitRatio == 0) return;
    if (_spriteRenderer->Drawing() == engine::SpriteDrawing::Simple) return;
    // 1920 pixels at 100 pixels per unit become 19.2 units.
    _spriteRenderer->SetSize(_screenResolution * (1 / pixelToUnitRatio));
}

}    // namespace Tessaro
