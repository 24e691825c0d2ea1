#include "app/menu/BoardAndClubControllers.h"

#include "app/contexts/MenuContext.h"
#include "social/leaderboards/LeaderboardController.h"
#include "social/leaderboards/Top100Controller.h"
#include "social/leaderboards/Top100LeaderboardWinnersController.h"
#include "social/loyalty/LoyaltyInfoController.h"
#include "social/loyalty/LoyaltyMainController.h"
#include "social/loyalty/LoyaltyNewsControllers.h"
#include "social/loyalty/LoyaltyWelcomeController.h"

namespace Tessaro {

void CreateLoyaltyControllers(MenuContext& menu) {
    menu.Make<LoyaltyWelcomeController, ILoyaltyWelcomeController>();
    menu.Make<LoyaltyMainController, ILoyaltyMainController>();
    menu.Make<LoyaltyInfoController>();
    menu.Make<LoyaltyEndMonthController, ILoyaltyEndMonthController>();
    menu.Make<LoyaltyLevelUpController, ILoyaltyLevelUpController>();
}

void CreateLeaderboardController(MenuContext& menu) { menu.Make<LeaderboardController, ILeaderboardController>(); }

void CreateTop100Controllers(MenuContext& menu) {
    menu.Make<Top100LeaderboardWinnersController, ITop100LeaderboardWinnersController>();
    menu.Make<Top100Controller, ITop100Controller>();
}

}    // namespace Tessaro
