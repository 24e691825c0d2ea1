#pragma once
#include "engine/ui/rectangle.h"
#include "shell/ui/ScreenHandler.h"

namespace Tessaro {

// Keeps a direct child of the screen's rectangle within the safe area.
class UiSafeAreaPositioner : public ScreenListener<engine::Component, IScreenResolutionListener, ISafeAreaListener> {
public:
    // Snap puts the anchors on the safe area's edges, Push moves the rectangle by what is taken, Enlarge stretches it.
    enum class Constraint { None = 0, Snap = 1, Push = 2, Enlarge = 3 };
    enum class HorizontalConstraint { Left = 0, Right = 1, LeftAndRight = 2 };
    enum class VerticalConstraint { Up = 0, Down = 1, UpAndDown = 2 };

    void Describe(engine::Fields& fields) override;
    void OnCreated() override;
    void OnScreenResolutionChanged(int screenWidth, int screenHeight) override;
    void OnSafeAreaChanged(const engine::Rect& safeArea) override;

private:
    Constraint horizontalConstraintType = Constraint::Snap;
    HorizontalConstraint horizontalConstraint = HorizontalConstraint::LeftAndRight;
    Constraint verticalConstraintType = Constraint::Snap;
    VerticalConstraint verticalConstraint = VerticalConstraint::UpAndDown;

    engine::Rectangle* _rectTm = nullptr;
    engine::Vec2 _defaultAnchorMin, _defaultAnchorMax;
    int _screenWidth = 0, _screenHeight = 0;
};

const engine::EnumNames& NamesOf(UiSafeAreaPositioner::Constraint);
const engine::EnumNames& NamesOf(UiSafeAreaPositioner::HorizontalConstraint);
const engine::EnumNames& NamesOf(UiSafeAreaPositioner::VerticalConstraint);

}    // namespace Tessaro
