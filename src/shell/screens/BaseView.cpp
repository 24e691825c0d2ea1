#include "shell/screens/BaseView.h"

#include "engine/assets/assets.h"
#include "engine/scene/fields.h"

namespace Tessaro {

void BaseView::Show() { GetNode().SetActive(true); }
void BaseView::Hide() { GetNode().SetActive(false); }
void BaseView::Dispose() { engine::Release(&GetNode()); }

void BaseView::ApplyTheme(ThemeType theme) {
    for (const auto& applier : ThemeEntryBaseHelper::GetThemeByType(themeAppliers, theme)) {
        applier->Activate();
        applier->StartAnimations();
    }
}

void BaseView::Describe(engine::Fields& fields) {
    fields.Links("themeAppliers", themeAppliers, engine::Need::Optional);
}

}    // namespace Tessaro
