#include "store/register.h"

#include "store/animations/CoinPurchaseAnimation.h"
#include "store/campaign_views/AutoCampaignView.h"
#include "store/campaign_views/CheapestCampaignView.h"
#include "store/campaign_views/ChipOfferView.h"
#include "store/campaign_views/InGameCampaignView.h"
#include "store/campaign_views/SubPackageCampaignView.h"
#include "store/daily_bonus/DailyBonusRowView.h"
#include "store/daily_bonus/DailyBonusView.h"
#include "store/screen/InGameStoreUiView.h"
#include "store/screen/StoreScrollerContentView.h"
#include "store/screen/StoreView.h"
#include "store/sections/AnimatedStoreButton.h"
#include "store/sections/BuyItemSectionView.h"
#include "store/sections/MenuOfferView.h"
#include "store/sections/PartnerSectionView.h"
#include "store/time_bonus/TimeBonusView.h"
#include "store/wheel/FortuneWheelButtonView.h"
#include "store/wheel/FortuneWheelScrollView.h"
#include "store/wheel/SuperWheelView.h"

namespace Tessaro {

void RegisterStore(engine::ComponentCatalogue& catalogue) {
    catalogue.Add<AnimatedStoreButton>("AnimatedStoreButton");
    catalogue.Add<AutoCampaignView>("AutoCampaignView");
    catalogue.Add<BuyItemSectionView>("BuyItemSectionView");
    catalogue.Add<CheapestCampaignView>("CheapestCampaignView");
    catalogue.Add<ChipOfferChipHolder>("ChipOfferChipHolder");
    catalogue.Add<ChipOfferChipHolderNew>("ChipOfferChipHolderNew");
    catalogue.Add<ChipOfferView>("ChipOfferView");
    catalogue.Add<CoinParticleAnimation>("CoinParticleAnimation");
    catalogue.Add<CoinPurchaseAnimation>("CoinPurchaseAnimation");
    catalogue.Add<DailyBonusCell>("DailyBonusCell");
    catalogue.Add<DailyBonusDayView>("DailyBonusDayView");
    catalogue.Add<DailyBonusRowView>("DailyBonusRowView");
    catalogue.Add<DailyBonusView>("DailyBonusView");
    catalogue.Add<FortuneWheelButtonView>("FortuneWheelButtonView");
    catalogue.Add<FortuneWheelScrollAdaptor>("FortuneWheelScrollAdaptor");
    catalogue.Add<FortuneWheelScrollView>("FortuneWheelScrollView");
    catalogue.Add<FortuneWheelView>("FortuneWheelView");
    catalogue.Add<FreeWheelView>("FreeWheelView");
    catalogue.Add<InGameCampaignView>("InGameCampaignView");
    catalogue.Add<InGameStoreButton>("InGameStoreButton");
    catalogue.Add<InGameStoreUiView>("InGameStoreUiView");
    catalogue.Add<MenuOfferView>("MenuOfferView");
    catalogue.Add<OfferButton>("OfferButton");
    catalogue.Add<PartnerSectionView>("PartnerSectionView");
    catalogue.Add<StoreButton>("StoreButton");
    catalogue.Add<StoreContentAdapter>("StoreContentAdapter");
    catalogue.Add<StoreGridCellView>("StoreGridCellView");
    catalogue.Add<StoreScrollerContentView>("StoreScrollerContentView");
    catalogue.Add<StoreTabButton>("StoreTabButton");
    catalogue.Add<StoreView>("StoreView");
    catalogue.Add<SubPackageCampaignView>("SubPackageCampaignView");
    catalogue.Add<SubPackageItem>("SubPackageItem");
    catalogue.Add<SuperWheelView>("SuperWheelView");
    catalogue.Add<TimeBonusItemView>("TimeBonusItemView");
    catalogue.Add<TimeBonusView>("TimeBonusView");
}

}    // namespace Tessaro
