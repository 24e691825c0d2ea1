/*
 * Gives a button an on and an off state, each with its own sprites. A click ends in Toggle, which
 * flips the state, tells the listeners and then draws.
 */
#include "shell/ui/ToggleButton.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void ToggleButton::Describe(engine::Fields& fields) {
    ButtonBase::Describe(fields);
    fields.Value("offImage", offImage);
    fields.Value("offImagePressed", offImagePressed, engine::Need::Optional);
    fields.Value("offImageDisabled", offImageDisabled, engine::Need::Optional);
    fields.Value("on", on, engine::Need::Optional);
    fields.Listeners("onToggle", onToggle);
    fields.Operation("Toggle", this, &ToggleButton::Toggle);
}

void ToggleButton::FillIn() {
    ButtonBase::FillIn();
    // For the off state offImage alone is enough, as it stands in for the other two.
    if (!offImagePressed) offImagePressed = offImage;
    if (!offImageDisabled) offImageDisabled = offImage;
}

void ToggleButton::SetValue(bool value) {
    Prepare();
    on = value;
    SetSprite(GetDefaultSprite());
}

void ToggleButton::Toggle() {
    Prepare();
    on = !on;
    // Listeners already see the new Value(). The sprite is chosen after them, so it also fits if
    // one of them calls SetValue.
    onToggle.Raise(on);
    SetSprite(GetDefaultSprite());
}

}    // namespace Tessaro
