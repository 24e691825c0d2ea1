#include "app/startup/SocialServices.h"

#include "app/Register.h"
#include "shell/prefs/IPrefs.h"
#include "social/facebook/FacebookService.h"
#include "social/models/FriendsManager.h"
#include "social/tournament/TournamentTimeManager.h"

namespace Tessaro {

void CreateFacebookService(IServiceLocator& locator) { Register<FacebookService, IFacebookService>(locator); }

void CreateTournamentTimeManager(IServiceLocator& locator) {
    Register<TournamentTimeManager, ITournamentTimeManager>(locator, locator);
}

void CreateFriendManager(IServiceLocator& locator) {
    Register<FriendsManager, IFriendsManager>(locator, locator.Require<IPrefs>());
}

}    // namespace Tessaro
