#include "engine/base/text.h"
#include "shell/utils/Util.h"
#include "tests/web_api/backend/backend_fixture.h"
#include "web_api/events/store/CampaignStatusEvent.h"
#include "web_api/events/store/FetchProductsEvent.h"
#include "web_api/events/store/PurchaseFlowEvent.h"

namespace tests {
namespace {

class StoreEvents : public BackendTest {
protected:
    // The products "1", "2" and so on, each larger than the one before. Those in `marked` are in a campaign.
    static std::string Chips(int count, std::string_view marked) {
        std::vector<std::string> products;
        for (int i = 1; i <= count; ++i) {
            const std::string id = std::to_string(i);
            products.push_back(R"({"id":")" + id + R"(","interval":")" + id + R"(00","campaign":")" +
                               (marked.find(id) != marked.npos ? "SUB" : "DEFAULT") + "\"}");
        }
        return R"("DEFAULT":{"products":[)" + engine::Join(products, ",") + "]}";
    }
    static std::string Ids(const ProductsData::Products& products) {
        std::string ids;
        for (const auto& product : products) ids += product->ProductId;
        return ids;
    }
    std::string Fetch(const std::string& packages) {
        Answer("npe/mobile_products.php", "{" + packages + "}");
        return Run<FetchProductsEvent>();
    }
    std::shared_ptr<QueueableEvent> StartPurchase(const ProductItem& product = {}) {
        popups->last.reset();
        billing->item.reset();
        const auto flow = std::make_shared<PurchaseFlowEvent>(locator, std::make_shared<ProductItem>(product));
        Start(flow);
        Await([this] { return billing->item || !outcome.empty(); });
        return flow;
    }
    std::string Popup() const { return popups->last ? popups->last->Message : ""; }
};

TEST_F(StoreEvents, TheCatalogueFillsTheStoreAndEveryCampaign) {
    experiments->variables["almost_free_experiment"] = {{"is_almost_free_active", "True"}};
    engine::clock.SetUtcNow(engine::DateTime::FromUnixSeconds(1'700'000'000));
    const std::string catalogue =
        Chips(7, "237") + R"(,"DIAMONDS":{"products":[{"id":"d"},null]},"WHEEL":{"products":[{"id":"w"}]},
        "CHIP_OFFER":{"products":[{"id":"c"}]," rules":{"threshold":500},"rules":{"threshold":1}},
        "AUTO_CAMPAIGN":{"products":[{"id":"a","campaign":{"group_id":4,"countdown":60}}]},
        "ALMOST_FREE":{"products":[{"id":"f","campaign":{"group_id":5,"countdown":2}}]})";
    EXPECT_EQ(Fetch(catalogue), "ok");
    Wait(1);
    EXPECT_EQ(Model<ChipOfferCampaignModel>().Time->Remaining, 180) << "it starts with its popup";
    locator.Require<ITimerManager>()->StartTimer(Model<ChipOfferCampaignModel>().Time);
    EXPECT_EQ(Fetch(catalogue), "ok");
    EXPECT_EQ(server.Requests().back().Value("is_almost_free_active"), "true");
    EXPECT_EQ(billing->inventories, 2);

    const ProductsData& products = Model<ProductsData>();
    EXPECT_EQ(Ids(products.Chips()) + Ids(products.Diamonds) + Ids(products.WheelProducts), "1234567cafdw");
    EXPECT_TRUE(products.Chips().front()->IsStoreProduct && products.Diamonds.front()->IsStoreProduct);
    EXPECT_FALSE(products.Chips().back()->IsStoreProduct);
    EXPECT_EQ(Ids(Model<SubPackageCampaignModel>().Products), "732");
    EXPECT_EQ(Model<ChipOfferCampaignModel>().Threshold, 500);
    EXPECT_EQ(Model<ChipOfferCampaignModel>().UniqueId(), "17000001");
    EXPECT_EQ(Model<AutoCampaignModel>().Group, 4);
    EXPECT_TRUE(Model<CheapestCampaignModel>().IsCampaignActive());

    Wait(4.5);
    EXPECT_FALSE(Model<CheapestCampaignModel>().IsCampaignActive());
    EXPECT_NEAR(Model<AutoCampaignModel>().Tick, 55, 1);
    Wait(175);
    EXPECT_TRUE(Model<ChipOfferCampaignModel>().IsCampaignActive());
    Wait(5);
    EXPECT_FALSE(Model<ChipOfferCampaignModel>().IsCampaignActive()) << "the second catalogue has begun it anew";

    for (const auto& model : master.GetAll<IClearable>(ContextInitializerType::Master)) model->Clear();
    EXPECT_FALSE(Model<SubPackageCampaignModel>().IsCampaignActive() ||
                 Model<ChipOfferCampaignModel>().IsCampaignActive() || Model<AutoCampaignModel>().IsCampaignActive());
}

// The backend tells an offer's whole length or the seconds that are left, and maybe only once.
TEST_F(StoreEvents, AnOfferKeepsItsCountdownHoweverItIsListedAgain) {
    const auto offer = [](const std::string& id, int countdown) {
        return R"("AUTO_CAMPAIGN":{"products":[{"id":")" + id + R"(","campaign":{"countdown":)" +
               std::to_string(countdown) + R"(}},{"id":"larger"}]})";
    };
    const struct {
        int secondsBetween;
        std::string secondList;
        int left;
    } cases[] = {{20, offer("a", 60), 40}, {20, offer("a", 35), 35}, {20, R"("DEFAULT":{})", 40},
                 {20, offer("b", 60), 60}, {70, offer("a", 60), 0},  {70, offer("a", 50), 50}};
    AutoCampaignModel& campaign = Model<AutoCampaignModel>();
    for (const auto& [secondsBetween, secondList, left] : cases) {
        SCOPED_TRACE(std::to_string(secondsBetween) + " s, then " + secondList);
        campaign.Clear();
        EXPECT_EQ(Fetch(offer("a", 60)), "ok");
        Wait(secondsBetween);
        EXPECT_EQ(Fetch(secondList), "ok");
        EXPECT_EQ(campaign.IsCampaignActive(), left > 0);
        EXPECT_NEAR(campaign.Time->Remaining, left, 1);
        EXPECT_TRUE(Model<ProductsData>().Find(campaign.Product.back()->ProductId).Item) << "its payment may come late";
    }
}

TEST_F(StoreEvents, AnOfferThatDoesNotDoIsLeftOutAndTheRestWorks) {
    for (const std::string& odd :
         {Chips(7, "37"), std::string(R"("CHIP_OFFER":{"products":[{"id":"c"}]})"),
          std::string(R"("AUTO_CAMPAIGN":{})"), std::string(R"("AUTO_CAMPAIGN":{"products":[{"campaign":"AUTO"}]})"),
          std::string(R"("AUTO_CAMPAIGN":{"products":[{"campaign":{"countdown":"soon"}}]})")}) {
        SCOPED_TRACE(odd);
        billing->inventories = 0;
        Model<CheapestCampaignModel>().Clear();
        EXPECT_EQ(Fetch(odd + R"(,"AlMOST_FREE":{"products":[{"campaign":{"countdown":9}}]})"), "ok");
        EXPECT_EQ(billing->inventories, 1);
        EXPECT_TRUE(Model<CheapestCampaignModel>().IsCampaignActive());
        EXPECT_FALSE(Model<SubPackageCampaignModel>().IsCampaignActive() ||
                     Model<ChipOfferCampaignModel>().IsCampaignActive() ||
                     Model<AutoCampaignModel>().IsCampaignActive());
    }
}

TEST_F(StoreEvents, ThePackagesOfTheWeekHaveTheirPlacesInTheList) {
    const std::tuple<int, const char*, const char*> cases[] = {
        {7, "1234567", "732"}, {7, "146", "732"}, {6, "123", ""}, {7, "37", ""}};
    for (const auto& [count, marked, offered] : cases) {
        EXPECT_EQ(Fetch(Chips(count, marked)), "ok");
        EXPECT_EQ(Ids(Model<SubPackageCampaignModel>().Products), offered) << marked;
    }
}

TEST_F(StoreEvents, ASlipInTheCatalogueCostsItsOwnEntryAndALine) {
    const std::string whole = R"("DIAMONDS":{"products":[{"id":"d","interval":"20"}]},
        "AUTO_CAMPAIGN":{"products":[{"id":"a","interval":"5","campaign":{"countdown":60}}]})";
    const std::tuple<const char*, const char*, const char*> cases[] = {
        {R"("DEFAULT":{"ab_test_group":"","products":[{"id":"1","interval":"1"},{"id":"2","interval":[]}]})", "1ad",
         "DEFAULT/products/2 is left out"},
        {R"("DEFAULT":{"products":[{"id":"1","interval":"1"},{"id":"2","interval":"900.000"}]})", "12ad",
         "2 isn't sold: its amount is \"900.000\""},
        {R"("CHIP_OFFER":{"products":[{"id":"c","interval":"1"}],"rules":{"threshold":""}})", "cad",
         "CHIP_OFFER/rules is left out"},
        {R"("CHIP_OFFER":{"products":[{"id":"c","interval":"1"}],"rules":{"threshold":null}})", "cad",
         "ChipOfferCampaign doesn't say for whom it is"},
        {R"("CHIP_OFFER":{"ab_test_group":[],"products":7})", "ad", "CHIP_OFFER is left out"}};
    for (const auto& [broken, sold, line] : cases) {
        log->lines.clear();
        Model<AutoCampaignModel>().Clear();
        EXPECT_EQ(Fetch(std::string(broken) + "," + whole), "ok");
        EXPECT_EQ(Ids(Model<ProductsData>().Chips()) + Ids(Model<ProductsData>().Diamonds), sold);
        EXPECT_TRUE(Model<AutoCampaignModel>().IsCampaignActive());
        EXPECT_FALSE(Model<ChipOfferCampaignModel>().IsCampaignActive());
        EXPECT_TRUE(IsLogged(line)) << line;
    }
}

TEST_F(StoreEvents, ALateCatalogueIsNotTheNextPlayers) {
    Answer("npe/mobile_products.php", "{" + Chips(7, "237") + "}");
    Start(std::make_shared<FetchProductsEvent>(locator));
    user->UserId = "-8";
    Await([this] { return !outcome.empty(); });
    EXPECT_FALSE(Model<ProductsData>().Filled() || Model<SubPackageCampaignModel>().IsCampaignActive());
}

TEST_F(StoreEvents, TheFraudCheckStopsThePurchaseAndSaysWhy) {
    const std::string generic = Util::Localized("generic_error");
    const std::pair<const char*, std::string> cases[] = {{"0", Util::Localized("fraud_warning_text")},
                                                         {"-1", generic},
                                                         {"59", generic},
                                                         {"\"x\"", generic},
                                                         {"null", generic},
                                                         {"90", "Try again in 1.5 min"},
                                                         {"\"3600\"", "Try again in 60 min"}};
    for (const auto& [answer, text] : cases) {
        Answer("fraud_check.php", answer);
        StartPurchase();
        EXPECT_EQ(outcome, "failed: iap_fraud_verification_failed");
        EXPECT_THAT(Popup(), HasSubstr(text)) << answer;
        EXPECT_FALSE(billing->item);
    }
}

TEST_F(StoreEvents, ThePlayerPaysForAPackageIfItStillHoldsWhatHeRead) {
    Answer("fraud_check.php", "1");
    const auto holding = [](const char* chips) {
        return WebFault::Body(R"({"DEFAULT":{"products":[{"id":"p","interval":")" + std::string(chips) + "\"}]}}");
    };
    const std::pair<WebFault, bool> cases[] = {
        {holding("120"), true},         {holding("130"), true},
        {holding("60"), false},         {WebFault::Body(R"({"DEFAULT":{"products":[{"id":"q"}]}})"), false},
        {WebFault::Body("null"), true}, {WebFault::Status(503), true}};
    ProductItem package;
    package.ProductId = "p";
    package.Interval = "120";
    package.IsStoreProduct = true;
    for (const auto& [catalogue, pays] : cases) {
        SCOPED_TRACE(catalogue.answer.body);
        server.Fail("npe/mobile_products.php", catalogue);
        StartPurchase(package);
        EXPECT_EQ(billing->item != nullptr, pays);
        EXPECT_EQ(Popup(), pays ? "" : Util::Localized("store_package_changed"));
        if (!pays) { EXPECT_EQ(errorType, ErrorType::PurchaseCancelled); }
    }
    server.ForgetRequests();
    package.IsStoreProduct = false;    // as of an offer that may be listed only once
    StartPurchase(package);
    EXPECT_TRUE(billing->item);
    EXPECT_THAT(server.Requests("npe/mobile_products.php"), testing::IsEmpty());
}

