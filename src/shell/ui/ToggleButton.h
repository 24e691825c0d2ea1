#pragma once
#include "engine/scene/listeners.h"
#include "shell/ui/ButtonBase.h"

namespace Tessaro {

// A button that a click turns on or off. The default, pressed and disabled sprites are those for on.
class ToggleButton : public ButtonBase {
public:
    using ToggleEvent = engine::Listeners<bool>;
    ToggleEvent onToggle;

    bool Value() const { return on; }
    void SetValue(bool value);    // no event
    void Toggle();

    void Describe(engine::Fields& fields) override;

protected:
    using ButtonBase::ButtonBase;
    void FillIn() override;
    engine::SpritePtr GetDefaultSprite() const override { return on ? defaultSprite : offImage; }
    engine::SpritePtr GetPressedSprite() const override { return on ? pressedSprite : offImagePressed; }
    engine::SpritePtr GetDisabledSprite() const override { return on ? disabledSprite : offImageDisabled; }
    void OnClicked() override { Toggle(); }

private:
    engine::SpritePtr offImage, offImagePressed, offImageDisabled;
    bool on = true;
};

}    // namespace Tessaro
