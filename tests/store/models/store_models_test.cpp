/*
 * Checks the store's data without a server or a real shop. Products turn their JSON, and a store
 * item if one is linked, into the texts and numbers shown; ProductsData finds the chosen product
 * in its lists; PostPurchaseData remembers which credit is awaited. The last tests are about
 * order: what listeners still see during a credit, and whose mark is left after it.
 */
#include <gtest/gtest.h>

#include "store/models/StoreData.h"

using namespace Tessaro;
using Vantor::Payments::IAP::PurchasableItem;
using enum PostPurchaseData::PurchaseCurrency;

namespace {

std::shared_ptr<ProductItem> Read(const std::string& json) {
    return std::make_shared<ProductItem>(engine::ReadJson<ProductItem>(json));
}

TEST(ProductItemTest, ShowsTheStoresPriceOrTheBackends) {
    const auto store = std::make_shared<PurchasableItem>();
    store->DisplayPrice = "₺49,99";
    store->PriceAmount = engine::Decimal::Parse("49.99");
    store->Currency = "TRY";
    // A linked store item wins over the backend's prices, and among those TRY wins over USD. The
    // old price is worked out from the discount: 40 at 20 percent off was 40 / 0.8 = 50, and 49.99
    // was 62.49. Without a discount, or with one of 100 percent, the old price shows the same
    // figure as the price.
    const struct {
        const char* json;
        bool isInStore;
        std::vector<std::string> texts;    // price, currency, taxonomy, old price, amount, amount before
        const char* priceAmount;
        int advantage;
    } cases[] = {
        {R"({"interval":"50000","old_interval":"40000","prices":{"USD":"1.99"}})",
         false,
         {"USD 1.99", "USD", "1.99:USD", "USD 1,99", "50.000", "40.000"},
         "1.99",
         25},
        {R"({"interval":"50000","discount":"20","prices":{"USD":"1.99","TRY":"40"}})",
         false,
         {"TRY 40", "TRY", "40:TRY", "TRY 50", "50.000", ""},
         "40",
         20},
        {R"({"interval":"50000","discount":"20","prices":{"TRY":"40"}})",
         true,
         {"₺49,99", "TRY", "49.99:TRY", "TRY 62,49", "50.000", ""},
         "49.99",
         20},
        {R"({"interval":"lots","old_interval":"0","discount":"100","prices":{"TRY":"free"}})",
         false,
         {"TRY free", "TRY", "free:TRY", "TRY free", "", ""},
         "0",
         100},
        {"{}", false, {"...", "TRY", "...", "...", "", ""}, "0", 0},
    };
    for (const auto& each : cases) {
        const auto item = Read(each.json);
        if (each.isInStore) item->PurchasableItem = store;
        EXPECT_EQ((std::vector{item->Price(), item->Currency(), item->PriceTaxonomy(), item->OldPrice(), item->Amount(),
                               item->AmountBeforeCampaign()}),
                  each.texts)
            << each.json;
        // A price that isn't a number, such as "free", is still shown as text but counts as 0.
        EXPECT_EQ(item->PriceAmount(), engine::Decimal::Parse(each.priceAmount)) << each.json;
        // With an old amount the advantage is what comes on top: 50000 instead of 40000 is 25
        // percent more. Otherwise it is the discount.
        EXPECT_EQ(item->GetDiscountOrAdvantagePercentage(), each.advantage) << each.json;
        EXPECT_EQ(item->AmountAsLong(), item->Amount().empty() ? 0 : 50'000) << each.json;
    }
}

TEST(ProductsDataTest, FindsWhatIsBoughtAndLinksTheStoresItems) {
    const auto item = [](const std::string& id) { return Read("{\"id\":\"" + id + "\"}"); };
    ProductsData data;
    // Two ids are in more than one list on purpose. For "b" the optimization product goes before
    // the chips, and for "c" the diamonds do.
    data.SetChips({item("a"), item("b"), item("c")});
    data.OptimizationProducts = {item("b"), item("d")};
    data.Diamonds = {item("c")};
    data.WheelProducts = {item("w")};
    const std::tuple<const char*, PostPurchaseData::PurchaseCurrency, std::shared_ptr<ProductItem>> cases[] = {
        {"a", Chip, data.Chips()[0]},
        {"b", Chip, data.OptimizationProducts[0]},
        {"c", Diamond, data.Diamonds[0]},
        {"w", PostPurchaseData::PurchaseCurrency::Wheel, data.WheelProducts[0]},
        {"x", None, nullptr},
        {"", None, nullptr}};
    for (const auto& [id, type, product] : cases) {
        // The same data is used for the whole table, so the unknown "x" after "w" also shows that
        // an earlier choice is cleared.
        data.SetSelectedProduct(id);
        EXPECT_EQ(data.SelectedProductType, type) << id;
        EXPECT_EQ(data.SelectedProductItem, product) << id;
    }

    const auto bought = std::make_shared<PurchasableItem>();
    bought->ProductId = "b";
    data.UpdateProductsPrices({bought});
    EXPECT_EQ(data.Chips()[1]->PurchasableItem, bought);
    EXPECT_EQ(data.OptimizationProducts[0]->PurchasableItem, nullptr) << "experiments keep their prices";
    EXPECT_TRUE(data.IsMobileProductsReady);
}

TEST(PostPurchaseTest, TellsWhatWasCreditedBeforeItForgets) {
    PostPurchaseData data;
    data.SetPurchaseType(Chip);
    data.LastPurchaseTransactionId = "t";
    // Runs inside CompletePostPurchase, while type and transaction id must still be readable: "t"
    // and 500 make "t500". Both are cleared by the time the call returns.
    const auto credited = data.OnPostPurchase.Subscribe([&](auto type, std::int64_t amount) {
        EXPECT_EQ(type, data.PurchaseType());
        EXPECT_EQ(data.LastPurchaseTransactionId + std::to_string(amount), "t500");
    });
    data.CompletePostPurchase(500);
    EXPECT_EQ(data.PurchaseType(), None);
    EXPECT_EQ(data.LastPurchaseTransactionId, "");
}

TEST(PostPurchaseTest, WhoAwaitsACreditCanTakeBackOnlyHisOwn) {
    PostPurchaseData data;
    // Both wait for chips, yet each gets a mark of its own, so taking one back leaves the other
    // awaited.
    const auto bonus = data.Await(Chip), video = data.Await(Chip);
    data.TakeBack(video);
    EXPECT_TRUE(data.IsAwaited(bonus));
    const auto purchase = data.SetPurchaseType(Chip);
    // The bonus is no longer the latest to wait, and giving it up must not end the purchase that
    // began after it.
    data.TakeBack(bonus);
    EXPECT_TRUE(data.IsAwaited(purchase));
    data.TakeBack(purchase);
    EXPECT_EQ(data.PurchaseType(), None);
}

TEST(PostPurchaseTest, ACreditThatEndsDuringTheNextLeavesTheMarkOfTheOneAfterIt) {
    PostPurchaseData data;
    // The credit of 500 calls the second listener, which ends it early; that end calls this one,
    // which begins a diamond purchase. When CompletePostPurchase goes on after its listeners, it
    // must leave the new mark alone.
    const auto ended = data.OnPostPurchaseCompleted.Subscribe([&] { data.SetPurchaseType(Diamond); });
    const auto credited = data.OnPostPurchase.Subscribe([&](auto, std::int64_t) { data.InvokePostPurchaseEnd(); });
    data.SetPurchaseType(Chip);
    data.CompletePostPurchase(500);
    EXPECT_EQ(data.PurchaseType(), Diamond);
}

}    // namespace
