#pragma once
#include "shell/screens/BaseView.h"
#include "social/loyalty/views/LoyaltyCardsAreaView.h"

namespace Tessaro {

class LoyaltyWelcomeView : public BaseView, public ILoyaltyWelcomeView {
public:
    void SetUserData(const LoyaltyMember& member) override;
    void SetLoyaltyData(LoyaltyProgress progress) override { cardsArea->FillArrowData(progress); }
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<LoyaltyCardsAreaView> cardsArea;
    engine::Ref<LoyaltyElementView> tierIcon;
};

}    // namespace Tessaro
