/*
 * Follows purchases from the shop through the backend's verification to the credit, mostly with a
 * scripted phone store and a backend that can be made to fail. Buy starts a purchase and gathers
 * its statuses in heard, while Charges, Held and the credit events show what the backend booked,
 * what the store still holds and what the player was told. Many tests turn on order: a
 * verification that is slow, repeated or overtaken by another purchase, a sign-out or a restart.
 * The canvas shop, the owed chip refresh, the catalogue and the partner codes are checked at the
 * end.
 */
#include "engine/storage/preferences.h"
#include "server_link/models/UserModel.h"
#include "shell/contexts/ITransitionManager.h"
#include "store/billing/FacebookBillingService.h"
#include "store/billing/IPostChipPurchaseInformer.h"
#include "store/billing/KovelaCatalogService.h"
#include "store/billing/KovelaIAPService.h"
#include "store/billing/MobileBillingService.h"
#include "store/models/ProductsData.h"
#include "store/partners/PartnerService.h"
#include "tests/support/client/money_fixture.h"
#include "web_api/http/IWebService.h"

namespace tests {
namespace {

using namespace Tessaro;
using namespace testing;
using standin::WebFault;

class BillingTest : public MoneyTest {
protected:
    // The product is chosen first, because the purchase takes it from SelectedProductItem. Success
    // and failure go into the same list, so one expected entry also means that no second callback
    // came.
    void Buy(IBillingService& billing, const std::string& productId) {
        const auto products = Get<ProductsData>();
        products->SetSelectedProduct(productId);
        billing.PurchaseItem(
            products->SelectedProductItem,
            [this](const BillingResult& result) { heard.push_back(result.BillingStatus); },
            [this](BillingStatus status) { heard.push_back(status); });
    }
    // Empties the list as it hands it over, so the next check sees only what came later.
    std::vector<BillingStatus> TakeHeard() { return std::exchange(heard, {}); }
    ContextServiceLocator MasterLocator() const { return {ContextInitializerType::Master, *master}; }

