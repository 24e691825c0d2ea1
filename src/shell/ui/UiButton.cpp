#include "shell/ui/UiButton.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void UiButton::Describe(engine::Fields& fields) {
    ButtonBase::Describe(fields);
    fields.Link("image", image, engine::Need::Optional);
    fields.Value("clickSoundEnabled", clickSoundEnabled, engine::Need::Optional);
    fields.Value("disabledTint", _disabledTint, engine::Need::Optional);
    fields.Listeners("onClick", onClick);
    fields.Operation("OpenInteraction", this, &UiButton::OpenInteraction);
    fields.Operation("CloseInteraction", this, &UiButton::CloseInteraction);
}

void UiButton::TakeShown() {
    if (!image) image = GetNode().Get<engine::Image>();
    if (!image) return;
    _defaultTint = image->GetColor();
    if (!defaultSprite) defaultSprite = image->GetSprite();
}

void UiButton::OnInteractChanged(bool interactable) {
    if (!image) return;
    image->SetHittable(interactable);
    image->SetColor(interactable ? _defaultTint : _disabledTint);
}

}  // namespace Tessaro
