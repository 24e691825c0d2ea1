#include "shell/ui/UiButton.h"

namespace Tessaro {

void UiButton::Describe(engine::Fields& fields) {
    ImageFace::Describe(fields);
    fields.Value("clickSoundEnabled", clickSoundEnabled, engine::Need::Optional);
    fields.Value("disabledTint", _disabledTint, engine::Need::Optional);
    fields.Listeners("onClick", onClick);
    fields.Operation("OpenInteraction", this, &UiButton::OpenInteraction);
    fields.Operation("CloseInteraction", this, &UiButton::CloseInteraction);
}

void UiButton::FillIn() {
    ImageFace::FillIn();
    if (image) _defaultTint = image->GetColor();
}

void UiButton::OnInteractChanged(bool interactable) {
    ImageFace::OnInteractChanged(interactable);
    SetColor(interactable ? _defaultTint : _disabledTint);
}

}  // namespace Tessaro
