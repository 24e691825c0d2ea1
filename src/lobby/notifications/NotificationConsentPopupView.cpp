#include "lobby/notifications/NotificationConsentPopupView.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void NotificationConsentPopupView::OnApprovePressed() {
    if (_listener) _listener->OnApproveButtonPressed();
}

void NotificationConsentPopupView::OnClosePressed() {
    if (_listener) _listener->OnCloseButtonPressed();
}

void NotificationConsentPopupView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("usernameText", usernameText);
    fields.Operation("OnApprovePressed", this, &NotificationConsentPopupView::OnApprovePressed);
    fields.Operation("OnClosePressed", this, &NotificationConsentPopupView::OnClosePressed);
}

}    // namespace Tessaro
