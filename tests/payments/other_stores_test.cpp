/*
 * Runs the purchaser against scripted Amazon and Apple plug-ins and a simulated store, then checks
 * which store the settings select. The fake plug-ins only write down calls and keep the callback
 * ids they were given; a test plays the native side by sending JSON to one of these ids. The store
 * turns that JSON into validations on the fake server and into events, which Heard() returns. The
 * purchaser must be started before the first answer, because the ids arrive while it starts.
 */
#include "engine/base/format.h"
#include "engine/base/text.h"
#include "engine/device/bridge.h"
#include "payments/stores/AppleStore.h"
#include "payments/stores/CreateStore.h"
#include "payments/stores/SimulationStore.h"
#include "payments/stores/android/AmazonStore.h"
#include "payments/stores/android/GooglePlayStore.h"
#include "standin/plugin_answer.h"
#include "tests/payments/purchaser_fixture.h"

namespace tests {

using testing::Contains, testing::ElementsAre, testing::HasSubstr, testing::IsEmpty, testing::SizeIs,
    testing::StartsWith;

// A plug-in that writes down its calls. The test answers.
class ScriptedPluginTest : public PurchaserTest {
public:
    // A channel's numeric value is its position in the ids joined with |, so the enum and the
    // order of registration must agree; at() throws for a position past the end. The wait gives
    // the purchaser time to handle the answer before the test goes on.
    void Answer(Channel channel, const std::string& data, const std::optional<std::string>& error = {}) {
        standin::AnswerPlugin(engine::Split(callbackIds, "|").at(static_cast<std::size_t>(channel)), data, error);
        Wait(0.2);
    }
    // Empties the list as it reads, so a later check sees only the calls made since.
    Lines TakeCalls() { return std::exchange(calls, {}); }

    std::string callbackIds;
    Lines calls;
};

// --- Amazon

class AmazonTest : public ScriptedPluginTest {
public:
    AmazonTest() {
        engine::NativeObject::Methods methods{{"setCallback", [this](std::string ids) { callbackIds = ids; }}};
        // Each lambda copies its name, because the loop variable is gone by the time the store
        // calls. The second loop is separate because its methods take a JSON argument.
        for (const std::string name : {"bindService", "unbindService", "getUserData"})
            methods.emplace(name, [this, name] { calls.push_back(name); });
        for (const std::string name : {"getItemSkus", "purchase", "getPurchases", "consume"})
            methods.emplace(name, [this, name](std::string json) { calls.push_back(name + " " + json); });
        const auto construct = [methods](std::string) { return engine::NativeProxy(methods); };
        engine::RegisterNative("AmazonBillingService", engine::NativeProxy({{engine::NativeConstructor, construct}}));
        settings->AndroidStoreOverride = AndroidStore::Amazon;
    }
    // The purchaser belongs to the base class and would outlive callbackIds and calls, into which
    // the registered methods write. It goes first, while both still exist.
    ~AmazonTest() override {
        purchaser.reset();
        engine::RegisterNative("AmazonBillingService", nullptr);
    }

    // The sandbox_mode sent here comes back as "Sandbox: True" in the validation of a purchase.
    void Connect() {
        Start();
        Answer(Channel::Initialization, R"({"status":true,"sandbox_mode":true})");
    }
    void AnswerProducts(const std::string& id) {
        Answer(Channel::Products, R"({"status":true,"products":[{"product_id":")" + id +
                                      R"(","title":"T","description":"","price":"$1"}]})");
    }
};

