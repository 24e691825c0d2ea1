#pragma once
#include "shell/locator/IServiceLocator.h"

// The steps of the start that build the services of the store and the bonuses.
namespace Tessaro {

void CreateBillingService(IServiceLocator& locator);
void CreateCampaignStuff(IServiceLocator& locator);
void CreatePartnerService(IServiceLocator& locator);
void CreateStoreStock(IServiceLocator& locator);
void CreateFortuneWheelService(IServiceLocator& locator);
void CreateTimeBonusManager(IServiceLocator& locator);

}    // namespace Tessaro
