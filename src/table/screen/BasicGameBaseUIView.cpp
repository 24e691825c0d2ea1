#include "table/screen/BasicGameBaseUIView.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void BasicGameBaseUIView::Hide() {
    premiumView->SetActive(false);
    backgroundView->HideSpecialView();
    BaseView::Hide();
}

void BasicGameBaseUIView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("premiumView", premiumView);
    fields.Link("backgroundView", backgroundView);
}

}    // namespace Tessaro
