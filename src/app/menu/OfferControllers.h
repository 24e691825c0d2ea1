#pragma once

namespace Tessaro {

class MenuContext;

void CreatePromotionPopupManager(MenuContext& menu);
void CreateCampaignControllers(MenuContext& menu);
void CreateDailyBonusController(MenuContext& menu);
void CreateWatchAdPopupController(MenuContext& menu);
void CreateOfferWallPromoPopUpController(MenuContext& menu);

}    // namespace Tessaro
