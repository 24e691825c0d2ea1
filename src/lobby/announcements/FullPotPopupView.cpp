#include "lobby/announcements/FullPotPopupView.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void FullPotPopupView::OnClosePressed() {
    if (_listener) _listener->OnClose();
}

void FullPotPopupView::OnFindTablePressed() {
    if (_listener) _listener->OnFindTable();
}

void FullPotPopupView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Operation("OnClosePressed", this, &FullPotPopupView::OnClosePressed);
    fields.Operation("OnFindTablePressed", this, &FullPotPopupView::OnFindTablePressed);
}

}    // namespace Tessaro
