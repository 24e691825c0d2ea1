#include <tuple>

#include "engine/device/application.h"
#include "shell/utils/Util.h"
#include "standin/attribution.h"
#include "tests/support/client/money_fixture.h"

namespace tests {
namespace {

using namespace Tessaro;
using namespace testing;
using Outcome = standin::GooglePlay::Outcome;
using standin::WebFault;

constexpr double LongestRetryWait = 16;    // seconds between two verifications

// What happens from the press on the buy button on, and how it has to end.
struct Mishap {
    const char* name;
    void (*play)(MoneyTest&, const Seller&);
    bool isPaid;
    const char* message = nullptr;    // the one popup that stays open
};

// The player has paid, and the backend hasn't heard of it.
void PayWhileVerificationFails(MoneyTest& test, const Seller& seller, const WebFault& fault) {
    test.World().Backend().Fail(VerificationPath, fault);
    test.Press(seller.buyButton);
    test.Pay();
    test.WaitUntil([&] { return !test.World().Backend().Requests(VerificationPath).empty(); });
    EXPECT_THAT(test.Charges(), IsEmpty());
}

void Reconnect(MoneyTest& test) {
    test.Answer("disconnected");
    test.WaitUntilBack();
}

const Mishap Mishaps[] = {
    {"TwoQuickPresses",
     [](MoneyTest& test, const Seller& seller) {
         test.PressTwice(seller.buyButton);
         test.Pay();
         test.Wait(2);
         EXPECT_EQ(test.PhoneStore().Count("purchase"), 1);
         EXPECT_THAT(test.World().Backend().Requests("fraud_check.php"), SizeIs(1));
     },
     true},
    {"Cancelled",
     [](MoneyTest& test, const Seller& seller) {
         test.Press(seller.buyButton);
         test.WaitFor("Sheet/Cancel");
         test.Wait(0.5);
         test.Press("Sheet/Cancel");
     },
     false},
    {"StoreError",
     [](MoneyTest& test, const Seller& seller) {
         test.PhoneStore().Script(Outcome::Error);
         test.Press(seller.buyButton);
     },
     false, "purchase_failed"},
    {"PendingAndPaidLater",
     [](MoneyTest& test, const Seller& seller) {
         test.PhoneStore().Script(Outcome::Pending);
         test.Press(seller.buyButton);
         test.Wait(1);
         test.ExpectAllSettled();
         EXPECT_THAT(test.Charges(), IsEmpty());
         test.PhoneStore().Approve(seller.productId);
     },
     true},
    {"FraudRefusal",
     [](MoneyTest& test, const Seller& seller) {
         test.World().ChangeBackend([](standin::BackendOptions& backend) { backend.fraudAnswer = "0"; });
         test.Press(seller.buyButton);
         test.Wait(1);
         EXPECT_EQ(test.PhoneStore().Count("purchase"), 0);
     },
     false, "fraud_warning_text"},
    {"FraudCheckOutOfReach",
     [](MoneyTest& test, const Seller& seller) {
         test.World().Backend().Fail("fraud_check.php", WebFault::Status(503));
         test.Press(seller.buyButton);
         test.Wait(1);
         EXPECT_EQ(test.PhoneStore().Count("purchase"), 0);
     },
     false},
    {"CatalogueOutOfReach",
     [](MoneyTest& test, const Seller& seller) {
         test.World().Backend().Fail("npe/mobile_products.php", WebFault::Status(503));
         test.Press(seller.buyButton);
         test.Pay();
     },
     true},
    {"StoreSilentThenItsAnswerLost",
     [](MoneyTest& test, const Seller& seller) {
         test.PhoneStore().Script(Outcome::NoDialog);
         test.Press(seller.buyButton);
         test.Wait(11);
         test.ExpectAllSettled();
         test.PhoneStore().Script(Outcome::Unanswered);
         test.Press(seller.buyButton);
         engine::application.SetPaused(true);
         engine::application.SetPaused(false);
     },
     true},
    {"BackendDownAfterPaying",
     [](MoneyTest& test, const Seller& seller) {
         PayWhileVerificationFails(test, seller, WebFault::Status(503));
         test.WaitUntil([&] { return test.World().Backend().Requests(VerificationPath).size() == 3; });
         test.World().Backend().Mend();
     },
     true, "purchase_failed"},
    {"AnswerLostAfterTheCredit",
     [](MoneyTest& test, const Seller& seller) {
         test.World().Backend().Fail(VerificationPath, WebFault::LostAnswer().Times(1));
         test.Press(seller.buyButton);
         test.Pay();
     },
     true, "purchase_failed"},
    {"LineCutAfterPaying",
     [](MoneyTest& test, const Seller& seller) {
         test.PhoneStore().Script(Outcome::Silence);
         test.Press(seller.buyButton);
         test.Wait(1);
         test.Server().Do(standin::Fault::Close);
         test.PhoneStore().Decide(Outcome::Bought);
         Reconnect(test);
     },
     true},
    {"SentToTheLoginWhilePaying",
     [](MoneyTest& test, const Seller& seller) {
         test.PhoneStore().Script(Outcome::Silence);
         test.Press(seller.buyButton);
         test.Wait(1);
         test.SignOut();
         test.PhoneStore().Decide(Outcome::Bought);
         test.Wait(1);
         test.SignInAgain();
     },
     true},
    {"AnswerLostUntilTheNextSignIn",
     [](MoneyTest& test, const Seller& seller) {
         test.PhoneStore().Script(Outcome::Unanswered);
         test.Press(seller.buyButton);
         test.Wait(11);
         test.SignOut();
         test.SignInAgain();
     },
     true},
    {"TriesUsedUpAtTheLogin",
     [](MoneyTest& test, const Seller& seller) {
         PayWhileVerificationFails(test, seller, WebFault::Empty());
         test.SignOut();
         const int asked = test.PhoneStore().Count("getPurchases");
         for (int tries = 0; tries < 105; ++tries) {
             test.Step(LongestRetryWait);
             test.Wait(0.2);
         }
         EXPECT_EQ(test.PhoneStore().Count("getPurchases"), asked + 1) << "they begin anew";
         test.World().Backend().Mend();
         test.SignInAgain();
     },
     true},
    {"KilledAfterPaying",
     [](MoneyTest& test, const Seller& seller) {
         PayWhileVerificationFails(test, seller, WebFault::Hanging());
         test.Restart();
         test.World().Backend().Mend();
         test.SignInAgain();
     },
     true},
    {"KilledAfterPayingForWhatIsNoLongerSold",
     [](MoneyTest& test, const Seller& seller) {
         PayWhileVerificationFails(test, seller, WebFault::Hanging());
         test.Restart();
         test.World().Backend().Mend();
         const bool isSpin = seller.goods;    // which only the catalogue tells from a package
         if (!isSpin) test.World().Backend().Fail("npe/mobile_products.php", WebFault::Body("{}"));
         test.SignInAgain();
     },
     true},
    {"SomebodyElseSignsInAfterPaying",
     [](MoneyTest& test, const Seller& seller) {
         PayWhileVerificationFails(test, seller, WebFault::Empty());
         test.SignOut();
         test.World().Backend().Mend();
         test.SignInAsAnother();
         test.Wait(LongestRetryWait);
         EXPECT_THAT(test.Charges(), IsEmpty());
         test.SignOut();
         test.SignInAgain();
     },
     true},
};

// What the attribution service has heard of the player's money.
std::vector<std::string> ReportedRevenues() {
    std::vector<std::string> revenues;
    for (const auto& [name, values] : dynamic_cast<standin::Attribution&>(*engine::attribution).events)
        if (name == "purchase")
            for (const auto& [key, value] : values)
                if (key == "af_revenue") revenues.push_back(value);
    return revenues;
}

// Every screen that sells meets every mishap.
class PurchaseMishapTest : public MoneyTest, public WithParamInterface<std::tuple<std::size_t, std::size_t>> {};

TEST_P(PurchaseMishapTest, ChargesAndDeliversOnceOrNotAtAll) {
    const Seller& seller = AllSellers()[std::get<0>(GetParam())];
    const Mishap& mishap = Mishaps[std::get<1>(GetParam())];
    std::vector<std::string> tokens;
    Reach(seller);
    const engine::Subscription onCall = PhoneStore().Called.Subscribe([&](const auto&) {
        for (const auto& order : PhoneStore().Held()) tokens.push_back(standin::PurchaseToken(order.ids));
    });

    mishap.play(*this, seller);
    WaitUntil([&] { return PhoneStore().Held().empty(); }, 2 * LongestRetryWait);
    Wait(5);    // the coins fly

    const int once = mishap.isPaid ? 1 : 0;
    EXPECT_THAT(Charges(), AllOf(SizeIs(once), Each(Field(&standin::LedgerEntry::account, Guest))));
    EXPECT_EQ(seller.deliveries(World(), Guest), once);
    EXPECT_THAT(ReportedRevenues(), AllOf(SizeIs(once), Each(ContainsRegex("^[0-9]+[.,]?[0-9]*$"))));
    if (seller.goods) { EXPECT_EQ(Find(seller.goods) != nullptr, mishap.isPaid); }
    if (mishap.message) EXPECT_THAT(Messages(), ElementsAre(Util::Localized(mishap.message)));
    else EXPECT_THAT(Messages(), IsEmpty());
    ExpectAllSettled();
    for (const std::string& token : tokens) EXPECT_THAT(Log(), Not(HasSubstr(token)));
    EXPECT_THAT(TakeErrors(), Each(Not(HasSubstr("Post Purchase Error"))));    // failed requests are errors too
}

INSTANTIATE_TEST_SUITE_P(Money, PurchaseMishapTest,
                         Combine(Range<std::size_t>(0, AllSellers().size()), Range<std::size_t>(0, std::size(Mishaps))),
                         [](const auto& row) {
                             return std::string(AllSellers()[std::get<0>(row.param)].name) + "_" +
                                    Mishaps[std::get<1>(row.param)].name;
                         });

}    // namespace
}    // namespace tests