TEST_F(AmazonTest, BuysAndFulfilsAndIgnoresAReceiptThatComesAgain) {
    Connect();
    AnswerProducts("chips");
    engine::ReportIfFails(Buy());
    const std::string bought = R"({"status":true,"product_id":"chips","user_id":"u1","receipt_id":"r1"})";
    Answer(Channel::Purchase, bought);
    Answer(Channel::Finish, R"({"status":true,"receipt_id":"r1"})");
    // Resuming asks for purchases again, and receipt r1 comes back although it was consumed.
    // Nothing may follow from it: there is still one completion, one consume and one validation.
    purchaser->OnResume();
    Answer(Channel::Purchase, bought);
    EXPECT_THAT(Heard(), ElementsAre("completed chips"));
    EXPECT_THAT(TakeCalls(), ElementsAre("bindService", R"(getPurchases {"reset":false})",
                                         R"(getItemSkus ["chips","diamonds"])", R"(purchase {"product_id":"chips"})",
                                         R"(consume {"receipt_id":"r1","fulfillment_result":"FULFILLED"})",
                                         R"(getPurchases {"reset":false})"));
    ASSERT_THAT(server->validations, SizeIs(1));
    EXPECT_EQ(server->validations[0].Purchase->Amazon->ToString(), "UserId: u1, Sandbox: True");
    EXPECT_THAT(Records(), IsEmpty());

    // Code 10000 ends as a cancellation and 10008 as a failure. Neither answer names a product, so
    // the store has to tie it to the purchase in progress. The failure text takes its ResponseCode
    // from the data, not the errorCode 1 of the error part, which supplies the message.
    const auto cancelled = Buy();
    Answer(Channel::Purchase, R"({"status":false,"errorCode":10000})");
    EXPECT_TRUE(cancelled.IsDone()) << "though the answer names no product";
    engine::ReportIfFails(Buy());
    Answer(Channel::Purchase, R"({"status":false,"errorCode":10008})", R"({"errorCode":1,"errorMessage":"why"})");
    EXPECT_THAT(Heard(),
                ElementsAre("cancelled chips", HasSubstr("Amazon native purchase response failed ResponseCode=10008 "
                                                         "NativeMessage=why. error=amazon_purchase_failure")));

    const auto link = purchaser->GetQuarnData("okey://store", /*includePlayerId=*/false, /*includeLocale=*/false);
    Answer(Channel::UserData, R"({"status":true,"userId":"u1","marketplace":"de"})");
    EXPECT_EQ(server->preferredCountry, "DEU");
    EXPECT_EQ(link.Result().Currency, "XXX");
}

TEST_F(AmazonTest, AsksInBatchesAndALostAnswerBlocksNoLaterFetch) {
    // With chips and diamonds already in the catalog this makes 250 products, hence batches of
    // 100, 100 and 50. The first fetch gets an answer for only one of its three requests.
    for (int i = 0; i < 248; ++i) catalog->Add("item" + std::to_string(i));
    Connect();
    AnswerProducts("chips");
    Wait(10);
    EXPECT_EQ(purchaser->PurchasableItemsStatus(), PurchasableItemsStatus::StoreProductsNotFetched);

    // Drops the first fetch's calls so that only the second's are measured. All three requests go
    // out before any answer. The ids hold no comma, so splitting a call at its commas counts them.
    calls.clear();
    const auto fetch = purchaser->FetchProducts();
    std::vector<std::size_t> sizes;
    for (const std::string& call : calls) sizes.push_back(engine::Split(call, ",").size());
    EXPECT_THAT(sizes, ElementsAre(100, 100, 50));
    // The fetch waits for one answer per batch, whatever the answer holds: it is still open after
    // two and ends with the third, although that repeats chips. Two of 250 ids were found, which
    // leaves 248 invalid.
    AnswerProducts("chips");
    AnswerProducts("diamonds");
    EXPECT_FALSE(fetch.IsDone());
    AnswerProducts("chips");
    EXPECT_EQ(fetch.Result().Status, PurchasableItemsStatus::Successful);
    EXPECT_THAT(fetch.Result().InvalidProductIds, SizeIs(248));
}

// --- Apple

class AppleTest : public ScriptedPluginTest {
public:
    struct Bridge : AppleStoreAdapter {
        explicit Bridge(AppleTest& test) : test(test) {}
        void Initialize(const std::string&, const std::string& ids) override { test.callbackIds = ids; }
        void GetProducts(const std::string& ids) override { test.calls.push_back("products " + ids); }
        void Purchase(const std::string& productId, const std::string&) override {
            test.calls.push_back("purchase " + productId);
        }
        void FinishPurchase(const std::string& id) override { test.calls.push_back("finish " + id); }
        // The text is pasted between the brackets, so it must consist of ids with their quotes.
        // Left empty, it gives an empty list.
        std::optional<std::string> GetInflightPurchases() override {
            return R"({"status":true,"product_identifiers":[)" + test.inflight + "]}";
        }
        AppleTest& test;
    };

