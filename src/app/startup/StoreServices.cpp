/*
 * Registers the services for billing, campaigns, partners, the store's stock, the fortune wheel
 * and the time bonus. The services get the locator as an argument and can look up others through
 * it, while the campaign models get no argument. No step here requires a service itself.
 */
#include "app/Register.h"
#include "app/startup/Steps.h"
#include "store/StoreStock.h"
#include "store/billing/MobileBillingService.h"
#include "store/billing/PrefPostChipPurchaseInformer.h"
#include "store/campaigns/CampaignManager.h"
#include "store/models/CampaignModels.h"
#include "store/partners/PartnerService.h"
#include "store/time_bonus/TimeBonusManager.h"
#include "store/wheel/FortuneWheelService.h"

namespace Tessaro {

void CreateBillingService(IServiceLocator& locator) {
    Register<MobileBillingService, IBillingService>(locator, locator);
    Register<PrefPostChipPurchaseInformer, IPostChipPurchaseInformer>(locator, locator);
}

void CreateCampaignStuff(IServiceLocator& locator) {
    // The models are registered under their own types, ahead of the manager, so that they can be
    // found through the locator it is given.
    Register<SubPackageCampaignModel>(locator);
    Register<ChipOfferCampaignModel>(locator);
    Register<AutoCampaignModel>(locator);
    Register<CheapestCampaignModel>(locator);
    Register<CampaignManager, ICampaignManager>(locator, locator);
}

void CreatePartnerService(IServiceLocator& locator) { Register<PartnerService, IPartnerService>(locator, locator); }

void CreateStoreStock(IServiceLocator& locator) { Register<StoreStock, IStoreStock>(locator, locator); }

void CreateFortuneWheelService(IServiceLocator& locator) {
    Register<FortuneWheelService, IFortuneWheelService>(locator, locator);
}

void CreateTimeBonusManager(IServiceLocator& locator) {
    Register<TimeBonusManager, ITimeBonusManager>(locator, locator);
}

}    // namespace Tessaro
