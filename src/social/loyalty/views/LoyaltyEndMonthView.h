#pragma once
#include "shell/screens/BaseView.h"
#include "social/loyalty/views/LoyaltyCardView.h"
#include "social/loyalty/views/LoyaltyElements.h"

namespace Tessaro {

class LoyaltyEndMonthView : public BaseView, public ILoyaltyEndMonthView {
public:
    void FillUserData(const LoyaltyMember& member) override { card->Wear(member); }
    void FillWinSection(LoyaltyType loyaltyType, const LoyaltyPrizeInfo& month) override;
    void FillLostSection(LoyaltyType loyaltyType, const LoyaltyPrizeInfo& month, LoyaltyPrize nextPrize) override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<LoyaltyCardView> card;
    engine::Ref<engine::Image> banner, chest;
    engine::Ref<engine::Text> titleText, mainText, prizeText, lostInfoText;
    engine::Ref<engine::Node> prize;
    engine::Ref<LoyaltyInfoAreaView> lights;
    engine::SpritePtr lostBanner, lostChest;    // the view file has the look of a win
};

}    // namespace Tessaro
