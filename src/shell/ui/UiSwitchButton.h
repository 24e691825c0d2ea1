#pragma once
#include <functional>

#include "engine/input/pointer.h"
#include "engine/motion/tween.h"
#include "engine/ui/rectangle.h"

namespace Tessaro {

// A switch that slides. A press moves it, without the click sound of buttons. In the view file it stands at off.
class UiSwitchButton : public engine::Component, public engine::PointerDownHandler {
public:
    bool IsOn() const { return _isOn; }
    void SetIsOn(bool value);    // at once
    void Toggle(bool value, bool animate = true);
    void OnTogglePressed() { Toggle(!_isOn); }
    // Replaces the callback.
    void ValueChanged(std::function<void(bool)> callback) { _onValueChanged = std::move(callback); }
    void Clear() { _moving->Complete(); }    // ends the movement at its target

    void OnPointerDown(const engine::PointerEvent&) override { OnTogglePressed(); }
    void OnCreated() override { Measure(); }
    void Describe(engine::Fields& fields) override;

private:
    void Measure();
    void MoveIndicator(bool animate);

    engine::Ref<engine::Rectangle> backgroundImage, toggleIndicator;
    // Of these two the current one is as wide as the background, and the other has no width.
    engine::Ref<engine::Rectangle> onBackgroundRect, offBackgroundRect;
    engine::Ref<engine::Node> switchOnImage, switchOffImage;
    float animationDuration = 0.2f;

    bool _isOn = false;
    bool _isMeasured = false;
    float _indicatorOffX = 0;    // mirrored for on
    engine::Vec2 _backgroundSize;
    std::function<void(bool)> _onValueChanged;
    engine::OwnedTween _moving;
};

}    // namespace Tessaro
