#pragma once

namespace Tessaro {

class MenuContext;

void CreatePromotionPopupManager(MenuContext& menu);
void CreateCampaignControllers(MenuContext& menu);
void CreateDailyBonusController(MenuContext& menu);
void CreateAdPopupControllers(MenuContext& menu);

}    // namespace Tessaro
