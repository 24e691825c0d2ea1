#include "app/menu/OfferControllers.h"

#include "ads/game/popups/OfferWallPromoPopUpController.h"
#include "ads/game/popups/WatchAdPopupController.h"
#include "app/Register.h"
#include "app/contexts/MenuContext.h"
#include "store/campaigns/CampaignControllers.h"
#include "store/campaigns/ICampaignManager.h"
#include "store/daily_bonus/DailyBonusController.h"
#include "store/promotions/PromotionPopupManager.h"

namespace Tessaro {

void CreatePromotionPopupManager(MenuContext& menu) {
    Register<PromotionPopupManager, IPromotionPopupManager>(*menu.ServiceLocator, *menu.ServiceLocator, &menu);
}

void CreateCampaignControllers(MenuContext& menu) {
    IServiceLocator& locator = *menu.ServiceLocator;
    const auto campaigns = locator.Require<ICampaignManager>();
    campaigns->AddCampaign(std::make_shared<ChipOfferCampaignController>(locator, &menu));
    campaigns->AddCampaign(std::make_shared<AutoCampaignController>(locator, &menu));
    campaigns->AddCampaign(std::make_shared<SubPackageCampaignController>(locator, &menu));
    campaigns->AddCampaign(std::make_shared<CheapestCampaignController>(locator, &menu));
}

void CreateDailyBonusController(MenuContext& menu) { menu.Make<DailyBonusController, IDailyBonusController>(); }

void CreateWatchAdPopupController(MenuContext& menu) { menu.Make<WatchAdPopupController, IWatchAdPopupController>(); }

void CreateOfferWallPromoPopUpController(MenuContext& menu) {
    menu.Make<OfferWallPromoPopUpController, IOfferWallPromoPopUpController>();
}

}    // namespace Tessaro
