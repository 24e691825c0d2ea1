#include "social/loyalty/views/register.h"

#include "social/loyalty/views/LoyaltyCardsAreaView.h"
#include "social/loyalty/views/LoyaltyEndMonthView.h"
#include "social/loyalty/views/LoyaltyInfoView.h"
#include "social/loyalty/views/LoyaltyLevelUpView.h"
#include "social/loyalty/views/LoyaltyMainView.h"
#include "social/loyalty/views/LoyaltyWelcomeView.h"

namespace Tessaro {

void RegisterLoyaltyViews(engine::ComponentCatalogue& catalogue) {
    catalogue.Add<LoyaltyArrowView>("LoyaltyArrowView");
    catalogue.Add<LoyaltyCardView>("LoyaltyCardView");
    catalogue.Add<LoyaltyCardsAreaView>("LoyaltyCardsAreaView");
    catalogue.Add<LoyaltyEndMonthView>("LoyaltyEndMonthView");
    catalogue.Add<LoyaltyInfoAreaView>("LoyaltyInfoAreaView");
    catalogue.Add<LoyaltyInfoColumnElementView>("LoyaltyInfoColumnElementView");
    catalogue.Add<LoyaltyInfoView>("LoyaltyInfoView");
    catalogue.Add<LoyaltyLevelUpView>("LoyaltyLevelUpView");
    catalogue.Add<LoyaltyMainView>("LoyaltyMainView");
    catalogue.Add<LoyaltyPrizeItemView>("LoyaltyPrizeItemView");
    catalogue.Add<LoyaltySliderView>("LoyaltySliderView");
    catalogue.Add<LoyaltyWelcomeView>("LoyaltyWelcomeView");
}

}    // namespace Tessaro
