#include "tests/support/client/money_fixture.h"

#include "server_link/models/UserModel.h"
#include "shell/screens/ILoadingController.h"
#include "shell/utils/Util.h"
#include "social/models/LoyaltyModels.h"
#include "store/models/PostPurchaseData.h"
#include "table/model/ActiveGameModel.h"
#include "web_api/events/store/PurchaseFlowEvent.h"

namespace tests {

using namespace Tessaro;

void MoneyTest::OpenStore(const char* button) {
    Press(button);
    WaitFor("StoreView");
    Wait(0.5);
}

void MoneyTest::SitDownToPlay() {
    StartAtHome();
    SitDown();
}

// Expects the client in the menu, where PlayNow starts. An uncovered table doesn't yet mean a
// running game, so the model is asked as well, and the last wait leaves time for the deal.
void MoneyTest::SitDown() {
    PlayNow();
    WaitUntil([this] { return Get<ActiveGameModel>()->IsGameActive; });
    Wait(3);
}

// For StoreAtTable this sits down, presses MenuButton and then Menu/Buy, each once it is there,
// and waits for Packs/Pack6. The buy button itself is left to the test.
void MoneyTest::Reach(const Seller& seller) {
    StartAtLogin();
    seller.offer(World());
    GoHome();
    if (seller.isAtTable) SitDown();
    for (const std::string& button : seller.way) {
        WaitFor(button);
        Press(button);
    }
    WaitFor(seller.buyButton);
    Wait(0.5);
}

void MoneyTest::SignInAgain() {
    client->SignIn();
    WaitUntilBack();
}

void MoneyTest::SignInAsAnother() {
    WaitFor("Ways/Facebook");
    Press("Ways/Facebook");
    // The comparison is exact: with one account listed before, the Facebook account makes it two.
    WaitUntil([this] { return World().SignedIn().size() == 2; });
    SignInAgain();
}

void MoneyTest::WaitUntilBack() {
    WaitUntil([this] { return IsAt(ContextType::Menu) || IsAt(ContextType::Game); });
}

void MoneyTest::OpenStoreAtTable() {
    // Works with the table's menu open or closed, as MenuButton is pressed only if Menu/Buy isn't
    // there yet.
    if (!Find("Menu/Buy")) Press("MenuButton");
    Press("Menu/Buy");
}

void MoneyTest::Pay() {
    WaitFor("Sheet/Buy");
    Wait(0.5);
    Press("Sheet/Buy");
}

std::vector<standin::LedgerEntry> MoneyTest::Charges() const {
    auto entries = World().Ledger("purchase");
    // The goods are booked as "purchase" too: for chips_2 the credit of 60,000 chips is dropped
    // here, and the entry in money stays.
    std::erase_if(entries, [](const auto& entry) { return entry.currency != standin::Currency::Money; });
    return entries;
}

std::vector<std::string> MoneyTest::Messages() const {
    std::vector<std::string> messages;
    for (const Node* popup : FindAll("BasicPopupView")) messages.push_back(TextOf("Message/Text", popup));
    return messages;
}

void MoneyTest::ExpectAllSettled() {
    EXPECT_FALSE(Get<ILoadingController>()->IsActive());
    EXPECT_FALSE(Find("Sheet/Buy"));
    bool hasRun = false;
    // A probe for the queue: it is enqueued behind whatever is still there, so hasRun stays false
    // if an earlier event never ends.
    const auto step = std::make_shared<PostPurchaseInformEvent>();
    const engine::Subscription onRun = step->OnSucceeded.Subscribe([&] { hasRun = true; });
    Get<IEventExecutor>()->Enqueue(step);
    Wait(0.2);
    EXPECT_TRUE(hasRun) << "the event queue is blocked";
    EXPECT_EQ(Get<PostPurchaseData>()->PurchaseType(), PostPurchaseData::PurchaseCurrency::None);
    const auto user = Get<UserModel>();
    const standin::Account account = World().AccountOf(std::stoll(user->UserId));
    EXPECT_EQ(user->Chips, account.chips);
    EXPECT_EQ(user->Diamonds, account.diamonds);
    EXPECT_EQ(Get<LoyaltyUserModel>()->Bonus, account.club.points);
    const Node* bar = Find("HudView");
    // Without a HudView there are no labels to compare, and the checks of the models above have to
    // do.
    if (!bar) return;
    EXPECT_EQ(TextOf("SafeArea/Chips/Amount", bar), Util::NumberToString(account.chips));
    EXPECT_EQ(TextOf("SafeArea/Diamonds/Amount", bar), Util::NumberToString(account.diamonds));
}

}    // namespace tests
