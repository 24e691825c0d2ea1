#include "web_api/terms/LegalPopupView.h"

#include "engine/base/format.h"
#include "engine/scene/fields.h"

namespace Tessaro {

// The message has markup like <link="...">: a link from the server must not be able to end the tag.
static std::string WithoutMarkCharacters(const std::string& link) {
    std::string safe;
    for (const char character : link) {
        if (character == '"') safe += "%22";
        else if (character == '<') safe += "%3C";
        else if (character == '>') safe += "%3E";
        else safe += character;
    }
    return safe;
}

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
    messageText->SetText(
        engine::Format(messageText->GetText(), WithoutMarkCharacters(ppLink), WithoutMarkCharacters(tosLink)));
}

void LegalPopupView::ActivateCorvanePp() {
    legalPanel->SetActive(false);
    corvanePpPanel->SetActive(true);
}

}    // namespace Tessaro
