/*
 * Ties the popup's two presses to the listener's close and find-table calls, on top of the base
 * view's fields.
 */
#include "lobby/announcements/FullPotPopupView.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void FullPotPopupView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Operation("OnClosePressed", _listener, &IFullPotPopupListener::OnClose);
    fields.Operation("OnFindTablePressed", _listener, &IFullPotPopupListener::OnFindTable);
}

}    // namespace Tessaro
