#include "social/loyalty/views/LoyaltyCardView.h"

#include "engine/scene/fields.h"
#include "shell/ui/DefaultFace.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void LoyaltyCardView::Describe(engine::Fields& fields) {
    LoyaltyElementView::Describe(fields);
    fields.Link("picture", picture);
    fields.Link("nameText", nameText);
    fields.Link("levelText", levelText);
    fields.Link("chipsText", chipsText);
    fields.Link("cardText", cardText);
}

std::string LoyaltyCardView::TierText(Tessaro::LoyaltyType type) {
    if (!std::ranges::count(LoyaltyTiers, type)) type = Tessaro::LoyaltyType::Plus;    // as SetLoyaltyType does
    return Util::Localized(engine::Format("loyalty_main_card_{0}", static_cast<int>(type)));
}

void LoyaltyCardView::FillUserData(const LoyaltyMember& member) {
    ShowPlayerPicture(*picture, member.UserId, member.PictureUrl);
    nameText->SetText(Util::NameFormat(member.Name));
    levelText->SetText(std::to_string(member.Level));
    chipsText->SetText(Util::ChipFormat(member.Chips, /*showDollarSign=*/true));
}

void LoyaltyCardView::Wear(const LoyaltyMember& member) {
    SetLoyaltyType(member.Type);
    FillUserData(member);
    SetCardText(TierText(member.Type));
}

void LoyaltyCardView::SetCardText(std::string text, engine::Color color) {
    cardText->SetText(std::move(text));
    cardText->SetColor(color);
}

}    // namespace Tessaro
