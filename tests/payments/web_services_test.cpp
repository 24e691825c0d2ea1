#include "core_runtime/net/PlatformWebRequest.h"
#include "engine/base/bytes.h"
#include "engine/base/text.h"
#include "payments/OrvikDependencyPaymentsIapPlatform.h"
#include "payments/catalog/CatalogService.h"
#include "payments/service/InAppPurchaseService.h"
#include "standin/web/web_server.h"
#include "tests/payments/purchaser_fixture.h"
#include "tests/support/wait.h"

namespace tests {

using standin::WebAnswer, standin::WebFault;
using testing::ElementsAre, testing::EndsWith, testing::HasSubstr, testing::Not, testing::SizeIs, testing::StartsWith;

// The kit's own purchase service and catalogue source, against a server on this machine. The clock stands still, so
// nothing times out.
class PaymentsWebTest : public PurchaserTest {
public:
    PaymentsWebTest() {
        settings->Environment = Environment::Local;
        settings->LocalEnvironmentIp = web.Address();
        settings->ClientSharedKey = "key";
        client = std::make_shared<Vantor::Orvik::Services::Common::ServiceClient>(
            webClient, std::make_shared<Vantor::Orvik::Services::Common::ServicesSettings>());
        SignIn();
        service.emplace(client, settings);
    }

    void Until(const std::function<bool()>& isSo) {
        ASSERT_TRUE(tests::WaitUntil(isSo, [this] { Step(0); }));
    }
    template <class T> T Await(const engine::Task<T>& task) {
        Until([&] { return task.IsDone(); });
        return task.Result();
    }
    void Reply(int status, const std::string& body) {
        web.Fail("*", WebFault::Answering({.status = status, .body = body}));
    }
    std::string LastRequest() const { return web.Requests().back().method + " " + web.Requests().back().target; }
    std::string LastBody() const { return web.Requests().back().body; }

    static std::string Signed(const std::string& rows, const std::string& key = "key") {
        return R"({"generatedTimestamp":5,"digest":")" + engine::ToUpper(engine::HmacSha256(key, rows)) +
               R"(","catalog": )" + rows + "}";
    }

    standin::WebServer web;
    const std::shared_ptr<Vantor::Core::Net::WebClientBase> webClient =
        std::make_shared<Vantor::Core::Net::PlatformWebClient>(Vantor::Core::Net::NetSettings::Builder().Build());
    std::optional<InAppPurchaseService> service;
};

TEST_F(PaymentsWebTest, TheStatusOfTheReplyDecidesAValidation) {
    const auto transaction = TransactionFactoryBase::CreateComplete(
        "chips", {.TransactionId = "T", .ReceiptData = "R", .Date = "D", .GooglePlay = {{"S", "package", 0, "token"}}});
    const PassthroughData record("Q", "chips", engine::DateTime(), {{"buyer", 7}},
                                 std::make_shared<PurchasableItem>(catalog->rows[0]));
    const auto accepted = [](const std::string& attributes) {
        return ToJson(engine::ValueMap{
            {"transaction", engine::ValueMap{{"transaction_identifier", "T"}, {"customAttributes", attributes}}}});
    };
    const std::tuple<int, std::string, std::string> cases[] = {
        {202, "{}", "Pending"},
        {428, "no", "InvalidTransaction"},
        {404, "{}", "NetworkFailure"},
        {200, "{}", "InvalidTransaction"},
        {200, accepted("not JSON"), "T  {}"},
        {200, accepted(R"({"iap_client_request_id":"Q","iap_client_store_product":{"productId":"chips"},"buyer":7})"),
         R"(T Q {"buyer":7})"},
    };
    for (const auto& [status, body, expected] : cases) {
        Reply(status, body);
        const auto result = Await(service->CreateTransaction(transaction, record));
        EXPECT_EQ(result.IsSuccessful()
                      ? result.TransactionId + " " + result.PurchaseRequestId + " " + ToJson(result.Metadata)
                      : result.ErrorInfo()->Message,
                  expected);
    }
    EXPECT_EQ(LastRequest(), "POST /iap/v3/transactions");
    EXPECT_EQ(web.Requests().back().Header("iap-user-agent"), "IAP/2023.3.2");
    EXPECT_THAT(LastBody(), StartsWith(R"({"game_sku":"GOOGLE_PLAY","product_id":"chips","device":{"device_id":)"));
    EXPECT_THAT(
        LastBody(),
        EndsWith(R"("transaction_identifier":"T","receipt_data":"R","transaction_date":"D","request_id":"Q",)"
                 R"("game_sku_id":0,"localized_amount":0,"localized_currency":"USD","receipt_signature":"S"})"));

    settings->AndroidStoreOverride = AndroidStore::Amazon;
    web.Fail("*", WebFault::ClosedLine());
    EXPECT_EQ(Await(service->CreateTransaction(transaction, record)).ErrorValue(),
              CreateTransactionError::NetworkFailure);
    EXPECT_THAT(LastBody(), HasSubstr(R"("metadata":{"iap_client_request_id":"Q","iap_client_purchasable_item":{)"));
    client->SetSession(nullptr);
    EXPECT_EQ(service->CreateTransaction(transaction, record).Result().ErrorValue(),
              CreateTransactionError::NoUserAuth);
}

