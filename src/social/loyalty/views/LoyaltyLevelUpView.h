#pragma once
#include "shell/screens/BaseView.h"
#include "social/loyalty/views/LoyaltyCardView.h"

namespace Tessaro {

class LoyaltyLevelUpView : public BaseView, public ILoyaltyLevelUpView {
public:
    void FillView(const LoyaltyMember& member) override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<LoyaltyCardView> card;
    engine::Ref<LoyaltyElementView> banner, tierIcon;
    engine::Ref<engine::Text> infoText;
};

}    // namespace Tessaro
