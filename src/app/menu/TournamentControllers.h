#pragma once

namespace Tessaro {

class MenuContext;

// The step of the Menu context that makes the tournament's screens.
void CreateTournamentControllers(MenuContext& menu);

}    // namespace Tessaro
