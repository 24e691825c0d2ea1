#include "lobby/notifications/NotificationConsentPopupView.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void NotificationConsentPopupView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("usernameText", usernameText);
    fields.Operation("OnApprovePressed", _listener, &INotificationConsentPopupListener::OnApproveButtonPressed);
    fields.Operation("OnClosePressed", _listener, &INotificationConsentPopupListener::OnCloseButtonPressed);
}

}    // namespace Tessaro
