#include "core_runtime/net/WebClientNoOp.h"
#include "engine/async/main_thread.h"
#include "engine/storage/files.h"
#include "tests/payments/purchaser_fixture.h"

namespace tests {

using testing::ElementsAre, testing::EndsWith, testing::HasSubstr, testing::IsEmpty, testing::SizeIs,
    testing::StartsWith;

// --- the start

TEST_F(PurchaserTest, RefusesEverythingBeforeItIsInitialized) {
    settings->InitializeInAppPurchaserOnConstruct = false;
    Start();
    EXPECT_EQ(FailureMessage(Buy()), "InAppPurchaser was not initialized");
    EXPECT_EQ(purchaser->FetchProducts().Result().ErrorValue(), FetchProductsError::NotInitialized);
    purchaser->RestorePurchases();
    EXPECT_THAT(Heard(), ElementsAre("not restored"));

    EXPECT_EQ(purchaser->Initialize(), purchaser->Initialize());
    EXPECT_THAT(FailureMessage(Buy("")), HasSubstr("productId"));
    EXPECT_THAT(Heard(), IsEmpty());
    EXPECT_THAT(Counted("initialize", {"phylum"}), ElementsAre("started", "store_started", "succeed"));
}

TEST_F(PurchaserTest, RetriesTheStoreUntilItIsThereOrThePurchaserIsDisposed) {
    store->SetConnected(false);
    Start();
    Wait(7);
    EXPECT_EQ(store->Count("startServiceConnection"), 4) << "after 1, 2 and 4 seconds";
    EXPECT_EQ(Counted("initialize", {"genus"}).back(), "Billing unavailable ResponseCode=3");
    engine::ReportIfFails(Buy());
    Wait(15);
    EXPECT_THAT(Heard(), ElementsAre("-1000 chips: Store init timed out."));
    EXPECT_THAT(Records(), IsEmpty());

    store->SetConnected(true);
    engine::mainThread.DropPosted();    // the plug-in's word of it
    engine::ReportIfFails(Buy());
    EXPECT_THAT(Heard(), ElementsAre("completed chips")) << "a purchase doesn't wait for the next try";

    Kill();
    store->SetConnected(false);
    Start();
    purchaser->Dispose();
    const auto counts = track->events.size();
    Wait(20);
    EXPECT_EQ(track->events.size(), counts);
}

TEST_F(PurchaserTest, HasThePricesAsSoonAsTheStoreIsBack) {
    store->SetConnected(false);
    Start();
    for (int i = 0; i < 60; ++i) Step(10), Wait(0.1);
    store->SetConnected(true);
    Wait(0.5);
    EXPECT_EQ(purchaser->PurchasableItemsStatus(), PurchasableItemsStatus::Successful);
}

TEST_F(PurchaserTest, FailsPurchasesOnADeviceWithoutThePlugIn) {
    store.reset();
    settings->StoreInitMaxRetries = 0;
    Start();
    engine::ReportIfFails(Buy());
    EXPECT_THAT(Heard(), ElementsAre("-1000 chips: Store failed to initialize."));
    EXPECT_EQ(FailureMessage(purchaser->Initialize()), "store initization failed");
}

TEST_F(PurchaserTest, StartsTheStoreOnceAUserIsSignedIn) {
    client = std::make_shared<Vantor::Orvik::Services::Common::ServiceClient>(
        std::make_shared<Vantor::Core::Net::WebClientNoOp>(),
        std::make_shared<Vantor::Orvik::Services::Common::ServicesSettings>());
    Start();
    EXPECT_THAT(store->Calls(), IsEmpty());
    SignIn();
    Wait(0.5);
    EXPECT_EQ(purchaser->PurchasableItemsStatus(), PurchasableItemsStatus::Successful);
    EXPECT_TRUE(purchaser->SubscriptionIntroductoryPricingEligibility()->Has("club"));
}

// --- the catalogue

TEST_F(PurchaserTest, BeginsWithTheNewerOfCacheAndResource) {
    const auto cachedAt = engine::DateTime::FromUnixSeconds(1'000'000);
    const struct {
        bool hasCache;
        std::optional<int> resourceIsNewerBy;
        const char* choice;
        std::size_t items;
    } cases[] = {{false, {}, "no_catalog", 0},
                 {false, 0, "default_only", 2},
                 {true, {}, "cached_selected", 1},
                 {true, 0, "cached_selected", 1},
                 {true, 1, "default_selected", 2}};
    for (const auto& each : cases) {
        Kill();
        engine::files::DeleteFile(settings->CachedCatalogFilePath);
        if (each.hasCache)
            Parts().CatalogSerializer->Save({{std::make_shared<PurchasableItem>(catalog->rows[0])}, cachedAt});
        catalog->time = cachedAt + engine::TimeSpan::FromSeconds(each.resourceIsNewerBy.value_or(0));
        purchaser = InAppPurchaser::CreateWithCatalogFromFile(Parts(), "IAP", [&](const std::string& path) {
            EXPECT_EQ(path, "IAP/GOOGLE_PLAY");
            return each.resourceIsNewerBy ? "a catalogue" : "";
        });
        EXPECT_EQ(Counted("initial_catalog", {"class"}).back(), each.choice);
        EXPECT_THAT(purchaser->PurchasableItems(), SizeIs(each.items)) << each.choice;
        EXPECT_EQ(Counted("catalog_cache", {"class", "family"}).back(), "True/");
    }
}

TEST_F(PurchaserTest, KeepsOneRefreshGoingAndTheLastPricesWhenFetchesFail) {
    catalog->Add("chips").Name = "a second row of the same product";
    Start();
    EXPECT_THAT(purchaser->PurchasableItems(), SizeIs(2));
    engine::ReportIfFails(purchaser->FetchProducts());
    engine::ReportIfFails(purchaser->FetchProducts());
    Wait(1);
    EXPECT_EQ(catalog->fetches, 2) << "the two share one fetch";
    track->events.clear();
    Step(300);
    Wait(1);
    EXPECT_THAT(Counted("get_products", {"phylum", "class"}), ElementsAre("started/(absent)", "succeed/3"));

    catalog->rows.clear();
    store->SetConnected(false);
    const auto fetch = purchaser->FetchProducts();
    WaitUntil([&] { return fetch.IsDone(); }, 40);
    EXPECT_EQ(store->Count("getProductDetailsAsync"), 3 + 4);
    EXPECT_EQ(fetch.Result().Status, PurchasableItemsStatus::StoreProductsNotFetched);
    EXPECT_THAT(fetch.Result().InvalidProductIds, ElementsAre("chips", "diamonds"));
    EXPECT_EQ(purchaser->FindByProductId("chips")->DisplayPrice, "₺19,99");

    purchaser->Dispose();
    Step(600);
    Wait(1);
    EXPECT_EQ(catalog->fetches, 4);
}

// --- the risk screen

TEST_F(PurchaserTest, ScreensTheBuyerAndRemembersTheVerdict) {
    const std::string bought = "completed chips", risk = "-3000 chips: Risk rejected transactions";
    const std::string doubt = R"({"screen_result":{"success":false}})";
    const std::string unauthorized = R"({"screen_result":{"success":true},"auth_result":{"success":false})";
    const struct {
        const char* why;
        std::optional<std::string> initialization, screening;
        std::string event;
    } inTurn[] = {
        {"the server is down and nothing is cached", {}, {}, risk},
        {"no verdict", "{}", "{}", risk},
        {"the second look fails", doubt, {}, risk},
        {"the second look passes", doubt, "{}", bought},
        {"the cached verdict lets him buy", {}, {}, bought},
        {"the second look refuses", doubt, R"({"errorMessage":"no"})", risk},
        {"so does a cached refusal", {}, {}, bought},
        {"not authorized", unauthorized + "}", {}, "-3001 chips: Pre-Purchase Unauthorized"},
        {"the vendor authorizes", unauthorized + R"(,"vendors":[{"name":"STRIPE"}]})", {}, bought},
    };
    Start();
    for (const auto& each : inTurn) {
        server->initialization = each.initialization;
        server->screening = each.screening;
        engine::ReportIfFails(Buy());
        EXPECT_THAT(Heard(), ElementsAre(each.event)) << each.why;
    }
    server->initialization.reset();
    track->playerId = "8";
    engine::ReportIfFails(Buy());
    EXPECT_THAT(Heard(), ElementsAre(risk)) << "the verdict was another player's";
    EXPECT_THAT(Records(), IsEmpty());
}

// --- what the game doesn't use

TEST_F(PurchaserTest, RestoresWhatTheStoreHolds) {
    finishes = false;
    Start();
    purchaser->RestorePurchases();
    EXPECT_THAT(Heard(), ElementsAre("restored"));
    EXPECT_THAT(server->reclaims, IsEmpty());

    engine::ReportIfFails(Buy());
    Heard();
    purchaser->RestorePurchases();
    for (int i = 0; i < 7; ++i) Wait(0.2), Step(300);
    EXPECT_THAT(Heard(), ElementsAre("not restored"));
    ASSERT_THAT(server->reclaims, SizeIs(6));
    EXPECT_THAT(server->reclaims[0],
                HasSubstr(R"("receipt_signature":")" + completions[0].GooglePlay.value().Signature));

    server->restored = {{"chips", "durable", "order"}};
    purchaser->SubscriptionManualReclaim();
    EXPECT_THAT(Heard(), ElementsAre("restored chips"));
}

TEST_F(PurchaserTest, ListsTheHistoryNewestFirst) {
    Start();
    server->history = "{}";
    EXPECT_EQ(FailureMessage(purchaser->FetchTransactionHistory({})), "History list could not be found in response");
    server->history = R"({"transaction_history":[{"product_id":"east","occurred_at":"2024-05-01T12:00:00+03:00"}, 5,
        {"product_id":"west","occurred_at":"2024-05-01T10:00:00Z"}, {"product_id":"undated","occurred_at":"?"}]})";
    const auto history = purchaser->FetchTransactionHistory({});
    Lines products;
    for (const auto& entry : history.Result().TransactionsHistory) products.push_back(entry.ProductId);
    EXPECT_THAT(products, ElementsAre("undated", "west", "east"));
}

