/*
 * Sends the code typed into the form to OnCodeSubmitted together with this section, and swaps the
 * background on mobile platforms if both image and sprite are given.
 */
#include "store/sections/PartnerSectionView.h"

#include "server_link/models/BuildInfo.h"

namespace Tessaro {

void PartnerSectionView::Describe(engine::Fields& fields) {
    StoreSectionView::Describe(fields);
    fields.Link("inputField", inputField);
    fields.Link("sendButton", sendButton);
    fields.Link("bgImage", bgImage, engine::Need::Optional);
    fields.Value("optionalBg", optionalBg, engine::Need::Optional);
    fields.Operation("OnSendPressed", this, &PartnerSectionView::OnSendPressed);
}

void PartnerSectionView::OnCreated() {
    if (BuildInfo::IsMobilePlatform() && bgImage && optionalBg) bgImage->SetSprite(optionalBg);
}

void PartnerSectionView::OnSendPressed() {
    // Copied before the field is cleared; an empty code is not sent.
    const std::string code = inputField->GetText();
    inputField->SetText({});
    if (!code.empty() && OnCodeSubmitted) OnCodeSubmitted(Section(), code);
}

}    // namespace Tessaro
