#include "shell/screens/BackgroundView.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void BackgroundView::ShowSpecialView() { specialView->SetActive(true); }
void BackgroundView::HideSpecialView() { specialView->SetActive(false); }

void BackgroundView::ShowOptionalView() {
    defaultView->SetActive(false);
    specialView->SetActive(false);
    optionalView->SetActive(true);
}

void BackgroundView::SetDefaultBackgroundTheme(const engine::SpritePtr& sprite) {
    defaultBackground->SetSprite(sprite);
}
void BackgroundView::SetSpecialBackgroundTheme(const engine::SpritePtr& sprite) {
    specialBackground->SetSprite(sprite);
}
void BackgroundView::SetOptionalBackgroundTheme(const engine::SpritePtr& sprite) {
    optionalBackground->SetSprite(sprite);
}

void BackgroundView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("defaultView", defaultView);
    fields.Link("specialView", specialView);
    fields.Link("optionalView", optionalView);
    fields.Link("defaultBackground", defaultBackground);
    fields.Link("specialBackground", specialBackground);
    fields.Link("optionalBackground", optionalBackground);
}

}    // namespace Tessaro
