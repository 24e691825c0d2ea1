#include "app/startup/StoreServices.h"

#include "app/Register.h"
#include "store/models/CampaignModels.h"
#include "store/time_bonus/TimeBonusManager.h"

namespace Tessaro {

void CreateCampaignStuff(IServiceLocator& locator) {
    Register<SubPackageCampaignModel>(locator);
    Register<ChipOfferCampaignModel>(locator);
    Register<AutoCampaignModel>(locator);
    Register<CheapestCampaignModel>(locator);
}

void CreateTimeBonusManager(IServiceLocator& locator) {
    Register<TimeBonusManager, ITimeBonusManager>(locator, locator);
}

}    // namespace Tessaro
