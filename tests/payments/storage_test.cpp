#include <gmock/gmock.h>

#include "core_runtime/storage/InMemoryPreferences.h"
#include "engine/base/clock.h"
#include "engine/base/culture.h"
#include "engine/storage/files.h"
#include "payments/catalog/CatalogSerializer.h"
#include "payments/models/Reading.h"
#include "payments/settings/InAppPurchaseSettings.h"
#include "payments/storage/PassthroughDataRepository.h"
#include "payments/storage/ScreenResultCache.h"
#include "payments/stores/android/PurchaseGoogleCallbackResponse.h"
#include "payments/transactions/TransactionData.h"
#include "tests/support/scene_fixture.h"

namespace tests {

using namespace Vantor::Payments::IAP;
using namespace Vantor::Payments::IAP::Impl;

class PaymentFilesTest : public SceneTest {
public:
    PassthroughDataRepository Open() {
        const auto storage = std::make_shared<PreferencesIOService>("", preferences);
        PurchaseRequestLegacySerializer legacy(storage, "old");
        return {storage, "records", &legacy};
    }

    static std::vector<std::string> Listed(const PassthroughDataRepository& repository) {
        std::vector<std::string> lines;
        for (const auto& record : repository.SelectMany([](const auto&, const auto&) { return true; }))
            lines.push_back(record.PurchaseRequestId + " " + record.ProductId + " " +
                            repository.GetAssociated(record.PurchaseRequestId).value_or("-"));
        return lines;
    }

