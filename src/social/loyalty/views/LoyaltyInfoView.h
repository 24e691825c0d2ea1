#pragma once
#include "shell/screens/BaseView.h"
#include "social/loyalty/views/LoyaltyCardsAreaView.h"

namespace Tessaro {

class LoyaltyInfoView : public BaseView, public ILoyaltyInfoView {
public:
    void SetUserData(const LoyaltyMember& member) override;
    void SetCardsData(LoyaltyProgress progress) override { cardsArea->FillArrowData(progress); }
    void SetChipBonusesData(const std::vector<LoyaltyPackage>& packages, LoyaltyType loyaltyType) override;
    void SetlPrizeSectionItems(const LoyaltyPrizes& prizes) override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<LoyaltyCardsAreaView> cardsArea;
    engine::Ref<LoyaltyElementView> tierIcon;
    engine::Ref<engine::Node> chipColumn, prizeList;
    std::vector<engine::Ref<engine::Node>> tierColumns;
};

}    // namespace Tessaro
