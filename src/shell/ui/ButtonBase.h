#pragma once
#include <optional>

#include "engine/base/event.h"
#include "engine/input/pointer.h"
#include "engine/render/sprite.h"

namespace Tessaro {

// What all buttons share: how they look under the pointer, when they can be clicked, whether a click was meant, and one
// event for every click. If a view file leaves out the default sprite and colour, those shown at first are taken, and
// the others follow from them.
class ButtonBase : public engine::Component,
                   public engine::PointerDownHandler,
                   public engine::PointerUpHandler,
                   public engine::PointerEnterHandler,
                   public engine::PointerExitHandler,
                   public engine::PointerClickHandler {
public:
    static inline engine::SharedEvent<> OnButtonClicked;    // after each click of any of them
    static constexpr double TimeToLook = 0.4;               // seconds
    static constexpr double LongestDoublePress = 0.8;       // of slow hands, where the second half would cost something

    bool IsInteractable() const { return _interactable; }
    void SetInteractable(bool interactable);
    void SetFreeze(bool freeze);    // looks disabled and doesn't move, but can still be clicked
    // For a button that appears unasked or changes its meaning: a press right now was meant for what the player saw
    // there before.
    void GiveTimeToLook(double seconds = TimeToLook);

    void SetSprites(engine::SpritePtr normal, engine::SpritePtr pressed);    // shown from the next change on
    // Shown at once.
    void ChangeSprites(engine::SpritePtr normal, engine::SpritePtr pressed, engine::SpritePtr disabled);
    void SetDefaultSprite(engine::SpritePtr sprite);

    void SetDefaultColor();
    void SetHoverColor();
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
    explicit ButtonBase(engine::Vec2 pressedOffset) : pressedOffset(pressedOffset) {}

    // Fills in what the view file left out, and applies the first look. Every operation calls it first, as a hidden
    // button may be used before it is created.
    void Prepare();
    virtual void FillIn();
    template <class Picture> void TakeLook(const Picture& picture) {
        if (!defaultSprite) defaultSprite = picture.GetSprite();
        if (!defaultColor) defaultColor = picture.GetColor();
    }

    virtual engine::SpritePtr GetDefaultSprite() const { return defaultSprite; }
    virtual engine::SpritePtr GetPressedSprite() const { return pressedSprite; }
    virtual engine::SpritePtr GetDisabledSprite() const { return disabledSprite; }
    virtual void OnInteractChanged(bool interactable) = 0;
    virtual void SetSprite(const engine::SpritePtr& sprite) = 0;
    virtual void SetColor(engine::Color color) = 0;
    virtual void OnClicked() = 0;

    engine::SpritePtr defaultSprite, pressedSprite, disabledSprite;
    std::optional<engine::Color> defaultColor, hoveredColor;    // both set by Prepare

private:
    bool IsLive() const { return _interactable && !_freeze; }
    void EndPress();
    void MoveIcon(engine::Vec2 way);

    engine::Ref<engine::Node> iconHolder;    // moves down with the button
    engine::Vec2 pressedOffset;
    bool _interactable = true, _freeze = false;

    bool _isPrepared = false;
    bool _inside = false;
    bool _isPressed = false;
    bool _isMeant = true;      // the latest press
    double _isNewUntil = 0;    // in SeenTime: a press before this was meant for what was here earlier
};

void GiveTimeToLook(const engine::Node& node, double seconds = ButtonBase::TimeToLook);    // to all buttons on it

}    // namespace Tessaro
