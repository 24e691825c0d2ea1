#include "dev_scenarios/samples/Samples.h"
#include "shell/utils/Util.h"
#include "standin/backend/products.h"
#include "store/screen/InGameStoreUiView.h"
#include "store/screen/StoreScrollerContentView.h"
#include "store/screen/StoreView.h"
#include "store/sections/BuyItemSectionView.h"
#include "store/sections/MenuOfferView.h"

namespace Tessaro {
namespace {

ProductsData::Products PackagesOn(standin::Shelf shelf) {
    ProductsData::Products packages;
    for (const standin::Product& sold : standin::AllProducts()) {
        if (sold.shelf != shelf) continue;
        ProductItem& package = *packages.emplace_back(std::make_shared<ProductItem>());
        package.ProductId = sold.id;
        package.Interval = std::to_string(sold.amount);
        package.OldInterval = std::to_string(sold.formerAmount);
        package.DiscountText = std::to_string(package.GetDiscountOrAdvantagePercentage());
        package.IsStoreProduct = true;
        package.PurchasableItem = PricedByStore(sold.id, engine::Decimal(sold.priceMicros) / 1'000'000);
    }
    return packages;
}

StoreContentModel SamplePage(EStoreSection section, standin::Shelf shelf, const char* offerWallTerm) {
    StoreContentModel page{section, PackagesOn(shelf)};
    ProductItem& wall = *page.Products.emplace_back(std::make_shared<ProductItem>());
    wall.Title = Util::Localized(offerWallTerm);
    wall.Description = Util::Localized("store_tapjoy_product_button");
    wall.IsTapjoyOffer = wall.IsStoreProduct = true;
    return page;
}

std::vector<StoreContentModel> SamplePages() {
    using enum EStoreSection;
    auto diamonds = SamplePage(Diamonds, standin::Shelf::Diamonds, "store_tapjoy_diamond_product_title");
    diamonds.MinAmountFilter = 30;
    return {SamplePage(Chips, standin::Shelf::Chips, "store_tapjoy_chip_product_title"),
            diamonds,
            {Dodov, {}},
            {VidozOve, {}}};
}

void ShowSampleStore(IStoreView& view) {
    view.Show();
    view.SetProducts(SamplePages());
    view.SetSectionActive(EStoreSection::Chips);
}

}    // namespace

void AddStoreScreenSamples(engine::ViewSamples& samples) {
    samples.Add("StoreView", [](engine::Node& node) { ShowSampleStore(*node.Get<StoreView>()); });
    samples.Add("InGameStoreView", [](engine::Node& node) { ShowSampleStore(*node.Get<InGameStoreUiView>()); });
    samples.Add("StorePage", [](engine::Node& node) {
        node.Get<StoreScrollerContentView>()->SetContentType(SamplePages()[1], /*onPurchase=*/nullptr,
                                                             /*onCode=*/nullptr);
    });
    samples.Add("BuyItemSection", [](engine::Node& node) {
        auto packages = PackagesOn(standin::Shelf::Diamonds);
        packages.erase(packages.begin());
        node.Get<BuyItemSectionView>()->SetProducts(packages, 100, ProductType::Diamond);
    });
    samples.Add("MenuOfferView", [](engine::Node& node) {
        auto& view = *node.Get<MenuOfferView>();
        view.SetTitleAndDescription(InEither("Sana özel", "For you"),
                                    InEither("Masalar seni bekliyor: bugün aynı fiyata daha çok çip al.",
                                             "The tables are waiting: more chips for the same price today."));
        view.SetProduct(PackagesOn(standin::Shelf::AutoCampaign).front());
    });
}

}    // namespace Tessaro
