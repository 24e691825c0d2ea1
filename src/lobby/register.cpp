#include "lobby/register.h"

#include "lobby/home/views/CrossPromoPallaroRoomCard.h"
#include "lobby/home/views/MainView.h"
#include "lobby/home/views/TournamentRoomCard.h"
#include "lobby/hud/HudView.h"
#include "lobby/info_bar/InfoBarView.h"

namespace Tessaro {

void RegisterLobby(engine::ComponentCatalogue& catalogue) {
    catalogue.Add<CrossPromoPallaroRoomCard>("CrossPromoPallaroRoomCard");
    catalogue.Add<HudView>("HudView");
    catalogue.Add<InfoBarView>("InfoBarView");
    catalogue.Add<MainView>("MainView");
    catalogue.Add<RoomCard>("RoomCard");
    catalogue.Add<RoomsScrollView>("RoomsScrollView");
    catalogue.Add<TournamentRoomCard>("TournamentRoomCard");
}

}    // namespace Tessaro
