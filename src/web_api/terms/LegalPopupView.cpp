/*
 * Shows the terms popup: it puts texts and links into the scene's nodes and passes presses on to
 * the listener. The view decides nothing itself. The controller calls SetMessage and then
 * SetTosAndPpLinks, or ActivateCorvanePp alone.
 */
#include "web_api/terms/LegalPopupView.h"

#include "engine/base/format.h"
#include "engine/scene/fields.h"
#include "shell/ui/RichTextLinkOpener.h"

namespace Tessaro {

void LegalPopupView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("legalPanel", legalPanel);
    fields.Link("corvanePpPanel", corvanePpPanel);
    fields.Link("titleText", titleText);
    fields.Link("messageText", messageText);
    fields.Operation("OnAcceptButtonPressed", _listener, &ILegalListener::OnAcceptButtonPressed);
    fields.Operation("OnCloseButtonPressed", _listener, &ILegalListener::OnCloseButtonPressed);
    fields.Operation("OnLinkButtonClicked", _listener, &ILegalListener::OnLinkButtonClicked);
}

void LegalPopupView::SetMessage(const std::string& title, const std::string& message) {
    titleText->SetText(title);
    messageText->SetText(message);
}

void LegalPopupView::SetTosAndPpLinks(const std::string& tosLink, const std::string& ppLink) {
    // The text on screen serves as the pattern, so its placeholders are gone after one call. To
    // change the links, call SetMessage again first. Privacy goes in before terms, the reverse of
    // the parameters' order.
    messageText->SetText(engine::Format(messageText->GetText(), LinkAddress(ppLink), LinkAddress(tosLink)));
}

void LegalPopupView::ActivateCorvanePp() {
    legalPanel->SetActive(false);
    corvanePpPanel->SetActive(true);
}

}    // namespace Tessaro
