#include "app/menu/TournamentControllers.h"

#include "app/contexts/MenuContext.h"
#include "social/tournament/TournamentFinalPrizeController.h"
#include "social/tournament/TournamentInfoController.h"
#include "social/tournament/TournamentLobbyController.h"
#include "social/tournament/TournamentLoseController.h"
#include "social/tournament/TournamentMatchMakeController.h"
#include "social/tournament/TournamentOfferController.h"
#include "social/tournament/TournamentWinController.h"

namespace Tessaro {

void CreateTournamentControllers(MenuContext& menu) {
    menu.Make<TournamentLobbyController, ITournamentLobbyController>();
    menu.Make<TournamentInfoController, ITournamentInfoController>();
    menu.Make<TournamentMatchMakeController, ITournamentMatchMakeController>();
    menu.Make<TournamentWinController, ITournamentWinController>();
    menu.Make<TournamentLoseController, ITournamentLoseController>();
    menu.Make<TournamentOfferController, ITournamentOfferController>();
    menu.Make<TournamentFinalPrizeController>();
}

}    // namespace Tessaro