TEST_F(PaymentsWebTest, EachOperationGoesToItsEndPoint) {
    auto& api = *service;
    const WebPurchase wallet{
        .Id = "card", .ShouldSaveCard = true, .Vendor = DirectPayVendor::GoogleWalletStripe, .IntentId = "I"};
    const struct {
        std::function<engine::Task<>()> call;
        std::string request, inBody;
    } cases[] = {
        {[&] { return api.FetchProducts({"a"}, {}, {}); }, "POST products",
         R"({"product_ids":["a"],"locale":"en_US","currency":"USD",)"},
        {[&] { return api.FetchCatalogProducts({{.ProductId = "a"}}); }, "POST products/google_play",
         R"("currency":"XXX","product_id":"a"})"},
        {[&] {
             return api.FailedTransaction(
                 TransactionFactoryBase::CreateFailed("a", PurchaseFailedEventArgs::ErrorType::PurchaseError, "M"), {});
         },
         "POST failed_transactions", R"("error_code":"PurchaseError","error_message":"M"})"},
        {[&] { return api.FetchTransactionHistory(0, 500); }, "GET transactions?page=1&per_page=100", ""},
        {[&] { return api.FetchTransactionHistory(2, 20); }, "GET transactions?page=2&per_page=20", ""},
        {[&] { return api.FetchUnconsumed("a&b"); }, "GET transactions/unconsumed?store=google_play&token=a%26b", ""},
        {[&] { return api.Consume("a/b?", /*includeStoreInRequest=*/true); },
         "POST transactions/unconsumed/google_play/a%2Fb%3F/consume", "{}"},
        {[&] { return api.SubscriptionReclaim("R"); }, "POST subscriptions/ios/reclaim",
         R"({"gameSku":"GOOGLE_PLAY","receipt":"R",)"},
        {[&] { return api.SubscriptionReclaim(InAppPurchaseService::Receipts(1)); },
         "POST subscriptions/google_play/reclaim", R"("receipts":[{}])"},
        {[&] { return api.Reclaim("R", {}); }, "POST reclaim", R"("store":"google_play","receipts":"R"})"},
        {[&] { return api.GetSubscriptionIntroductoryPricingStatus(); },
         "GET subscriptions/GOOGLE_PLAY/getSubscriptionIntroPriceEligible", ""},
        {[&] { return api.GetUserSubscriptionsInformation(true); },
         "GET subscriptions/getUserSubscriptions?active=True", ""},
        {[&] { return api.ScreenUser("amazon", 1.5); }, "POST screen", R"({"store":"amazon","usd_amount":1.5})"},
        {[&] { return api.MakeWebPurchase(wallet); }, "POST purchases",
         R"("save_card":true,"vendor":"GOOGLE_WALLET_STRIPE","payment_source_id":"card","payment_intent_id":"I"})"},
        {[&] { return api.GetConfig(); }, "GET config?store=google_play", ""},
        {[&] { return api.DeleteSavedCard({"c"}); }, "POST cards", R"({"cards_to_delete":["c"]})"},
        {[&] { return api.GetCountryOfPurchase("TRY", ""); }, "POST getCountryOfPurchase", R"({"currency":"TRY"})"},
    };
    Reply(200, "{}");
    for (const auto& each : cases) {
        Await(each.call());
        EXPECT_EQ(LastRequest(), engine::Replace(each.request, " ", " /iap/v3/"));
        EXPECT_THAT(LastBody(), HasSubstr(each.inBody));
    }
}