    const std::shared_ptr<Vantor::Core::Util::InMemoryPreferences> preferences =
        std::make_shared<Vantor::Core::Util::InMemoryPreferences>();
};

TEST_F(PaymentFilesTest, TheCatalogueIsWrittenInItsFormatAndReadBack) {
    const auto row =
        CatalogProduct::FromDictionary(*Read::Parse(R"({"id":"c","product_id":"p","usd_amount":4.99,"tags":["t"],
        "adjustments":{"chips":"9007199254740993","bad":"x"},"billing_period":{"unit_of_time":"month","duration":1,
        "introductory_pricing":{"unit_of_time":"1","type":"free_trial","duration":2}}})"));
    EXPECT_EQ(PurchasableItem(row).DisplayPrice, "$4.99");
    const auto item = std::make_shared<PurchasableItem>(
        row, StoreProduct{"p", "Çip", "", "₺1,50", "TRY", engine::Decimal::Parse("1.50")});
    FileCatalogSerializer file(folder / "IAP/cachedCatalog.json");
    EXPECT_EQ(file.Load().ErrorValue(), CatalogSerializerError::NoCacheFound);
    ASSERT_TRUE(file.Save({{item}, engine::DateTime::FromUnixMilliseconds(5'900)}).IsSuccessful());
    EXPECT_THAT(engine::files::ReadText(folder / "IAP/cachedCatalog.json"),
                testing::StartsWith(
                    R"({"timestamp":5,"catalog":[{"product_code":"c","product_id":"p","type":null,"game_sku_id":0,)"
                    R"("name":"\u00c7ip","description":"","display_price":"\u20ba1,50","price_amount":1.50,)"
                    R"("currency":"TRY","category":null,"priority":0,"subscription":false,)"
                    R"("adjustments":{"chips":9007199254740993},"metadata":{},"tags":["t"],)"
                    R"("billing_period":{"unit_of_time":"Month","duration":1,"introductory_pricing":)"
                    R"({"unit_of_time":"Week","duration":2,"type":"Free_Trial","price":0)"));
    const CachedCatalog loaded = file.Load().SuccessValue();
    ASSERT_EQ(loaded.Items.size(), 1u);
    EXPECT_EQ(*loaded.Items[0], *item);
    EXPECT_EQ(loaded.Items[0]->StoreInfo, item->StoreInfo);
    EXPECT_EQ(loaded.Items[0]->CatalogInfo->UsdAmount, row.UsdAmount);
    EXPECT_FALSE(FileCatalogSerializer(folder / "IAP/cachedCatalog.json/below").Save(loaded).IsSuccessful());
}

TEST_F(PaymentFilesTest, ADamagedCatalogueIsAFailureAndADamagedItemIsSkipped) {
    constexpr int failure = -1;
    const std::pair<const char*, int> itemsOf[] = {
        {R"({"timestamp":0,"catalog":[)", failure},
        {R"({"catalog":[]})", failure},
        {R"({"timestamp":0,"catalog":[{"id":"c","product_id":"p","billing_period":{"unit_of_time":"9"}}]})", failure},
        {R"({"timestamp":0,"catalog":[7,{"id":5,"product_id":"p"},{"id":"c"},{"id":"c","product_id":"p","price_amount":"?"}]})",
         1},
    };
    for (const auto& [text, items] : itemsOf) {
        preferences->SetString("key", text);
        const auto loaded = PrefsCatalogSerializer(preferences, "key").Load();
        EXPECT_EQ(loaded.IsSuccessful() ? static_cast<int>(loaded.SuccessValue().Items.size()) : failure, items)
            << text;
    }
}

TEST_F(PaymentFilesTest, RecordsAreWrittenThroughAndATransactionHasOneRequest) {
    auto repository = Open();
    for (const char* id : {"a", "b"}) repository.Add({id, "chips", engine::clock.UtcNow(), {{"buyer", 7}}, nullptr});
    repository.Associate("a", "T");
    repository.Associate("b", "T");
    EXPECT_FALSE(repository.Associate("unknown", "T"));
    EXPECT_THAT(Listed(Open()), testing::ElementsAre("a chips -", "b chips T"));
    repository.Remove("a");
    EXPECT_EQ(
        preferences->GetString("records"),
        R"({"passthroughData":{"b":{"request_id":"b","product_id":"chips","start_time":"2026-01-01T12:00:00.0000000Z",)"
        R"("metadata":{"buyer":7},"item":{}}},"associated":{"b":"T"}})");
    engine::clock.SetZone("Europe/Istanbul");
    EXPECT_EQ(Open().FindByTransactionId("T")->StartTime, engine::clock.UtcNow());
    engine::clock.SetZone("");
}

TEST_F(PaymentFilesTest, LoadingSkipsDamagedAndExpiredRecordsAndTakesInTheOldList) {
    const auto record = [](const std::string& id, const std::string& day) {
        return "\"" + id + R"(":{"request_id":")" + id + R"(","product_id":"chips","metadata":{},"start_time":")" +
               day + "T12:00:00.0000000Z\"}";
    };
    preferences->SetString("records", R"({"passthroughData":{"damaged":{"request_id":"damaged"},"number":5,)" +
                                          record("fresh", "2025-12-02") + "," + record("expired", "2025-12-01") + "," +
                                          record("paid", "2025-01-01") +
                                          R"(},"associated":{"paid":"T","damaged":"U"}})");
    preferences->SetString(
        "old", R"([{"request_id":"older","product_id":"first","start_time_8601":"?","metadata":{},"transaction_id":"V"},
        {"request_id":"older","product_id":"second","start_time_8601":"?","metadata":{}},
        {"request_id":"paid","product_id":"no better","start_time_8601":"?","metadata":{}}])");
    EXPECT_THAT(Listed(Open()), testing::ElementsAre("fresh chips -", "paid chips T", "older first V"));
    EXPECT_FALSE(preferences->HasKey("old"));

    preferences->SetString("records", "{\"passthroughData\":");
    preferences->SetString("old", "{}");
    EXPECT_THAT(Listed(Open()), testing::IsEmpty());
    EXPECT_TRUE(preferences->HasKey("old"));
}

TEST_F(PaymentFilesTest, ACachedVerdictAgesAndOutlivesAChangeOfLanguage) {
    const std::string file = engine::files::DataDirectory() + "/screen.json";
    const auto entry = [](const engine::Culture& culture) {
        return engine::ValueMap{{"result", engine::ValueMap{{"success", true}}},
                                {"timestamp", engine::clock.LocalNow().ToText("G", culture)}};
    };
    engine::ValueMap players{{"english", entry(engine::Culture::EnUs())}};
    for (int i = 0; i < 100; ++i) players.Set(std::to_string(i), entry(engine::Culture::TrTr()));
    engine::files::WriteText(file, ToJson(players));
    ScreenResultCache cache("", engine::TimeSpan::FromHours(1));
    Step(3599);
    EXPECT_TRUE(cache.HasRecentVerdict("english") && cache.HasRecentVerdict("0"));
    Step(1);
    EXPECT_FALSE(cache.HasRecentVerdict("0"));

    cache.Store("new", {{"success", true}});
    EXPECT_EQ(engine::files::ReadText(file),
              R"({"new":{"result":{"success":true},"timestamp":"2026-01-01T13:00:00.0000000Z"}})");
    engine::files::WriteText(file, "{\"new\":");
    EXPECT_FALSE(cache.HasRecentVerdict("new"));
    EXPECT_TRUE(cache.Store("new", {{"success", true}}) && cache.HasRecentVerdict("new"));
}

TEST_F(PaymentFilesTest, TheSettingsNameTheCatalogue) {
    InAppPurchaseSettings::Builder builder;
    builder.VantorAppId = "55";
    builder.GameSkuLabel = "B";
    const std::pair<Environment, std::string> hosts[] = {{Environment::Production, "payments-assets.example.com"},
                                                         {Environment::Staging, "payments-assets.example.com/staging"},
                                                         {Environment::Dev, "payments-assets.example.com/smoke"},
                                                         {Environment::Local, "127.0.0.1/iap"}};
    for (const auto& [environment, host] : hosts) {
        builder.Environment = environment;
        EXPECT_EQ(builder.Build()->CatalogUrl(), "https://" + host + "/catalog/55/GOOGLE_PLAY-B.json");
    }
    builder.StoreInitMaxRetries = 5;
    const InAppPurchaseSettings::Builder copy(*builder.Build());
    EXPECT_EQ(copy.StoreInitMaxRetries, InAppPurchaseValues::Endless);
    EXPECT_EQ(copy.VantorStoreBaseUrl, "https://dev-web-store.example.com/55");
}

TEST(GooglePlayAnswerTest, TakesFromItsRequestOnlyWhatItLacks) {
    using Answer = PurchaseGoogleCallbackResponse;
    const auto chips = std::make_shared<PurchasableItem>("chips");
    const auto request = std::make_shared<PurchaseRequest>(chips);
    Answer answer;
    answer.Status = true;
    answer.ResponseCode = Answer::BillingResponseResultUserCanceled;
    EXPECT_TRUE(answer.IsPurchaseFailed());
    answer.SetPurchaseRequestData(nullptr);
    EXPECT_EQ(answer.ProductId, "");
    answer.SetPurchaseRequestData(request);
    EXPECT_FALSE(answer.IsPurchaseFailed());
    EXPECT_EQ(answer.ProductId + " " + answer.PurchasableItem->ProductId, "chips chips");
    answer.SetPurchaseRequestData(std::make_shared<PurchaseRequest>("diamonds"));
    EXPECT_EQ(answer.PurchaseRequest->ProductId, "diamonds");
    EXPECT_EQ(answer.ProductId, "chips");
}

TEST(TransactionTest, ProductIdsAreTurnedRoundAndCutForCounts) {
    const std::pair<std::string, std::string> cases[] = {
        {"a.b.c", "c.b.a"}, {"a..b", "b..a"}, {"", ""}, {"x." + std::string(45, 'y'), std::string(45, 'y')}};
    for (const auto& [id, sanitized] : cases) EXPECT_EQ(Transaction::GetSanitizedProductId(id), sanitized);
}

}    // namespace tests
