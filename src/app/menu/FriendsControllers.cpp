#include "app/menu/FriendsControllers.h"

#include "app/Register.h"
#include "app/contexts/MenuContext.h"
#include "social/friends/FriendRequestIncomingController.h"
#include "social/friends/FriendsController.h"
#include "social/profile/UserProfileController.h"

namespace Tessaro {

void CreateFriendController(MenuContext& menu) { menu.Make<FriendsController, IFriendsController>(); }

void CreateFriendRequestIncomingController(MenuContext& menu) {
    IServiceLocator& locator = *menu.ServiceLocator;
    Register<FriendRequestIncomingController, IFriendRequestIncomingController>(locator, locator, /*isInGame=*/false);
}

void CreateUserProfileController(MenuContext& menu) { menu.Make<UserProfileController, IUserProfileController>(); }

}    // namespace Tessaro
