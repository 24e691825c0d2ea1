#include "app/startup/SocialServices.h"

#include "app/Register.h"
#include "shell/prefs/IPrefs.h"
#include "social/models/FriendsManager.h"

namespace Tessaro {

void CreateFriendManager(IServiceLocator& locator) {
    Register<FriendsManager, IFriendsManager>(locator, locator.Require<IPrefs>());
}

}    // namespace Tessaro
