#include "shell/ui/UiSwitchButton.h"

#include "engine/scene/fields.h"

namespace Tessaro {

using engine::Vec2;

void UiSwitchButton::Describe(engine::Fields& fields) {
    fields.Link("backgroundImage", backgroundImage);
    fields.Link("toggleIndicator", toggleIndicator);
    fields.Link("onBackgroundRect", onBackgroundRect);
    fields.Link("offBackgroundRect", offBackgroundRect);
    fields.Link("switchOnImage", switchOnImage);
    fields.Link("switchOffImage", switchOffImage);
    fields.Value("animationDuration", animationDuration, engine::Need::Optional);
    fields.Value("isOn", _isOn, engine::Need::Optional);
    fields.Operation("OnTogglePressed", this, &UiSwitchButton::OnTogglePressed);
}

void UiSwitchButton::Measure() {    // before it moves for the first time, which may be while it is hidden
    if (std::exchange(_isMeasured, true)) return;
    _indicatorOffX = toggleIndicator->AnchoredPosition().x;
    _backgroundSize = backgroundImage->Area().Size();
    if (_isOn) MoveIndicator(false);
}

void UiSwitchButton::SetIsOn(bool value) {
    if (value != _isOn) Toggle(value, /*animate=*/false);
}

void UiSwitchButton::Toggle(bool value, bool animate) {
    Measure();
    _isOn = value;
    MoveIndicator(animate);
    if (const auto callback = _onValueChanged) callback(value);    // a copy, as the callback may set another one
}

void UiSwitchButton::MoveIndicator(bool animate) {
    switchOnImage->SetActive(_isOn);
    switchOffImage->SetActive(!_isOn);
    const float x = _isOn ? -_indicatorOffX : _indicatorOffX;
    const Vec2 all = _backgroundSize, none{0, all.y};
    _moving = engine::Sequence()
                  .Join(engine::MoveAnchored(toggleIndicator->GetNode(), &Vec2::x, x, animationDuration))
                  .Join(engine::ResizeTo(onBackgroundRect->GetNode(), _isOn ? all : none, animationDuration))
                  .Join(engine::ResizeTo(offBackgroundRect->GetNode(), _isOn ? none : all, animationDuration))
                  .Start();
    if (!animate) Clear();
}

}    // namespace Tessaro
