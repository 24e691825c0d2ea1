#pragma once

// The steps of the Menu context that make the controllers of a room and of the invitations.
namespace Tessaro {

class MenuContext;

void CreateRoomControllers(MenuContext& menu);    // the lobby, a new table, the filter
void CreateInviteFromTableController(MenuContext& menu);
void CreateInvitePopUpController(MenuContext& menu);

}    // namespace Tessaro
