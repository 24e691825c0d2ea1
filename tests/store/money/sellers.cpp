#include <algorithm>

#include "store/wheel/FortuneWheelScrollView.h"
#include "tests/store/money/money_fixture.h"

namespace tests {

static std::function<int(MoneyTest&)> CreditsOf(standin::Currency currency, std::int64_t amount) {
    return [credit = standin::LedgerEntry{MoneyTest::Guest, currency, amount, "purchase"}](MoneyTest& test) {
        return static_cast<int>(std::ranges::count(test.World().Ledger("purchase"), credit));
    };
}

const std::vector<Seller>& AllSellers() {
    using standin::Currency;
    static const std::vector<Seller> sellers{
        {.name = "StoreChips",
         .productId = "chips_2",
         .reach =
             [](MoneyTest& test) {
                 test.StartAtHome();
                 test.OpenStore();
             },
         .buyButton = "SmallPacks/Pack2",
         .deliveries = CreditsOf(Currency::Chips, 60'000)},
        {.name = "StoreDiamonds",
         .productId = "diamonds_3",
         .reach =
             [](MoneyTest& test) {
                 test.StartAtHome();
                 test.OpenStore("SafeArea/Diamonds/More");
             },
         .buyButton = "SmallPacks/Pack3",
         .deliveries = CreditsOf(Currency::Diamonds, 120)},
        {.name = "StoreAtTable",
         .productId = "chips_4",
         .reach =
             [](MoneyTest& test) {
                 test.SitDownToPlay();
                 test.OpenStoreAtTable();
             },
         .buyButton = "Packs/Pack6",
         .deliveries = CreditsOf(Currency::Chips, 400'000)},
        {.name = "SuperWheel",
         .productId = "wheel_2",
         .reach =
             [](MoneyTest& test) {
                 test.StartAtLogin();
                 test.World().ChangeBackend(
                     [](standin::BackendOptions& backend) { backend.wheels.freeSpinsPerDay = 0; });
                 test.World().Kit().Assign("fortune_wheel_experiment",
                                           {.variables = {{"IsActive", "true"}, {"PriceType", "inapp"}}});
                 test.SignIn();
                 test.ClosePopups();
                 test.Press("FortuneWheelButton/SafeArea/Super");
                 test.WaitFor("Super1");
                 test.TheOnly("FortuneWheel").Get<Tessaro::FortuneWheelScrollView>()->OnNextButtonPressed();
                 test.Wait(1);
             },
         .buyButton = "Super1/Page/SuperWheel/Middle",
         .deliveries =
             [](MoneyTest& test) {
                 const auto spins = test.World().AccountOf(MoneyTest::Guest).spins;
                 return static_cast<int>(std::ranges::count(spins, 1, &standin::Spin::segment));
             },
         .goods = "FortuneWheel/Stage/Bought"},
        {.name = "AutoCampaign",
         .productId = "auto_campaign",
         .reach =
             [](MoneyTest& test) {
                 auto world = standin::WorldOptions::Calm();
                 world.backend.campaigns.autoCampaign = true;
                 test.StartAtHome(world);
                 test.Wait(1);    // its button comes with the countdown's first second
                 test.Press("Campaign", test.Find("MainView"));
                 test.WaitFor("AutoCampaign");
             },
         .buyButton = "Deal/Buy",
         .deliveries = CreditsOf(Currency::Chips, 450'000)},
    };
    return sellers;
}

}    // namespace tests
