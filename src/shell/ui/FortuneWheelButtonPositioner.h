#pragma once
#include "engine/ui/rectangle.h"
#include "shell/ui/ScreenHandler.h"

namespace Tessaro {

// Moves the menu's wheel buttons further in on wide screens.
class FortuneWheelButtonPositioner : public ScreenListener<engine::Component, IScreenSizeListener, ISafeAreaListener> {
public:
    void Describe(engine::Fields& fields) override;
    void OnScreenSizeChanged(engine::Vec2) override { LayOutAgain(); }
    void OnSafeAreaChanged(const engine::Rect&) override { LayOutAgain(); }

private:
    void LayOutAgain();
    engine::Routine LayOut();

    engine::Ref<engine::Rectangle> fortuneWheelButton, superWheelButton;
};

}    // namespace Tessaro