TEST_F(StoreEvents, NobodyPaysForAPlayerWhoLeftDuringTheFraudCheck) {
    Answer("fraud_check.php", "1");
    const auto flow = std::make_shared<PurchaseFlowEvent>(locator, std::make_shared<ProductItem>());
    Start(flow);
    user->UserId.clear();
    Await([this] { return billing->item || !outcome.empty(); });
    EXPECT_EQ(errorType, ErrorType::PurchaseCancelled);
    EXPECT_FALSE(billing->item);
    EXPECT_EQ(Popup(), "");
}

TEST_F(StoreEvents, APurchaseReportsOnceHoweverOftenBillingCallsBack) {
    Answer("fraud_check.php", "1");
    const std::tuple<BillingStatus, ErrorType, std::string> cases[] = {
        {BillingStatus::Cancel, ErrorType::PurchaseCancelled, ""},
        {BillingStatus::NetworkFailed, ErrorType::Default, ""},
        {BillingStatus::NotInitialized, ErrorType::Default, Util::Localized("buy_chips_failure_no_google_access")},
        {BillingStatus::TransactionError, ErrorType::Default, Util::Localized("purchase_failed")}};
    for (const auto& [status, type, text] : cases) {
        const auto flow = StartPurchase();
        billing->fail(status);
        EXPECT_EQ(errorType, type);
        EXPECT_EQ(Popup(), text);
        popups->last.reset();
        billing->fail(BillingStatus::TransactionError);
        EXPECT_EQ(outcome + Popup(), "failed: default_error_message");
    }

    Answer("payment_info.php", R"({"uid":"-7"})");
    auto flow = StartPurchase();
    billing->succeed({BillingStatus::Ok, "", "", "", "", ""});
    billing->fail(BillingStatus::TransactionError);
    flow.reset();
    billing->fail(BillingStatus::TransactionError);
    EXPECT_EQ(outcome + Popup(), "ok");
    Await([this] { return Model<PaymentInfoModel>().Uid == "-7"; });
}

TEST_F(StoreEvents, NobodyAsksForACampaignBeforeTheLogin) {
    user->UserId.clear();
    Start(std::make_shared<CampaignStatusEvent>(locator, "CHIP_OFFER"));
    EXPECT_EQ(errorType, ErrorType::UserNotFound);
    EXPECT_FALSE(IsLogged(">>> HTTP"));
}

}    // namespace
}    // namespace tests
