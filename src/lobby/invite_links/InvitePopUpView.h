#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "lobby/invite_links/IInvitePopUpView.h"
#include "shell/screens/BaseView.h"

namespace Tessaro {

// The player's link for friends, to share or to copy.
class InvitePopUpView : public BaseView, public IInvitePopUpView {
public:
    void SetLink(const std::string& link) override;
    void ShowCopied() override { copyText->SetKey("invite_popup_copied"); }
    void SetImagesByLanguage(const std::string& languageCode) override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Node> linkArea;       // and the chips that it earns
    engine::Ref<engine::Node> withoutLink;    // stands in its place
    engine::Ref<engine::Text> linkText, copyText;
    engine::Ref<engine::Image> chipTextImage, titleImage;
    engine::SpritePtr chipTextTr, chipTextEn, titleTr, titleEn;
};

}    // namespace Tessaro
