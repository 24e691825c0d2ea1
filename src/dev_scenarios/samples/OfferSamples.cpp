#include "ads/game/popups/OfferWallPromoPopUp.h"
#include "ads/game/popups/WatchAdPopupView.h"
#include "dev_scenarios/samples/Samples.h"
#include "engine/texts/texts.h"
#include "shell/utils/Util.h"
#include "store/campaign_views/InGameCampaignView.h"
#include "store/campaign_views/SubPackageCampaignView.h"
#include "store/daily_bonus/DailyBonusRowView.h"
#include "store/daily_bonus/DailyBonusView.h"
#include "web_api/models/ProductItem.h"

namespace Tessaro {

static std::shared_ptr<ProductItem> OfferedPack(const char* chips, const char* chipsBefore, int kurus) {
    const auto product = std::make_shared<ProductItem>();
    product->Interval = chips;
    product->OldInterval = chipsBefore;
    product->DiscountText = "60";
    product->PurchasableItem = PricedByStore(chips, engine::Decimal(kurus) / 100);
    return product;
}

static void FillCampaign(engine::Node& node) {
    constexpr std::int64_t almostTwoHours = 7182;
    auto& view = *node.Get<CampaignView>();
    view.SetProducts({OfferedPack("15000000", "6000000", 1799'99), OfferedPack("480000", "320000", 149'99),
                      OfferedPack("225000", "150000", 79'99)});
    view.SetRemainingTime(almostTwoHours);
    view.SetLanguage(engine::texts.Language());
    if (auto* packs = dynamic_cast<SubPackageCampaignView*>(&view))
        packs->SetDescription(Util::Localized("specialOfferText_DEFAULT", "Oğuz"));
}

static DailyBonusData::ChipsByDay WeekOfBonuses() {
    return {{"1", 1000}, {"2", 2000}, {"3", 3500}, {"4", 5000}, {"5", 7500}, {"6", 10'000}, {"7", 25'000}};
}

void AddOfferSamples(engine::ViewSamples& samples) {
    for (const char* name :
         {"AutoCampaign", "NewAutoCampaignVariant1", "NewAutoCampaignVariant2", "NewAutoCampaignVariant3", "ChipOffer",
          "NewChipOfferCampaign", "SubPackageCampaign", "NewSubPackageCampaign"})
        samples.Add(name, FillCampaign);
    samples.Add("CheapestCampaign",
                [](engine::Node& node) { node.Get<CampaignView>()->SetProducts({OfferedPack("100000", "", 24'99)}); });
    samples.Add("InGameCampaign", [](engine::Node& node) {
        auto& view = *node.Get<InGameCampaignView>();
        view.SetProduct(*OfferedPack("150000", "", 79'99));
        view.SetRemainingTime(107);
    });
    samples.Add("DailyBonusNewView", [](engine::Node& node) {
        auto& view = *node.Get<DailyBonusView>();
        view.SetDailyBonusData(WeekOfBonuses(), 4);
        view.SetAdmobData(10'000, /*isAdAvailable=*/true, LayoutOption::Default);
    });
    samples.Add("DailyBonusView", [](engine::Node& node) {
        auto& view = *node.Get<DailyBonusRowView>();
        view.SetDailyBonusData(3500, WeekOfBonuses(), 3);
        view.SetAdmobData(7000, /*isAdAvailable=*/true, LayoutOption::Default);
    });
    samples.Add("WatchAdPopupView",
                [](engine::Node& node) { node.Get<WatchAdPopupView>()->SetTitleImage(engine::texts.Language()); });
    samples.Add("OfferWallPromoView",
                [](engine::Node& node) { node.Get<OfferWallPromoPopUp>()->SetData(PlacementType::ChipsOfferWall, 3); });
}

}    // namespace Tessaro