TEST_F(PurchaserTest, BuildsTheLinkIntoTheWebStore) {
    settings->VantorAppId = "55";
    Start();
    const auto link = [&](const char* deepLink, bool isPersonal) {
        const auto data = purchaser->GetQuarnData(deepLink, isPersonal, isPersonal);
        WaitUntil([&] { return data.IsDone(); }, 2.5);
        return Succeeded(data) ? data.Result().QuarnURI : "failed: " + FailureMessage(data);
    };
    EXPECT_EQ(link("okey://store?other=1&amp;tv=a%26b&amp;utm_source=mail&utm_source=ad", /*isPersonal=*/true),
              "https://web-store.example.com/"
              "55?tv=a%26b&duuid=&token=session+token&player_id=7&currency=TRY&country_of_purchase=TUR&locale=en_US&"
              "utm_source=mail%2Cad");
    EXPECT_EQ(link("", /*isPersonal=*/false), "failed: Invalid deepLinkURI");
    EXPECT_THAT(link("no address", /*isPersonal=*/false), StartsWith("failed"));
    EXPECT_THAT(FailureMessage(purchaser->UpdateWebCurrency("")),
                testing::AllOf(HasSubstr("iap_update_web_currency_null_or_empty"),
                               HasSubstr("iap_update_web_currency_unsupported")));

    Kill();
    store->SetConnected(false);
    Start();
    store->SetConnected(true);
    const auto disconnect = store->Called.Subscribe([&](const auto&) { store->SetConnected(false); });
    Wait(1);
    EXPECT_THAT(link("okey://store", /*isPersonal=*/false), EndsWith("?tv=&duuid=&token=session+token"))
        << "no prices in time";
}

}    // namespace tests
