#pragma once
#include "shell/locator/IServiceLocator.h"

// The steps of the start that build the services of the store and the bonuses.
namespace Tessaro {

void CreateCampaignStuff(IServiceLocator& locator);
void CreateTimeBonusManager(IServiceLocator& locator);

}    // namespace Tessaro
