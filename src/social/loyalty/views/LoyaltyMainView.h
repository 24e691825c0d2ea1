#pragma once
#include "engine/ui/layout_groups.h"
#include "shell/screens/BaseView.h"
#include "social/loyalty/views/LoyaltyCardView.h"
#include "social/loyalty/views/LoyaltyElements.h"

namespace Tessaro {

class LoyaltyMainView : public BaseView, public ILoyaltyMainView {
public:
    void HideBuyButton() override;
    void FillEarnUserPoints(std::int64_t boughtChips, int bonus) override;
    void FillUserPointsSection(const LoyaltyPrizes& prizes, std::int64_t startBonusPoints,
                               std::int64_t userBonusPoints) override;
    void FillBuyChipsSection(std::int64_t lastPrizeChips) override;
    void FillBuyChipsSection(std::int64_t remainingBonus, std::int64_t nextPrizeChips) override;
    void FillPrizeSectionItems(const LoyaltyPrizes& prizes, std::int64_t currentChips) override;
    void FillCardSection(const LoyaltyMember& member, std::int64_t sliderThreshold,
                         std::int64_t sliderCurrent) override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Node> earnPanel, prizeList, buyButton;
    engine::Ref<engine::Text> earnText, pointsText, buyChipsText;
    engine::Ref<engine::RowLayout> hintRow;
    engine::Ref<engine::Image> circularBar;
    std::vector<engine::Ref<engine::Node>> ladderLabels;    // the smallest prize first
    engine::Ref<LoyaltyCardView> card;
    engine::Ref<LoyaltySliderView> slider;
    engine::Ref<LoyaltyElementView> tierIcon;
    engine::OwnedTween _counting;
};

}    // namespace Tessaro
