/*
 * Puts the gift's amount into the popup's two localized texts and passes the claim press on to the
 * listener.
 */
#include "lobby/announcements/RepublicDayAnnouncementPopup.h"

#include "engine/scene/fields.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void RepublicDayAnnouncementPopup::SetAmount(std::int64_t amount) {
    // Formatted once, so the button and the description show the same number.
    const std::string number = Util::NumberToString(amount);
    buttonText->SetText(Util::Localized("republic_day_popup_button_text", number));
    descriptionText->SetText(Util::Localized("republic_day_popup_description_text", number));
}

void RepublicDayAnnouncementPopup::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("buttonText", buttonText);
    fields.Link("descriptionText", descriptionText);
    fields.Operation("OnClaimPressed", _listener, &IRepublicDayAnnouncementListener::OnClaimButtonPressed);
}

}    // namespace Tessaro
