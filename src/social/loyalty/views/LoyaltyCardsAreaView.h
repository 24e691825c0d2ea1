#pragma once
#include "social/loyalty/views/LoyaltyCardView.h"
#include "social/loyalty/views/LoyaltyElements.h"

namespace Tessaro {

// The three tiers' cards, with the player's way along them.
class LoyaltyCardsAreaView : public engine::Component {
public:
    void FillUserData(const LoyaltyMember& member);
    void MarkOwnCard(LoyaltyType type);
    void FillArrowData(LoyaltyProgress progress);
    void Describe(engine::Fields& fields) override;

private:
    engine::Motion Grow(std::size_t card) const;

    std::vector<engine::Ref<LoyaltyCardView>> cards;    // in the order of the tiers
    engine::Ref<LoyaltyArrowView> eliteArrow, vipArrow;
    engine::OwnedTween _way;
};

}    // namespace Tessaro
