/*
 * Enters the tournament's components into the engine's catalogue, each under a string equal to its
 * class name. The list mixes whole screens with the smaller parts they link to, such as hearts,
 * steps and prizes. One call does it all, and it keeps no state of its own.
 */
#include "social/tournament/register.h"

#include "social/tournament/elements/TournamentHeartView.h"
#include "social/tournament/elements/TournamentLook.h"
#include "social/tournament/elements/TournamentLoseHeartView.h"
#include "social/tournament/elements/TournamentOpponentView.h"
#include "social/tournament/elements/TournamentPlayerView.h"
#include "social/tournament/elements/TournamentPrizeView.h"
#include "social/tournament/elements/TournamentStepView.h"
#include "social/tournament/elements/TournamentTitleView.h"
#include "social/tournament/views/TournamentFinalPrizeView.h"
#include "social/tournament/views/TournamentInfoView.h"
#include "social/tournament/views/TournamentLobbyMainView.h"
#include "social/tournament/views/TournamentLobbyView.h"
#include "social/tournament/views/TournamentLoseView.h"
#include "social/tournament/views/TournamentMatchMakeView.h"
#include "social/tournament/views/TournamentOfferItem.h"
#include "social/tournament/views/TournamentOfferView.h"
#include "social/tournament/views/TournamentSelectionView.h"
#include "social/tournament/views/TournamentWinView.h"

namespace Tessaro {

// The string and the type are separate: renaming a class in C++ leaves its string as it was, and
// whatever asks the catalogue by name goes on using the string. Entries stand in alphabetical
// order. A shared base such as TournamentResultView has no entry, while TournamentLoseView, which
// derives from it, has one.
void RegisterTournament(engine::ComponentCatalogue& catalogue) {
    catalogue.Add<TournamentFinalPrizeView>("TournamentFinalPrizeView");
    catalogue.Add<TournamentHeartView>("TournamentHeartView");
    catalogue.Add<TournamentInfoView>("TournamentInfoView");
    catalogue.Add<TournamentLobbyMainView>("TournamentLobbyMainView");
    catalogue.Add<TournamentLobbyView>("TournamentLobbyView");
    // The views use this one through its static Apply on their own node, and it is still a
    // component with an entry like the others.
    catalogue.Add<TournamentLook>("TournamentLook");
    catalogue.Add<TournamentLoseHeartEntry>("TournamentLoseHeartEntry");
    catalogue.Add<TournamentLoseHeartView>("TournamentLoseHeartView");
    catalogue.Add<TournamentLoseView>("TournamentLoseView");
    catalogue.Add<TournamentMatchMakeView>("TournamentMatchMakeView");
    catalogue.Add<TournamentOfferItem>("TournamentOfferItem");
    catalogue.Add<TournamentOfferView>("TournamentOfferView");
    catalogue.Add<TournamentOpponentView>("TournamentOpponentView");
    catalogue.Add<TournamentPlayerView>("TournamentPlayerView");
    catalogue.Add<TournamentPrizeView>("TournamentPrizeView");
    catalogue.Add<TournamentSelectionView>("TournamentSelectionView");
    // Declared in TournamentStepView.h together with the ladder that holds it, so it has no
    // include of its own.
    catalogue.Add<TournamentStepElementView>("TournamentStepElementView");
    catalogue.Add<TournamentStepView>("TournamentStepView");
    catalogue.Add<TournamentTitleView>("TournamentTitleView");
    catalogue.Add<TournamentWinView>("TournamentWinView");
}

}    // namespace Tessaro
