#include "lobby/feedback/FeedbackPopupView.h"

#include "engine/scene/fields.h"
#include "shell/ui/UiButton.h"

namespace Tessaro {

void FeedbackPopupView::SetContent(const std::string& userMail) {
    emailInput->SetText(userMail);
    emailInput->SetEnabled(userMail.empty());
    emailBackground->SetSprite(userMail.empty() ? typedEmailSprite : knownEmailSprite);
    messageInput->SetText("");
    SetSendable(false);
}

void FeedbackPopupView::OnInputChanged() {
    SetSendable(_listener && _listener->ValidateMailAndMessage(emailInput->GetText(), messageInput->GetText()));
}

void FeedbackPopupView::OnSendPressed() {
    SetSendable(false);
    if (_listener) _listener->OnSendFeedbackPressed();
}

void FeedbackPopupView::SetSendable(bool isSendable) {
    sendButton->SetInteractable(isSendable);
    sendIcon->SetColor(sendLabel->GetColor());
}

void FeedbackPopupView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("emailInput", emailInput);
    fields.Link("messageInput", messageInput);
    fields.Link("emailBackground", emailBackground);
    fields.Value("typedEmailSprite", typedEmailSprite);
    fields.Value("knownEmailSprite", knownEmailSprite);
    fields.Link("sendButton", sendButton);
    fields.Link("sendLabel", sendLabel);
    fields.Link("sendIcon", sendIcon);
    fields.Operation("OnInputChanged", this, &FeedbackPopupView::OnInputChanged);
    fields.Operation("OnSendPressed", this, &FeedbackPopupView::OnSendPressed);
    fields.Operation("OnClosePressed", _listener, &IFeedbackListener::OnPopupCloseButtonPressed);
}

}    // namespace Tessaro
