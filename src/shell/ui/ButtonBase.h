#pragma once
#include "engine/base/event.h"
#include "engine/input/pointer.h"
#include "engine/render/sprite.h"

namespace Tessaro {

// What all buttons have in common: how they look under the pointer, when they can be clicked, and one event for every click.
// Left out in a view file, the default sprite is the one that is shown at first; the pressed and the disabled one are as that.
class ButtonBase : public engine::Component, public engine::PointerDownHandler, public engine::PointerUpHandler,
                   public engine::PointerEnterHandler, public engine::PointerExitHandler, public engine::PointerClickHandler {
public:
    static inline engine::SharedEvent<> OnButtonClicked;    // after each click of any of them

    bool IsInteractable() const { return _interactable; }
    void SetInteractable(bool interactable);
    void SetFreeze(bool freeze);    // looks disabled and doesn't move, but can still be clicked

    void SetSprites(engine::SpritePtr normal, engine::SpritePtr pressed);    // shown from the next change on
    void ChangeSprites(engine::SpritePtr normal, engine::SpritePtr pressed, engine::SpritePtr disabled);    // shown at once
    void SetDefaultSprite(engine::SpritePtr sprite);

    void SetDefaultColor() { SetColor(_defaultColor); }
    void SetHoverColor() { SetColor(_hoveredColor); }
    void OnHoverStarted() { SetHoverColor(); }
    void OnHoverEnded() { SetDefaultColor(); }

    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;
    void OnPointerEnter(const engine::PointerEvent& event) override;
    void OnPointerExit(const engine::PointerEvent& event) override;
    void OnPointerClick(const engine::PointerEvent& event) override;
    void OnCreated() override { Prepare(); }
    void OnEnabled() override { SetDefaultColor(); }
    void OnDisabled() override;
    void Describe(engine::Fields& fields) override;

protected:
    engine::Color DefaultColor() const { return _defaultColor; }
    explicit ButtonBase(engine::Vec2 pressedOffset) : pressedOffset(pressedOffset) {}

    // What the view file left out, and how it looks at first. Before anything else: a hidden button is used before it is created.
    void Prepare();
    virtual void FillIn();

    virtual engine::SpritePtr GetDefaultSprite() const { return defaultSprite; }
    virtual engine::SpritePtr GetPressedSprite() const { return pressedSprite; }
    virtual engine::SpritePtr GetDisabledSprite() const { return disabledSprite; }
    virtual void OnInteractChanged(bool interactable) = 0;
    virtual void SetSprite(const engine::SpritePtr& sprite) = 0;
    virtual void SetColor(engine::Color color) = 0;
    virtual void OnClicked() = 0;

    engine::SpritePtr defaultSprite, pressedSprite, disabledSprite;

private:
    bool IsLive() const { return _interactable && !_freeze; }
    void EndPress();

    engine::Color _defaultColor{1, 1, 1, 1}, _hoveredColor{0.75f, 0.75f, 0.75f, 1};
    engine::Ref<engine::Node> iconHolder;    // moves down with the button
    engine::Vec2 pressedOffset;
    bool _interactable = true, _freeze = false;

    bool _isPrepared = false;
    bool _inside = false;
    bool _isPressed = false;
    engine::Vec3 _iconPosition;    // before the press
};

}  // namespace Tessaro