    // An AppleStore needs the context of an existing purchaser. So the purchaser is made without
    // initializing, the override is set next, and only then does Initialize run.
    AppleTest() {
        UseStore(Store::Apple);
        settings->InitializeInAppPurchaserOnConstruct = false;
        Start();
        InAppPurchaser::OverrideStore = std::make_shared<AppleStore>(
            purchaser->GetStoreContext(), std::make_shared<Bridge>(*this), AppleStore::AppleStoreType::IOS);
        engine::ReportIfFails(purchaser->Initialize());
        Answer(
            Channel::Products,
            R"({"status":true,"products":[{"product_identifier":"chips","localized_name":"N","localized_desc":"D","price":"P","price_amount":"1,000.50"}]})");
    }

    // The state also names the transaction, so a call "finish t3" can be traced to state 3.
    // Doubled braces are literal ones, and extra fields must begin with a comma.
    void Report(int state, const std::string& more = "") {
        Answer(Channel::Purchase,
               engine::Format(
                   R"({{"product_identifier":"chips","transaction_identifier":"t{0}","transaction_state":{0}{1}}})",
                   state, more));
    }

    std::string inflight;
};

TEST_F(AppleTest, FollowsTheStatesOfATransaction) {
    EXPECT_EQ(purchaser->FindByProductId("chips")->PriceAmount, engine::Decimal::Parse("1000.5"));
    const auto purchase = Buy();
    // None of these ends the purchase, and only 4 is heard, as "unpaid chips".
    for (const int stillOpen : {0, 9, 4}) Report(stillOpen);
    EXPECT_FALSE(purchase.IsDone());
    Report(1);
    EXPECT_TRUE(purchase.IsDone());
    Report(3);
    // The domain decides: code 2 of SKErrorDomain is a cancellation, the same code of another
    // domain an error. Neither leads to a finish call, so t2 is missing from the calls below.
    Report(2, R"(,"error_domain":"SKErrorDomain","error_code":2)");
    Report(2, R"(,"error_domain":"Other","error_code":2)");
    EXPECT_THAT(Heard(), ElementsAre("unpaid chips", "completed chips", "completed chips", "cancelled chips",
                                     "-5000 chips: SKError=2, Domain=Other, Message=unknown"));
    EXPECT_THAT(TakeCalls(), ElementsAre("products chips,diamonds", "purchase chips", "finish t1", "finish t3"));
}

TEST_F(AppleTest, RefusesAProductInFlightAndPrunesTheRecordsOfOthers) {
    engine::ReportIfFails(Buy("diamonds"));
    engine::ReportIfFails(Buy());
    EXPECT_THAT(Records(), SizeIs(2)) << "an empty list prunes nothing";
    Report(4);
    // From here the plug-in names chips as in flight, so another purchase of it is refused. The
    // refused attempt prunes nothing: the diamonds record is still at index 0 afterwards.
    inflight = R"("chips")";
    engine::ReportIfFails(Buy());
    EXPECT_THAT(Heard(), ElementsAre("unpaid chips", "-3100 chips: Found an existing purchase request in progress."));
    EXPECT_THAT(Counted("purchase", {"phylum", "family"}), Contains("synchronized/" + Records()[1].PurchaseRequestId));

    // Read before the next purchase, which drops this record because diamonds is not in the
    // plug-in's list. A new one takes its place, so there are two records before and after.
    const std::string stale = Records()[0].PurchaseRequestId;
    engine::ReportIfFails(Buy("diamonds"));
    EXPECT_THAT(Counted("synchronize_purchase_requests", {"class", "milestone"}), ElementsAre("diamonds/" + stale));
    EXPECT_THAT(Records(), SizeIs(2));
}