    std::vector<BillingStatus> heard;
};

TEST_F(BillingTest, TurnsEachAnswerOfTheBackendIntoAResultAndAStatus) {
    using enum IAP::CreateTransactionError;
    using enum BillingStatus;
    struct Case {
        WebFault answer;
        // Empty when the transaction is expected to succeed.
        std::optional<IAP::CreateTransactionError> error;
        std::vector<BillingStatus> statuses;
    };
    // Statuses 1 and 2 verify the purchase and 0 refuses it, even under HTTP 400. Anything else is
    // a network failure that may be tried again, so a status 1 under HTTP 400 is no success. The
    // status that is heard can differ from the error: a 500 without text gives NetworkFailed, one
    // with text TransactionError.
    const Case cases[] = {
        {WebFault::Body(R"({"status":1})"), std::nullopt, {}},
        {WebFault::Body(R"({"status":2})"), std::nullopt, {}},
        {WebFault::Body(R"({"status":0})"), InvalidTransaction, {TransactionError}},
        {WebFault::Body(R"({"status":3})"), NetworkFailure, {NetworkFailed}},
        {WebFault::Body(R"({"status":-5})"), NetworkFailure, {NetworkFailed}},
        {WebFault::Body("null"), NetworkFailure, {NetworkFailed}},
        {WebFault::Empty(), NetworkFailure, {NetworkFailed}},
        {WebFault::Status(400, R"({"status":0})"), InvalidTransaction, {TransactionError}},
        {WebFault::Status(400, R"({"status":1})"), NetworkFailure, {TransactionError}},
        {WebFault::Status(500, ""), NetworkFailure, {NetworkFailed}},
        {WebFault::Status(500, "bad token SECRET-TOKEN"), NetworkFailure, {TransactionError}},
        {WebFault::ClosedLine(), NetworkFailure, {TransactionError}},
    };
    StartAtHome();
    IgnoreErrors();
    // Built by hand, so that its status callback writes straight into heard and nothing else of
    // the shop takes part. The other two callbacks give no mark and do nothing.
    const auto service = std::make_shared<KovelaIAPService>(
        Get<UserModel>(), Get<IWebService>(), Get<ITransitionManager>(),
        KovelaIAPService::Callbacks{[](const std::string&) { return PostPurchaseData::NoMark; },
                                    [this](const auto&, BillingStatus status) { heard.push_back(status); },
                                    [](auto) {}});
    IAP::Impl::TransactionData paid{.ProductId = "chips_1"};
    paid.Purchase = {.TransactionId = "order-1", .ReceiptData = "", .Date = ""};
    // The same token stands in the body of one of the answers above, so the log check at the end
    // covers both ways in which it could get there.
    paid.Purchase->GooglePlay = {"", "okey", 0, "SECRET-TOKEN"};

    for (const Case& each : cases) {
        // The distance from the start of the array is the number of the case.
        SCOPED_TRACE(&each - cases);
        World().Backend().Fail(VerificationPath, each.answer);
        const auto validation = service->CreateTransaction(paid, std::nullopt);
        WaitUntil([&] { return validation.IsDone(); });
        const IAP::CreateTransactionResult& result = validation.Result();
        EXPECT_EQ(result.IsSuccessful() ? std::nullopt : std::optional(result.ErrorValue()), each.error);
        // A failed result must not carry the id of the transaction.
        EXPECT_EQ(result.TransactionId, each.error ? "" : "order-1");
        EXPECT_EQ(TakeHeard(), each.statuses);
    }
    EXPECT_THAT(Log(), Not(HasSubstr("SECRET-TOKEN")));
}

TEST_F(BillingTest, AnEarlierPurchaseNeitherEndsTheOpenOneNorTakesItsKindOfCredit) {
    using Outcome = standin::GooglePlay::Outcome;
    StartAtHome();
    const auto billing = Get<IBillingService>();
    std::vector<std::pair<PostPurchaseData::PurchaseCurrency, std::int64_t>> credits;
    const auto onCredit = Get<PostPurchaseData>()->OnPostPurchase.Subscribe(
        [&](auto currency, std::int64_t amount) { credits.emplace_back(currency, amount); });
    PhoneStore().Script(Outcome::Pending);
    // A pending payment ends the purchase for the buyer as NetworkFailed, although the store may
    // still approve it later.
    Buy(*billing, "chips_1");
    Wait(1);
    EXPECT_THAT(TakeHeard(), ElementsAre(BillingStatus::NetworkFailed));

    // The diamond purchase stays open without a decision while the earlier chips are approved.
    PhoneStore().Script(Outcome::Silence);
    Buy(*billing, "diamonds_1");
    Wait(1);
    // The first verification fails in a way that may be tried again, and the eight seconds below
    // leave room for the next try.
    World().Backend().Fail(VerificationPath, WebFault::Body(R"({"status":3})").Times(1));
    PhoneStore().Approve("chips_1");
    Wait(8);
    // The credit is of chips although diamonds are being bought, and the open purchase hears
    // nothing of it.
    EXPECT_THAT(credits, ElementsAre(Pair(PostPurchaseData::PurchaseCurrency::Chip, 25'000)));
    EXPECT_THAT(heard, IsEmpty());

    // Only now is the diamond purchase decided, and it ends with its own single Ok.
    PhoneStore().Decide(Outcome::Bought);
    Wait(2);
    EXPECT_THAT(heard, ElementsAre(BillingStatus::Ok));
    ExpectAllSettled();
}

TEST_F(BillingTest, ReportsAPurchaseOnceThoughItCouldNotBeFinishedAtFirst) {
    StartAtHome();
    const auto billing = Get<IBillingService>();
    // Holds back the first verification only, so the next purchase can overtake it.
    World().Backend().Fail(VerificationPath, WebFault::Slow(3).Times(1));
    PhoneStore().Script(standin::GooglePlay::Outcome::Pending);
    Buy(*billing, "diamonds_1");
    Wait(1);
    PhoneStore().Approve("diamonds_1");    // its verification ends after that of the next purchase
    PhoneStore().Script(standin::GooglePlay::Outcome::Bought);
    // Forgets the status with which the pending purchase ended, so that only diamonds_2 is counted
    // below.
    heard.clear();
    // The line to the store drops as soon as the next purchase is called, so neither purchase can
    // be finished there, whatever the backend says.
    const auto onCall = PhoneStore().Called.Subscribe([this](const standin::GooglePlay::Call& call) {
        if (call.method == "purchase") PhoneStore().SetConnected(false);
    });
    Wait(0.5);
    Buy(*billing, "diamonds_2");
    Wait(3);    // the end of diamonds_1's verification announces both
    // The store still holds both purchases, the state from which the reconnection has to recover.
    ASSERT_THAT(PhoneStore().Held(), SizeIs(2));

    PhoneStore().SetConnected(true);
    Wait(4);
    // Finishing both after the reconnection gives one Ok for diamonds_2 and no repeated report,
    // while the backend has charged each of the two once.
    EXPECT_THAT(heard, ElementsAre(BillingStatus::Ok));
    EXPECT_THAT(PhoneStore().Held(), IsEmpty());
    EXPECT_THAT(Charges(), SizeIs(2));
}

TEST_F(BillingTest, VerifiesFromThePaymentToTheCreditForThePlayerWhoPaid) {
    StartAtHome();
    IgnoreErrors();
    // Asks for the service at each call, so it also works after Restart.
    const auto isVerifying = [this] { return Get<IBillingService>()->IsVerifying(); };
    EXPECT_FALSE(isVerifying());
    // A 503 settles nothing, so the verification is tried again and again until Mend.
    World().Backend().Fail(VerificationPath, WebFault::Status(503));
    PhoneStore().Script(standin::GooglePlay::Outcome::Bought);
    Buy(*Get<IBillingService>(), "chips_1");
    WaitUntil(isVerifying);
    // Runs until the fourth request. The assertion leaves the test at once if verifying stops
    // early, since the loop might otherwise never end.
    while (World().Backend().Requests(VerificationPath).size() < 4) {
        ASSERT_TRUE(isVerifying()) << "between the tries too";
        Wait(0.1);
    }

    SignOut();
    SignInAsAnother();
    Wait(1);
    // The purchase belongs to the player who paid: another one signed in on the same phone isn't
    // verifying, and the first is again as soon as he returns.
    EXPECT_FALSE(isVerifying());
    SignOut();
    SignInAgain();
    EXPECT_TRUE(isVerifying());

    // The unfinished purchase must also survive a new start and be taken up again after the
    // sign-in.
    Restart();
    SignInAgain();
    WaitUntil(isVerifying);
    World().Backend().Mend();
    WaitUntil([&] { return !isVerifying(); });
    // Many tries have reached the backend by now, and they may add up to no more than one charge.
    EXPECT_THAT(Charges(), SizeIs(1));

    World().Backend().Fail(VerificationPath, WebFault::Body(R"({"status":0})"));
    PhoneStore().Script(standin::GooglePlay::Outcome::Bought);
    Buy(*Get<IBillingService>(), "chips_1");
    WaitUntil([this] { return !heard.empty(); });
    // Leaves a moment for the verifying to end after the status has been heard.
    Wait(0.1);
    EXPECT_FALSE(isVerifying()) << "refused for good";
}

TEST_F(BillingTest, TellsNobodyOfWhatAnotherPlayerHasBought) {
    StartAtHome();
    std::vector<std::string> purchased;
    const auto onPurchased =
        Get<IBillingService>()->OnItemPurchased.Subscribe([&](const std::string& id) { purchased.push_back(id); });
    for (const bool staysHere : {true, false}) {
        // Otherwise the wait for a request below would be satisfied by the one from the round
        // before.
        World().Backend().ForgetRequests();
        // Nine seconds leave time to change the player while the answer is still on its way.
        World().Backend().Fail(VerificationPath, WebFault::Slow(9));
        PhoneStore().Script(standin::GooglePlay::Outcome::Bought);
        Buy(*Get<IBillingService>(), "chips_1");
        WaitUntil([this] { return !World().Backend().Requests(VerificationPath).empty(); });
        if (!staysHere) {
            SignOut();
            SignInAsAnother();
            EXPECT_THAT(PhoneStore().Held(), SizeIs(1)) << "the answer is still to come";
        }
        // In both rounds the purchase is finished at the store. Only in the first, where the buyer
        // is still there, is it announced.
        WaitUntil([this] { return PhoneStore().Held().empty(); });
        EXPECT_THAT(std::exchange(purchased, {}), SizeIs(staysHere ? 1 : 0));
    }
}

TEST_F(BillingTest, ASpinThatIsPaidLateLeavesTheChipsFreeToChange) {
    StartAtHome();
    PhoneStore().Script(standin::GooglePlay::Outcome::Pending);
    Buy(*Get<IBillingService>(), "wheel_1");
    Wait(1);
    // The approval comes after the purchase has already ended as pending for the buyer, so the
    // spin is credited with no purchase open.
    PhoneStore().Approve("wheel_1");
    Wait(2);
    EXPECT_THAT(Charges(), SizeIs(1));
    ExpectAllSettled();
}

TEST_F(BillingTest, ChipsThatComeWhileASpinIsVerifiedAgainAreInTheBalance) {
    StartAtHome();
    IgnoreErrors();
    // The answer to the first verification gets lost, so the shop has to ask again about a spin
    // that may be booked already. One charge at the end shows that it wasn't booked twice.
    World().Backend().Fail(VerificationPath, WebFault::LostAnswer().Times(1));
    PhoneStore().Script(standin::GooglePlay::Outcome::Bought);
    Buy(*Get<IBillingService>(), "wheel_1");
    WaitUntil([this] { return World().Backend().Requests(VerificationPath).size() == 1; });
    // Set only after the first request is in, so that it applies to the second and keeps that one
    // open for two seconds.
    World().Backend().Fail(VerificationPath, WebFault::Slow(2));
    WaitUntil([this] { return World().Backend().Requests(VerificationPath).size() == 2; });
    World().ChangeAccount(Guest, [](standin::Account& guest) { guest.chips += 500; });    // for the day's bonus
    // The new balance reaches the client while the spin is still being verified, and the 500 chips
    // must not be lost when the spin is settled.
    Server().PushBalance(Guest);
    Wait(5);
    EXPECT_THAT(Charges(), SizeIs(1));
    ExpectAllSettled();
}

TEST_F(BillingTest, PurchasesThatAreCreditedTogetherAreAllInTheBalance) {
    StartAtHome();
    // Chips before diamonds and then the other way round, since the result must not depend on
    // which is credited first.
    for (const auto& [first, second] : {std::pair("chips_1", "diamonds_1"), {"diamonds_2", "chips_2"}}) {
        for (const char* product : {first, second}) {
            PhoneStore().Script(standin::GooglePlay::Outcome::Pending);
            Buy(*Get<IBillingService>(), product);
            Wait(1);
        }
        // Approved one right after the other, so that the second credit can come before the first
        // is settled.
        for (const char* product : {first, second}) PhoneStore().Approve(product);
        Wait(5);
        ExpectAllSettled();
    }
    // Two rounds of two purchases.
    EXPECT_THAT(Charges(), SizeIs(4));

    // Here the test pushes no balance after the change, so the 500 chips have to show up along
    // with a purchase of diamonds.
    World().ChangeAccount(Guest, [](standin::Account& guest) { guest.chips += 500; });    // for a video
    PhoneStore().Script(standin::GooglePlay::Outcome::Bought);
    Buy(*Get<IBillingService>(), "diamonds_1");
    Wait(5);
    ExpectAllSettled();
}

TEST_F(BillingTest, APurchaseThatCannotStartEndsAsNotInitialized) {
    StartAtHome();
    auto locator = MasterLocator();
    MobileBillingService withoutInventory(locator);
    // The answer is checked without any wait: such a service refuses within the call itself.
    Buy(withoutInventory, "chips_1");
    EXPECT_THAT(TakeHeard(), ElementsAre(BillingStatus::NotInitialized));

    // This service is ready, but the product has no id. The refusal takes a moment, and it must
    // arrive although no success callback was given.
    Get<IBillingService>()->PurchaseItem(std::make_shared<ProductItem>(), /*onSuccess=*/nullptr,
                                         [this](BillingStatus status) { heard.push_back(status); });
    Wait(0.2);
    EXPECT_THAT(TakeHeard(), ElementsAre(BillingStatus::NotInitialized)) << "refused without an event";
    TakeErrors();    // the missing product id
}

TEST_F(BillingTest, TheCanvasPaysWaitsAndVerifies) {
    StartAtHome();
    PhoneFacebook().isInitialized = true;
    auto locator = MasterLocator();
    FacebookBillingService canvas(locator);
    // Builds the result of a finished payment around a given signature, so that a forged and a
    // valid one differ in nothing else.
    const auto completed = [](const std::string& signature) {
        return R"({"status":"completed","payment_id":77,"request_id":"r","signed_request":")" + signature + "\"}";
    };
    // Made for the same payment id and product that the purchase below uses, which is what lets
    // the backend accept it.
    const std::string signature = standin::PurchaseToken({"77", "facebook", "diamonds_1"});
    std::vector<std::string> purchased;
    const auto onPurchased = canvas.OnItemPurchased.Subscribe([&](const std::string& id) { purchased.push_back(id); });
    // Only the last case is a valid payment, so after the whole table there may be one charge and
    // one announced product.
    const std::pair<std::string, BillingStatus> cases[] = {
        {R"({"error_code":1383010,"error_message":"closed"})", BillingStatus::Cancel},
        {R"({"error_code":1383001})", BillingStatus::TransactionError},
        {R"({"cancelled":true})", BillingStatus::Cancel},
        {R"({"status":"initiated"})", BillingStatus::TransactionError},
        {completed("forged"), BillingStatus::VerificationError},
        {completed(signature), BillingStatus::Ok},
    };
    for (const auto& [result, status] : cases) {
        SCOPED_TRACE(result);
        PhoneFacebook().paymentResult = result;
        World().Backend().ForgetRequests();
        Buy(canvas, "diamonds_1");
        // Brackets the pause before the verification: no request may have gone out after 2.8
        // seconds, and the status has to be there after 3.8.
        Wait(2.8);
        EXPECT_THAT(World().Backend().Requests("npe/callback.php"), IsEmpty());
        Wait(1);
        EXPECT_THAT(TakeHeard(), ElementsAre(status));
        ExpectAllSettled();
    }
    EXPECT_THAT(Charges(), SizeIs(1));
    EXPECT_THAT(purchased, ElementsAre("diamonds_1"));
    EXPECT_THAT(Log(), Not(HasSubstr(signature)));

    // The cancelled purchase gives up its own mark and must leave that of the bonus, which was
    // waiting before it.
    const auto bonus = Get<PostPurchaseData>()->Await(PostPurchaseData::PurchaseCurrency::Chip);
    PhoneFacebook().paymentResult = R"({"cancelled":true})";
    Buy(canvas, "diamonds_1");
    Wait(0.5);
    EXPECT_TRUE(Get<PostPurchaseData>()->IsAwaited(bonus));
}

TEST_F(BillingTest, AnOwedChipRefreshOutlastsARestartAndEndsWithTheAnswer) {
    constexpr char key[] = "PostChipPurchaseRequired";
    // Stands for a refresh still owed from an earlier run; getting home has to settle it and bring
    // the value to 0.
    engine::preferences.SetInt(key, 2);
    StartAtHome();
    EXPECT_EQ(engine::preferences.GetInt(key), 0);

    // Changed only on the server, so the client can learn of 4321 through nothing but the refresh.
    World().ChangeAccount(Guest, [](standin::Account& guest) { guest.chips = 4321; });
    Get<IPostChipPurchaseInformer>()->SendChipPurchaseSuccess();
    // Checked without a wait: the debt is written down before the answer can come, so an exit in
    // between would still leave it for the next start.
    EXPECT_EQ(engine::preferences.GetInt(key), 1);
    Wait(0.5);
    EXPECT_EQ(Get<UserModel>()->Chips, 4321);
    EXPECT_EQ(engine::preferences.GetInt(key), 0);
}

TEST(KovelaCatalogServiceTest, ListsEachProductUnderItsCategory) {
    const auto products = std::make_shared<ProductsData>();
    KovelaCatalogService catalog(products);
    // The text is empty in both calls. What decides is whether ProductsData has products.
    EXPECT_EQ(catalog.ParseProducts("", /*result=*/nullptr).ErrorValue(), IAP::FetchCatalogProductsError::NoProducts);

    const auto product = std::make_shared<ProductItem>();
    product->ProductId = "gems";
    product->Interval = "1.500";
    products->Diamonds = {product};
    const auto parsed = catalog.ParseProducts("", /*result=*/nullptr);
    ASSERT_TRUE(parsed.IsSuccessful());
    ASSERT_THAT(parsed.CatalogProducts, SizeIs(1));
    EXPECT_EQ(parsed.CatalogProducts[0].ProductId, "gems");
    EXPECT_EQ(parsed.CatalogProducts[0].Category, "diamonds");
    // The dot in "1.500" separates thousands, so the amount is 1500 and not one and a half.
    EXPECT_THAT(parsed.CatalogProducts[0].Adjustments, ElementsAre(Pair("diamonds", 1500)));
}

TEST(PartnerValidationTest, GoesByTheLengthInCharacters) {
    using enum PartnerType;
    // The Turkish code has 8 characters but 14 bytes in UTF-8, as six of its letters take two
    // bytes each, so counting bytes would refuse it. The first partner takes 8 or 10 characters
    // but not 9; the second takes 10 but not 11.
    const std::tuple<PartnerType, const char*, bool> cases[] = {
        {Dodov, "12345678", true}, {Dodov, "123456789", false},    {Dodov, "1234567890", true},
        {Dodov, "ÇİĞÖŞÜ12", true}, {Vidozove, "1234567890", true}, {Vidozove, "12345678901", false}};
    for (const auto& [partner, code, isValid] : cases)
        EXPECT_EQ(PartnerValidation::IsValidPartnerCode(partner, code), isValid) << code;
}

}    // namespace
}    // namespace tests
