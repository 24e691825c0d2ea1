#include "shell/ui/UiSafeAreaPositioner.h"

#include "engine/scene/fields.h"

namespace Tessaro {
namespace {

using Constraint = UiSafeAreaPositioner::Constraint;
using HorizontalConstraint = UiSafeAreaPositioner::HorizontalConstraint;
using VerticalConstraint = UiSafeAreaPositioner::VerticalConstraint;

// Along one axis, for what is taken before and behind the safe area.
void PushOrEnlarge(Constraint type, float& min, float& max, float before, float after) {
    if (type == Constraint::Push) {
        min += before - after;
        max += before - after;
    } else if (type == Constraint::Enlarge) {
        min -= after;
        max += before;
    }
}

}    // namespace

const engine::EnumNames& NamesOf(Constraint) {
    static const engine::EnumNames names = engine::MakeEnumNames<Constraint>({{Constraint::None, "None"},
                                                                              {Constraint::Snap, "Snap"},
                                                                              {Constraint::Push, "Push"},
                                                                              {Constraint::Enlarge, "Enlarge"}});
    return names;
}

const engine::EnumNames& NamesOf(HorizontalConstraint) {
    static const engine::EnumNames names =
        engine::MakeEnumNames<HorizontalConstraint>({{HorizontalConstraint::Left, "Left"},
                                                     {HorizontalConstraint::Right, "Right"},
                                                     {HorizontalConstraint::LeftAndRight, "LeftAndRight"}});
    return names;
}

const engine::EnumNames& NamesOf(VerticalConstraint) {
    static const engine::EnumNames names =
        engine::MakeEnumNames<VerticalConstraint>({{VerticalConstraint::Up, "Up"},
                                                   {VerticalConstraint::Down, "Down"},
                                                   {VerticalConstraint::UpAndDown, "UpAndDown"}});
    return names;
}

void UiSafeAreaPositioner::Describe(engine::Fields& fields) {
    fields.Value("horizontalConstraintType", horizontalConstraintType, engine::Need::Optional);
    fields.Value("horizontalConstraint", horizontalConstraint, engine::Need::Optional);
    fields.Value("verticalConstraintType", verticalConstraintType, engine::Need::Optional);
    fields.Value("verticalConstraint", verticalConstraint, engine::Need::Optional);
}

void UiSafeAreaPositioner::OnCreated() {
    _rectTm = &engine::Rectangle::Of(GetNode());
    _defaultAnchorMin = _rectTm->AnchorMin();
    _defaultAnchorMax = _rectTm->AnchorMax();
}

void UiSafeAreaPositioner::OnScreenResolutionChanged(int screenWidth, int screenHeight) {
    _screenWidth = screenWidth;
    _screenHeight = screenHeight;
}

void UiSafeAreaPositioner::OnSafeAreaChanged(const engine::Rect& safeArea) {
    if (_screenWidth == 0 || _screenHeight == 0) return;    // not measured yet
    const float width = static_cast<float>(_screenWidth), height = static_cast<float>(_screenHeight);
    const float left = safeArea.x / width, right = (width - safeArea.Right()) / width;
    const float bottom = safeArea.y / height, top = (height - safeArea.Top()) / height;
    const bool isLeft = horizontalConstraint != HorizontalConstraint::Right;
    const bool isRight = horizontalConstraint != HorizontalConstraint::Left;
    const bool isUp = verticalConstraint != VerticalConstraint::Down;
    const bool isDown = verticalConstraint != VerticalConstraint::Up;
    engine::Vec2 min = _defaultAnchorMin, max = _defaultAnchorMax;

    if (horizontalConstraintType == Constraint::Snap) {    // one side alone counts both insets as if they were equal
        if (isLeft) min.x = isRight ? left : 2 * left;
        if (isRight) max.x = isLeft ? safeArea.Right() / width : safeArea.width / width;
    }
    PushOrEnlarge(horizontalConstraintType, min.x, max.x, isLeft ? left : 0, isRight ? right : 0);
    if (verticalConstraintType == Constraint::Snap) {
        if (isDown) min.y = bottom;
        if (isUp) max.y = safeArea.Top() / height;
    }
    PushOrEnlarge(verticalConstraintType, min.y, max.y, isDown ? bottom : 0, isUp ? top : 0);
    _rectTm->SetAnchors(min, max);
}

}    // namespace Tessaro
