#include "shell/ui/UiButton.h"

namespace Tessaro {

void UiButton::Describe(engine::Fields& fields) {
    ImageFace::Describe(fields);
    fields.Value("clickSoundEnabled", clickSoundEnabled, engine::Need::Optional);
    fields.Value("disabledTint", disabledTint, engine::Need::Optional);
    fields.Link("label", label, engine::Need::Optional);
    fields.Value("disabledLabelColor", disabledLabelColor, engine::Need::Optional);
    fields.Listeners("onClick", onClick);
    fields.Operation("OpenInteraction", this, &UiButton::OpenInteraction);
    fields.Operation("CloseInteraction", this, &UiButton::CloseInteraction);
}

void UiButton::OnInteractChanged(bool interactable) {
    ImageFace::OnInteractChanged(interactable);
    ShowTint();
    ShowLabel();
}

void UiButton::ShowLabel() {
    if (!label || !disabledLabelColor || IsInteractable() != _labelColors.has_value()) return;
    if (!_labelColors) {
        _labelColors = {label->GetColor(), label->Shadow()};
        label->SetColor(*disabledLabelColor);
        label->SetShadow({0, 0, 0, 0});
    } else {
        label->SetColor(_labelColors->first);
        label->SetShadow(_labelColors->second);
        _labelColors.reset();
    }
}

}    // namespace Tessaro
