#include "shell/ui/ButtonBase.h"

#include "engine/base/clock.h"
#include "engine/scene/fields.h"

namespace Tessaro {

void ButtonBase::Describe(engine::Fields& fields) {
    fields.Value("defaultSprite", defaultSprite, engine::Need::Optional);
    fields.Value("pressedSprite", pressedSprite, engine::Need::Optional);
    fields.Value("disabledSprite", disabledSprite, engine::Need::Optional);
    fields.Value("defaultColor", defaultColor, engine::Need::Optional);
    fields.Value("hoveredColor", hoveredColor, engine::Need::Optional);
    fields.Value("interactable", _interactable, engine::Need::Optional);
    fields.Link("iconHolder", iconHolder, engine::Need::Optional);
    fields.Value("pressedOffset", pressedOffset, engine::Need::Optional);
    fields.Operation("SetDefaultColor", this, &ButtonBase::SetDefaultColor);
    fields.Operation("SetHoverColor", this, &ButtonBase::SetHoverColor);
    fields.Operation("OnHoverStarted", this, &ButtonBase::OnHoverStarted);
    fields.Operation("OnHoverEnded", this, &ButtonBase::OnHoverEnded);
    fields.Operation("SetInteractable", this, &ButtonBase::SetInteractable);
}

void ButtonBase::Prepare() {
    if (std::exchange(_isPrepared, true)) return;
    FillIn();
    if (!_interactable) OnInteractChanged(false);
    SetSprite(_interactable ? GetDefaultSprite() : GetDisabledSprite());
}

void ButtonBase::FillIn() {
    if (!pressedSprite) pressedSprite = defaultSprite;
    if (!disabledSprite) disabledSprite = defaultSprite;
    if (!defaultColor) defaultColor = engine::Color(1, 1, 1, 1);
    if (!hoveredColor)
        hoveredColor =
            engine::Color(defaultColor->r * 0.75f, defaultColor->g * 0.75f, defaultColor->b * 0.75f, defaultColor->a);
}

void ButtonBase::OnDisabled() {
    if (!_isPressed) return;    // hidden under the finger, it hears no more of it
    SetSprite(GetDefaultSprite());
    EndPress();
}

// --- what is set

void ButtonBase::SetDefaultColor() {
    Prepare();
    SetColor(*defaultColor);
}

void ButtonBase::SetHoverColor() {
    Prepare();
    SetColor(*hoveredColor);
}

void ButtonBase::SetInteractable(bool interactable) {
    Prepare();
    if (interactable && _interactable) return;    // it keeps its highlight, and a press under way
    EndPress();
    SetDefaultColor();
    _interactable = interactable;
    OnInteractChanged(interactable);
    SetSprite(interactable ? GetDefaultSprite() : GetDisabledSprite());
}

void ButtonBase::SetFreeze(bool freeze) {
    Prepare();
    EndPress();
    SetDefaultColor();
    _freeze = freeze;
    SetSprite(freeze ? GetDisabledSprite() : GetDefaultSprite());
}

void ButtonBase::SetSprites(engine::SpritePtr normal, engine::SpritePtr pressed) {
    Prepare();
    defaultSprite = std::move(normal);
    pressedSprite = std::move(pressed);
}

void ButtonBase::ChangeSprites(engine::SpritePtr normal, engine::SpritePtr pressed, engine::SpritePtr disabled) {
    SetSprites(std::move(normal), std::move(pressed));
    disabledSprite = std::move(disabled);
    SetSprite(defaultSprite);
}

void ButtonBase::SetDefaultSprite(engine::SpritePtr sprite) {
    Prepare();
    defaultSprite = std::move(sprite);
}

// --- the pointer

void ButtonBase::OnPointerDown(const engine::PointerEvent&) {
    _isMeant = engine::clock.SeenTime() >= _isNewUntil;
    if (!IsLive()) return;
    SetDefaultColor();
    SetSprite(GetPressedSprite());
    if (!std::exchange(_isPressed, true)) MoveIcon(pressedOffset);
}

void ButtonBase::EndPress() {
    if (std::exchange(_isPressed, false)) MoveIcon(pressedOffset * -1);
}

// From where it is: the screen may change its size under the finger.
void ButtonBase::MoveIcon(engine::Vec2 way) {
    if (iconHolder) iconHolder->SetLocalPosition(iconHolder->LocalPosition() + engine::Vec3{way, 0});
}

void ButtonBase::OnPointerUp(const engine::PointerEvent&) {
    if (!IsLive()) return;
    if (_inside) SetHoverColor();
    SetSprite(GetDefaultSprite());
    EndPress();
}

void ButtonBase::OnPointerEnter(const engine::PointerEvent&) {
    if (!IsLive()) return;
    _inside = true;
    SetHoverColor();
}

void ButtonBase::OnPointerExit(const engine::PointerEvent&) {
    if (!IsLive()) return;
    _inside = false;
    SetDefaultColor();
}

void ButtonBase::OnPointerClick(const engine::PointerEvent&) {
    if (!_interactable || !_isMeant) return;
    OnClicked();
    OnButtonClicked.Raise();
}

void ButtonBase::GiveTimeToLook(double seconds) {
    _isMeant = false;
    _isNewUntil = engine::clock.SeenTime() + seconds;
}

void GiveTimeToLook(const engine::Node& node, double seconds) {
    for (ButtonBase* button : node.GetAllInChildren<ButtonBase>()) button->GiveTimeToLook(seconds);
}

}    // namespace Tessaro
