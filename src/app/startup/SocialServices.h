#pragma once
#include "shell/locator/IServiceLocator.h"

// The steps of the start that build the services of friends, profiles and tournaments.
namespace Tessaro {

void CreateFacebookService(IServiceLocator& locator);
void CreateTournamentTimeManager(IServiceLocator& locator);
void CreateFriendManager(IServiceLocator& locator);
void CreateProfileInfoProviders(IServiceLocator& locator);
void CreateProfileServices(IServiceLocator& locator);

}    // namespace Tessaro
