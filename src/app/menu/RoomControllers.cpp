#include "app/menu/RoomControllers.h"

#include "app/contexts/MenuContext.h"
#include "lobby/invitations/InviteFromTableController.h"
#include "lobby/invite_links/InvitePopUpController.h"
#include "lobby/rooms/CreateTableController.h"
#include "lobby/rooms/LobbyController.h"
#include "lobby/rooms/TableFilterController.h"

namespace Tessaro {

void CreateRoomControllers(MenuContext& menu) {
    menu.Make<LobbyController, ILobbyController>();
    menu.Make<CreateTableController, ICreateTableController>();
    menu.Make<TableFilterController>();
}

void CreateInviteFromTableController(MenuContext& menu) { menu.Make<InviteFromTableController>(); }

void CreateInvitePopUpController(MenuContext& menu) { menu.Make<InvitePopUpController, IInvitePopUpController>(); }

}    // namespace Tessaro
