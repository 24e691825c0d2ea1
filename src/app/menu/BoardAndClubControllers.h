#pragma once

// The steps of the Menu context that make the leaderboards' and the club's controllers.
namespace Tessaro {

class MenuContext;

void CreateLoyaltyControllers(MenuContext& menu);
void CreateLeaderboardController(MenuContext& menu);
void CreateTop100Controllers(MenuContext& menu);

}    // namespace Tessaro
