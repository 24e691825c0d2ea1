#include "shell/ui/UiButton.h"

namespace Tessaro {

void UiButton::Describe(engine::Fields& fields) {
    ImageFace::Describe(fields);
    fields.Value("clickSoundEnabled", clickSoundEnabled, engine::Need::Optional);
    fields.Value("disabledTint", disabledTint, engine::Need::Optional);
    fields.Listeners("onClick", onClick);
    fields.Operation("OpenInteraction", this, &UiButton::OpenInteraction);
    fields.Operation("CloseInteraction", this, &UiButton::CloseInteraction);
}

void UiButton::OnInteractChanged(bool interactable) {
    ImageFace::OnInteractChanged(interactable);
    ShowTint();
}

}  // namespace Tessaro