TEST_F(PaymentsWebTest, RepliesKeepOnlyWholeEntries) {
    Reply(
        200,
        R"({"country":"TUR","active_cards":[{"id":"c","card_number":"42"}],"subscriptions":[{"product_id":"club","cancelled_at":null}],
        "products":[{"product_id":"a","type":"durable","transaction_id":"T"},{"product_id":"b"}],"catalog":[{"id":"a","product_id":"a"},{"id":"b"}],
        "transactions":[{"transaction_id":"T","transaction_date":"D","purchase_request_id":"Q","purchase_request_date":"?","product_id":"a"},{}]})");
    EXPECT_THAT(Await(service->Reclaim("R", {})).RestoredPurchases, ElementsAre(RestoredPurchase{"a", "durable", "T"}));
    EXPECT_THAT(Await(service->FetchCatalogProducts({})).CatalogProducts, SizeIs(1));
    EXPECT_THAT(Await(service->FetchUnconsumed("")).SuccessValue(), SizeIs(1));
    EXPECT_EQ(Await(service->DeleteSavedCard({}))->at(0).CardNumber, "42");
    EXPECT_EQ(Await(service->GetUserSubscriptionsInformation(false)).SuccessValue().at("club").GameSkuId, -1);
    EXPECT_EQ(Await(service->GetCountryOfPurchase("TRY", "")).Currency, "TRY");

    Reply(403, "refused");
    EXPECT_EQ(Await(service->Consume("T", /*includeStoreInRequest=*/false)), ConsumeResult::Unfulfilled);
    EXPECT_EQ(Await(service->FetchUnconsumed("")).ErrorValue(), FetchUnconsumedError::UnsupportedStore);
    EXPECT_THAT(Await(service->SubscriptionReclaim("R")).ErrorInfo()->Message, EndsWith("with code = 403 "));
    EXPECT_EQ(Await(service->MakeWebPurchase({})).ErrorInfo()->Message, "refused");
    EXPECT_FALSE(Await(service->DeleteSavedCard({})));
}

TEST_F(PaymentsWebTest, TheCatalogueIsBelievedOnlyWithItsDigest) {
    using enum FetchCatalogProductsError;
    settings->CatalogRetryInitialDelay = settings->CatalogMaxRetryDelay = engine::TimeSpan::Zero();
    CatalogService source(webClient, web.Address() + "/catalog", engine::TimeSpan::Zero(), "key", settings);
    const std::string rows =
        R"([{"id":"chips","product_id":"p","name":"\u00e7ip","usd_amount":4.99},{"id":"no product"}])";
    Reply(200, Signed(rows));
    web.Fail("*", WebFault::Status(503).Times(3));
    const auto fetched = Await(source.FetchProducts());
    ASSERT_THAT(fetched.CatalogProducts, SizeIs(1));
    EXPECT_EQ(fetched.CatalogTimestamp, engine::DateTime::FromUnixSeconds(5));
    web.Fail("*", WebFault::Status(503).Times(4));
    EXPECT_EQ(Await(source.FetchProducts()).ErrorValue(), RequestFailed);

    const std::pair<std::string, FetchCatalogProductsError> refused[] = {{"", EmptyResponse},
                                                                         {"null", InvalidResponse},
                                                                         {"{}", InvalidDigest},
                                                                         {Signed("[]"), NoProducts},
                                                                         {Signed(rows, "another key"), InvalidDigest}};
    for (const auto& [text, error] : refused) {
        const auto parsed = source.ParseProducts(text, /*result=*/nullptr);
        EXPECT_EQ(parsed.ErrorValue(), error) << text;
        EXPECT_THAT(parsed.ErrorInfo()->Message, Not(HasSubstr(engine::HmacSha256("key", rows))));
    }
    webClient->Dispose();
    EXPECT_THAT(FailureMessage(source.FetchProducts()), HasSubstr("The web client has been disposed"));
}

TEST_F(PaymentsWebTest, TheKitsContainerMakesAPurchaserThatSells) {
    using namespace Vantor::Core;
    const auto route = [&](const char* method, const char* path, const std::string& body) {
        web.Route(method, path, [body](const auto&) { return WebAnswer{.body = body}; });
    };
    route("GET", "iap/catalog/55/GOOGLE_PLAY.json", Signed(R"([{"id":"chips","product_id":"chips"}])"));
    route("POST", "iap/v3/transactions/initialize", R"({"screen_result":{"success":true}})");
    route("POST", "iap/v3/transactions", R"({"transaction":{"transaction_identifier":"T"}})");
    settings->VantorAppId = "55";
    settings->LocalEnvironmentIp = engine::Replace(web.Address(), "http://", "");
    webClient->SetRewriteHook(
        [](Net::WebRequestBase& request) { request.SetUrl(engine::Replace(request.Url(), "https:", "http:")); });

    Orvik::Builder builder({"55", "1"});
    builder.Register<OrvikDependencyPaymentsIapPlatform>();
    builder.Register<Util::OrvikDependencyCoreUtilPlatform>();
    builder.Set(settings);
    builder.Set(webClient);
    builder.Set(client);
    const auto kit = builder.Build(false);
    purchaser = std::dynamic_pointer_cast<InAppPurchaser>(kit->Get<InAppPurchaserBase>());
    Listen();
    Until([&] { return purchaser->PurchasableItemsStatus() == PurchasableItemsStatus::Successful; });
    engine::ReportIfFails(Buy());
    Until([&] { return store->Count("consumeAsync") > 0; });
    EXPECT_THAT(events, ElementsAre("completed chips"));
    EXPECT_THAT(web.Requests("iap/v3/transactions/initialize").at(0).body, HasSubstr(R"("buyer":"Ada"})"));
}

}    // namespace tests
