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
    // The products "1", "2" and so on, the first `marked` of them for a campaign.
    static std::string Chips(int count, int marked) {
        std::vector<std::string> products;
        for (int i = 1; i <= count; ++i)
            products.push_back(R"({"id":")" + std::to_string(i) + R"(","campaign":")" +
                               (i <= marked ? "SUB" : "DEFAULT") + "\"}");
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
    std::shared_ptr<QueueableEvent> StartPurchase() {
        popups->last.reset();
        billing->item.reset();
        const auto flow = std::make_shared<PurchaseFlowEvent>(locator, std::make_shared<ProductItem>());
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
        Chips(7, 3) + R"(,"DIAMONDS":{"products":[{"id":"d"},null]},"WHEEL":{"products":[{"id":"w"}]},
        "CHIP_OFFER":{"products":[{"id":"c"}]," rules":{"threshold":500},"rules":{"threshold":1}},
        "AUTO_CAMPAIGN":{"products":[{"id":"a","campaign":{"group_id":4,"countdown":60}}]},
        "ALMOST_FREE":{"products":[{"id":"f","campaign":{"group_id":5,"countdown":2}}]})";
    EXPECT_EQ(Fetch(catalogue), "ok");
    locator.Require<ITimerManager>()->StartTimer(Model<ChipOfferCampaignModel>().Time);    // its popup opened
    EXPECT_EQ(Fetch(catalogue), "ok");                                                     // as after a reconnect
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

    Wait(5.5);
    EXPECT_FALSE(Model<CheapestCampaignModel>().IsCampaignActive());
    EXPECT_NEAR(Model<AutoCampaignModel>().Tick, 55, 1);
    EXPECT_EQ(Model<ChipOfferCampaignModel>().Time->Remaining, 180) << "it starts with its popup";
    Wait(180);
    EXPECT_TRUE(Model<ChipOfferCampaignModel>().IsCampaignActive()) << "it ended with the offer before it";

    for (const auto& model : master.GetAll<IClearable>(ContextInitializerType::Master)) model->Clear();
    EXPECT_FALSE(Model<SubPackageCampaignModel>().IsCampaignActive() ||
                 Model<ChipOfferCampaignModel>().IsCampaignActive() || Model<AutoCampaignModel>().IsCampaignActive());
}

TEST_F(StoreEvents, AnOfferThatDoesNotDoIsLeftOutAndTheRestWorks) {
    for (const std::string& odd :
         {Chips(6, 3), Chips(7, 2), std::string(R"("CHIP_OFFER":{"products":[{"id":"c"}]})"),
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

TEST_F(StoreEvents, ALateCatalogueIsNotTheNextPlayers) {
    Answer("npe/mobile_products.php", "{" + Chips(7, 3) + "}");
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
