#include "lobby/invite_links/InvitePopUpView.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void InvitePopUpView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("linkArea", linkArea);
    fields.Link("linkText", linkText);
    fields.Link("chipTextImage", chipTextImage);
    fields.Link("titleImage", titleImage);
    fields.Value("chipTextTr", chipTextTr);
    fields.Value("chipTextEn", chipTextEn);
    fields.Value("titleTr", titleTr);
    fields.Value("titleEn", titleEn);
    fields.Operation("OnInvite", this, &InvitePopUpView::OnInvite);
    fields.Operation("OnCopy", this, &InvitePopUpView::OnCopy);
    fields.Operation("OnClose", this, &InvitePopUpView::OnClose);
}

void InvitePopUpView::SetLink(const std::string& link) {
    linkArea->SetActive(!link.empty());
    linkText->SetText(link);
}

void InvitePopUpView::SetImagesByLanguage(const std::string& languageCode) {
    const bool isTurkish = languageCode == "tr";
    chipTextImage->SetSprite(isTurkish ? chipTextTr : chipTextEn);
    titleImage->SetSprite(isTurkish ? titleTr : titleEn);
}

void InvitePopUpView::OnInvite() {
    if (_listener) _listener->OnInviteButtonPressed();
}

void InvitePopUpView::OnCopy() {
    if (_listener) _listener->OnCopyButtonPressed();
}

void InvitePopUpView::OnClose() {
    if (_listener) _listener->OnCloseButtonPressed();
}

}    // namespace Tessaro
