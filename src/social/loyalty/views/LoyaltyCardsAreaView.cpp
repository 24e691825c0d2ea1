#include "social/loyalty/views/LoyaltyCardsAreaView.h"

#include "engine/scene/fields.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void LoyaltyCardsAreaView::Describe(engine::Fields& fields) {
    fields.Links("cards", cards);
    fields.Link("eliteArrow", eliteArrow);
    fields.Link("vipArrow", vipArrow);
}

void LoyaltyCardsAreaView::FillUserData(const LoyaltyMember& member) {
    for (const auto& card : cards) card->FillUserData(member);
}

void LoyaltyCardsAreaView::MarkOwnCard(LoyaltyType type) {
    constexpr engine::Color green{0, 1, 0, 1};
    for (std::size_t i = 0; i < LoyaltyTiers.size(); ++i)
        if (LoyaltyTiers[i] == type) cards.at(i)->SetCardText(Util::Localized("loyalty_main_card_title"), green);
        else cards.at(i)->SetCardText(LoyaltyCardView::TierText(LoyaltyTiers[i]));
}

engine::Motion LoyaltyCardsAreaView::Grow(std::size_t card) const {
    return engine::ScaleTo(cards.at(card)->GetNode(), {1.1f, 1.1f, 1}, 0.5f);
}

void LoyaltyCardsAreaView::FillArrowData(LoyaltyProgress progress) {
    const auto [elite, vip, points] = progress;
    for (const auto& card : cards) card->GetNode().SetLocalScale({1, 1, 1});
    engine::Sequence way;
    if (points < elite || vip == 0)    // vip is 0 while the thresholds aren't known
        way.Append(Grow(0)).Join(eliteArrow->FillTo(points, elite)).Join(vipArrow->FillTo(0, vip));
    else if (points < vip)
        way.Append(eliteArrow->FillTo(elite, elite))
            .Append(Grow(1))
            .Append(vipArrow->FillTo(std::int64_t{points} - elite, vip));
    else way.Append(eliteArrow->FillTo(elite, elite)).Append(vipArrow->FillTo(vip, vip)).Append(Grow(2));
    _way = way.Start();
}

}    // namespace Tessaro
