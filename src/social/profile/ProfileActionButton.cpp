#include "social/profile/ProfileActionButton.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void ProfileActionButton::Describe(engine::Fields& fields) {
    UiTabButton::Describe(fields);
    fields.Link("icon", icon);
    fields.Link("caption", caption);
    fields.Value("enabledColor", enabledColor);
    fields.Value("disabledColor", disabledColor);
    fields.Value("selectedIconColor", selectedIconColor);
    fields.Value("selectedCaptionColor", selectedCaptionColor);
}

void ProfileActionButton::SetFace(const engine::SpritePtr& sprite, const std::string& captionKey) {
    if (sprite) icon->SetSprite(sprite);
    caption->SetKey(captionKey);
}

void ProfileActionButton::OnInteractChanged(bool interactable) {
    UiTabButton::OnInteractChanged(interactable);
    icon->SetColor(interactable ? enabledColor : disabledColor);
    caption->SetColor(interactable ? enabledColor : disabledColor);
}

void ProfileActionButton::Select() {
    UiTabButton::Select();
    icon->SetColor(selectedIconColor);
    caption->SetColor(selectedCaptionColor);
}

}    // namespace Tessaro
