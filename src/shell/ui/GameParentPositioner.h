#pragma once
#include "shell/ui/ScreenHandler.h"

namespace Tessaro {

// Moves its node to the middle of the safe area: the table's root, or with `inInterface` a canvas node, which moves
// only sideways, to stay beside the rack.
class GameParentPositioner : public ScreenListener<engine::Component, IScreenSizeListener, ISafeAreaListener> {
public:
    void OnScreenSizeChanged(engine::Vec2 size) override;
    void OnSafeAreaChanged(const engine::Rect& safeArea) override;
    void Describe(engine::Fields& fields) override;

private:
    void Redraw();

    bool inInterface = false;
    float _screenWidth = 0, _screenHeight = 0;    // of the safe area, in the world
    engine::Rect _safeArea;
};

}    // namespace Tessaro
