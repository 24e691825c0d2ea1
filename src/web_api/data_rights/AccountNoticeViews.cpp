/*
 * Fills the popups that tell players about a ban, a data request, or a deleted or suspended
 * account. Each Describe ties the scene's texts and buttons to the fields and sends presses
 * straight to the listener. The views keep no state of their own beyond these links; their
 * controllers supply the contents.
 */
#include "web_api/data_rights/AccountNoticeViews.h"

#include "engine/base/format.h"
#include "engine/scene/fields.h"
#include "shell/ui/RichTextLinkOpener.h"
#include "shell/utils/Util.h"

namespace Tessaro {

// --- a ban

void BanPopupView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("messageText", messageText);
    fields.Link("closeButton", closeButton);
    fields.Link("dataRequestButton", dataRequestButton);
    fields.Operation("OnDataRequestPressed", _listener, &IBanPopupListener::OnDataRequestPressed);
    fields.Operation("OnClosePressed", _listener, &IBanPopupListener::OnClosePressed);
}

void BanPopupView::SetBanMessage(BanType type, const std::string& message) {
    // Exactly one of the two buttons is active, set anew at each call because a later ban may be
    // of another type.
    closeButton->SetActive(type == BanType::Chat);
    dataRequestButton->SetActive(type != BanType::Chat);
    messageText->SetText(message);
    Show();
    // Repeated for each message, since one can arrive while the popup is already open and others
    // have been added after it.
    GetNode().MoveLast();
}

// --- a data request

void GdprPopupView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("messageText", messageText);
    fields.Link("keshText", keshText);
    fields.Link("pinText", pinText);
    fields.Operation("OnCloseButtonClicked", _listener, &IGdprPopupListener::OnCloseButtonClicked);
}

void GdprPopupView::SetPrivacyPage(const std::string& address) {
    // The localized text holds the place for the link, so translators can put it anywhere in the
    // sentence.
    messageText->SetText(engine::Format(Util::Localized("data_request_text"), LinkAddress(address)));
}

void GdprPopupView::Fill(const std::string& kesh, const std::string& pin) {
    keshText->SetText(kesh);
    pinText->SetText(pin);
}

// --- a deleted account

void DeleteRequestPopupView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Operation("OnControlButtonClicked", _listener, &IDeleteRequestPopupListener::OnControlButtonClicked);
}

// --- a suspended account

void SuspendedPopupView::Describe(engine::Fields& fields) {
    // No operation is bound here: this popup reports no presses to a controller.
    BaseView::Describe(fields);
    fields.Link("messageText", messageText);
    fields.Link("keshText", keshText);
}

void SuspendedPopupView::Fill(const std::string& kesh, const std::string& customerServiceUrl) {
    messageText->SetText(engine::Format(Util::Localized("suspended_text"), LinkAddress(customerServiceUrl)));
    keshText->SetText(engine::Format("<color=#5B5B5B>Vantor ID:</color> {0}", kesh));
}

}    // namespace Tessaro
