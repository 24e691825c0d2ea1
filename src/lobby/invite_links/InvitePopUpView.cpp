#include "lobby/invite_links/InvitePopUpView.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void InvitePopUpView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("linkArea", linkArea);
    fields.Link("withoutLink", withoutLink);
    fields.Link("linkText", linkText);
    fields.Link("copyText", copyText);
    fields.Link("chipTextImage", chipTextImage);
    fields.Link("titleImage", titleImage);
    fields.Value("chipTextTr", chipTextTr);
    fields.Value("chipTextEn", chipTextEn);
    fields.Value("titleTr", titleTr);
    fields.Value("titleEn", titleEn);
    fields.Operation("OnInvite", _listener, &IInvitePopUpListener::OnInviteButtonPressed);
    fields.Operation("OnCopy", _listener, &IInvitePopUpListener::OnCopyButtonPressed);
    fields.Operation("OnClose", _listener, &IInvitePopUpListener::OnCloseButtonPressed);
}

void InvitePopUpView::SetLink(const std::string& link) {
    linkArea->SetActive(!link.empty());
    withoutLink->SetActive(link.empty());
    linkText->SetText(link);
}

void InvitePopUpView::SetImagesByLanguage(const std::string& languageCode) {
    const bool isTurkish = languageCode == "tr";
    chipTextImage->SetSprite(isTurkish ? chipTextTr : chipTextEn);
    titleImage->SetSprite(isTurkish ? titleTr : titleEn);
}

}    // namespace Tessaro
