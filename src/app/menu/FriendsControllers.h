#pragma once

namespace Tessaro {

// The steps of the Menu context that make the controllers of friends and profiles.
class MenuContext;

void CreateFriendController(MenuContext& menu);
void CreateFriendRequestIncomingController(MenuContext& menu);
void CreateUserProfileController(MenuContext& menu);

}    // namespace Tessaro
