/*
 * Registers the services for Facebook, tournaments, friends and profiles, each under its
 * interface. Several get the locator itself, through which they can reach other services;
 * FriendsManager gets its one dependency directly.
 */
#include "app/Register.h"
#include "app/startup/Steps.h"
#include "shell/prefs/IPrefs.h"
#include "social/achievements/AchievementInfoProvider.h"
#include "social/achievements/AchievementSpriteProvider.h"
#include "social/facebook/FacebookService.h"
#include "social/gifts/GiftInfoProvider.h"
#include "social/models/FriendsManager.h"
#include "social/profile/ProfileService.h"
#include "social/profile/ProfileViewDataBuilder.h"
#include "social/tournament/TournamentTimeManager.h"

namespace Tessaro {

void CreateFacebookService(IServiceLocator& locator) { Register<FacebookService, IFacebookService>(locator); }

void CreateTournamentTimeManager(IServiceLocator& locator) {
    Register<TournamentTimeManager, ITournamentTimeManager>(locator, locator);
}

void CreateFriendManager(IServiceLocator& locator) {
    // IPrefs is required at once, so CreatePreferences has to run before this step.
    Register<FriendsManager, IFriendsManager>(locator, locator.Require<IPrefs>());
}

void CreateProfileInfoProviders(IServiceLocator& locator) {
    Register<AchievementInfoProvider, IAchievementInfoProvider>(locator);
    Register<GiftInfoProvider, IGiftInfoProvider>(locator, locator);
    // Comes last, so that both info providers can already be found through the locator that it
    // gets.
    Register<AchievementSpriteProvider, IAchievementSpriteProvider>(locator, locator);
}

void CreateProfileServices(IServiceLocator& locator) {
    Register<ProfileService, IProfileService>(locator, locator);
    Register<ProfileViewDataBuilder, IProfileViewDataBuilder>(locator, locator);
}

}    // namespace Tessaro