TEST_F(AppleTest, TellsOfARestoreOnlyWhenTheUserAskedForIt) {
    // The first restore reaches the server but is not announced, since its answer lacks the user's
    // flag. The third has the flag but no receipt, so the server is not asked and the user hears
    // that nothing was restored.
    server->restored = {{"chips", "durable", "t1"}};
    Answer(Channel::Restore, R"({"status":true,"transaction_receipt":"quiet"})");
    Answer(Channel::Restore, R"({"status":true,"transaction_receipt":"asked","isUserInitiatedRefreshReceipt":true})");
    Answer(Channel::Restore, R"({"status":true,"isUserInitiatedRefreshReceipt":true})");
    EXPECT_THAT(server->reclaims, ElementsAre("quiet", "asked"));
    EXPECT_THAT(Heard(), ElementsAre("restored chips", "not restored"));
}

// --- the simulation

TEST_F(PurchaserTest, TheSimulationEndsPurchasesAsItsControllerSays) {
    using Decision = engine::Task<SimulatorPurchaseConfig>;
    using enum SimulatorPurchaseStatus;
    struct Controller : SimulatorStoreControllerDefault {
        Decision next = Decision::Cancelled();
        Decision OnPurchase(const PurchaseRequest&, const AdditionalPurchaseParams&) override { return next; }
    };
    const auto controller = std::make_shared<Controller>();
    UseStore(Store::Steam);
    settings->SimulatorStoreController = controller;
    server->products =
        R"({"products":[{"product_id":"chips","name":"N","description":"","display_price":"1 $"},{"product_id":"diamonds"}]})";
    Start();
    EXPECT_THAT(purchaser->UpdateWebCurrency("EUR").Result().InvalidProductIds, ElementsAre("diamonds"));
    EXPECT_EQ(purchaser->WebCurrency(), "EUR");

    const auto config = [](SimulatorPurchaseConfig value) { return Finished(value); };
    // A task that fails gives the same event as the status Failed, and Unknown gives none. The
    // last case completes in spite of its Cancelled status, one hour being set as its delay.
    const std::pair<Decision, Lines> cases[] = {
        {config({Success}), {"completed chips"}},
        {config({SimulatorPurchaseStatus::Failed}), {"-5000 chips: Simulated Failure"}},
        {config({PurchaseWarning}), {"warning chips"}},
        {config({PurchasePendingApproval}), {"unpaid chips"}},
        {config({Unknown}), {}},
        {Decision::Cancelled(), {"cancelled chips"}},
        {Decision::Failed(std::make_exception_ptr(std::runtime_error("no"))), {"-5000 chips: Simulated Failure"}},
        {config({Cancelled, true, engine::TimeSpan::FromHours(1)}), {"completed chips"}},
    };
    for (const auto& [decision, expected] : cases) {
        controller->next = decision;
        // The purchase's task succeeds even when the decision is a failure or a cancellation; the
        // outcome arrives as an event.
        EXPECT_TRUE(Succeeded(Buy()));
        EXPECT_EQ(Heard(), expected);
    }
    // The delayed completion carries no request, and its validation names the end of the delay:
    // 12:00 on the test clock plus one hour.
    EXPECT_FALSE(completions.back().PurchaseRequestInfo);
    EXPECT_THAT(server->validations.back().Purchase->Simulator->ToString(),
                StartsWith("DelayedUntil: 2026-01-01T13:00"));
}

TEST_F(PurchaserTest, NoValueOfTheSettingsLeadsToTheSimulation) {
    using Vantor::Core::Platform::Platform;
    Start();
    for (int platform = -1; platform <= static_cast<int>(Platform::NoValue) + 1; ++platform)
        for (const std::optional<int> chosen : {std::optional<int>(), {0}, {1}, {6}}) {
            settings->Platform = static_cast<Platform>(platform);
            settings->AndroidStoreOverride = chosen ? std::optional(static_cast<AndroidStore>(*chosen)) : std::nullopt;
            settings->StandaloneStoreOverride = StandaloneStore::Steam;
            settings->WebStoreOverride = WebStore::Facebook;
            // An override of 0 or 1 beats the platform. With none, or with the value 6, the
            // platform decides, and only Amazon leads to the Amazon store. The Steam and Facebook
            // overrides change nothing.
            const bool isAmazon = chosen == 1 || (chosen != 0 && settings->Platform == Platform::Amazon);
            const auto made = CreateStore(purchaser->GetStoreContext());
            EXPECT_EQ(static_cast<StoreCommon&>(*made).StorePrefix(), isAmazon ? "amazon_" : "google_play_");
        }
}

}    // namespace tests
