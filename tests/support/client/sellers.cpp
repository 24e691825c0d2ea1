/*
 * Describes as data how to get to each screen that sells for money, and how to count what was
 * delivered. MoneyTest::Reach follows an entry: it calls offer, sits down if the entry asks for a
 * table, presses the buttons of way in order and waits for buyButton. The counting reads the world
 * and not the client, so it is independent of what the client shows.
 */
#include "tests/support/client/sellers.h"

#include <algorithm>

namespace tests {

// Counts the ledger entries that equal the expected credit as a whole. A credit of a wrong amount
// therefore counts as 0, and goods that were delivered twice count as 2. The lambda captures by
// value because it outlives this call.
static auto CreditsOf(standin::Currency currency, std::int64_t amount) {
    return [=](const standin::World& world, std::int64_t account) {
        const standin::LedgerEntry credit{account, currency, amount, "purchase"};
        return static_cast<int>(std::ranges::count(world.Ledger("purchase"), credit));
    };
}

const std::vector<Seller>& AllSellers() {
    using standin::Currency, standin::World;
    // Built at the first call and kept until the program ends, so references to it stay valid.
    // Designated initializers must follow the order of Seller's fields, and a field left out keeps
    // its default: without an offer, an empty function is called. SuperWheel counts the spins
    // bought on the account instead of ledger entries.
    static const std::vector<Seller> sellers{
        {.name = "StoreChips",
         .productId = "chips_2",
         .way = {"HudView/SafeArea/Store"},
         .buyButton = "SmallPacks/Pack2",
         .deliveries = CreditsOf(Currency::Chips, 60'000)},
        {.name = "StoreDiamonds",
         .productId = "diamonds_3",
         .way = {"SafeArea/Diamonds/More"},
         .buyButton = "SmallPacks/Pack3",
         .deliveries = CreditsOf(Currency::Diamonds, 120)},
        {.name = "StoreAtTable",
         .productId = "chips_4",
         .isAtTable = true,
         .way = {"MenuButton", "Menu/Buy"},
         .buyButton = "Packs/Pack6",
         .deliveries = CreditsOf(Currency::Chips, 400'000)},
        {.name = "SuperWheel",
         .productId = "wheel_1",
         .offer =
             [](World& world) {
                 // Changes both the backend's options and the experiment's variables, which Reach
                 // does before the client signs in.
                 world.ChangeBackend([](standin::BackendOptions& backend) { backend.wheels.freeSpinsPerDay = 0; });
                 world.Kit().Assign("fortune_wheel_experiment",
                                    {.variables = {{"IsActive", "true"}, {"PriceType", "inapp"}}});
             },
         .way = {"FortuneWheelButton/SafeArea/Super"},
         .buyButton = "Super0/Page/SuperWheel/Middle",
         .deliveries = [](const World& world,
                          std::int64_t account) { return world.AccountOf(account).superSpinsBought; },
         .goods = "FortuneWheel/Stage/Bought"},
        {.name = "AutoCampaign",
         .productId = "auto_campaign",
         .offer =
             [](World& world) {
                 world.ChangeBackend([](standin::BackendOptions& backend) { backend.campaigns.autoCampaign = true; });
             },
         .way = {"MainView/SafeArea/Campaign"},
         .buyButton = "Deal/Buy",
         .deliveries = CreditsOf(Currency::Chips, 450'000)},
    };
    return sellers;
}

}    // namespace tests
