#include <gmock/gmock.h>

#include "ads/game/AdmobModel.h"
#include "ads/game/IRewardedAdService.h"
#include "server_link/messaging/IRemoteLayer.h"
#include "server_link/models/UserModel.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/events/ITimerManager.h"
#include "shell/prefs/IPrefs.h"
#include "shell/screens/ILoadingController.h"
#include "shell/utils/Constants.h"
#include "shell/utils/Util.h"
#include "store/billing/IBillingService.h"
#include "store/campaigns/InGameCampaignController.h"
#include "store/models/PostPurchaseData.h"
#include "store/models/PromotionModels.h"
#include "store/promotions/IPromotionPopupManager.h"
#include "table/model/ActiveGameModel.h"
#include "tests/support/client/money_fixture.h"
#include "web_api/models/ProductItem.h"

namespace tests {
namespace {

using namespace Tessaro;
using namespace testing;
using AdsMode = standin::AdsScript::Mode;

class OffersTest : public MoneyTest {
public:
    // Past the popups that come before it.
    void Reach(const char* popup) {
        SignIn();
        WaitUntil([&] {
            for (const char* other : {"LoyaltyWelcomeView", "Top100WinnersView"})
                if (Find(other)) Wait(1), PressKey(engine::Key::Escape);
            return Find(popup) != nullptr;
        });
        Wait(0.5);
    }

    // Pays, and reads that it failed. But the backend is asked about it again and again.
    void LetVerificationHang(const char* buyButton) {
        IgnoreErrors();
        World().Backend().Fail("npe/mobile_callback.php", standin::WebFault::Hanging());
        Press(buyButton);
        Pay();
        Answer("purchase_failed");
    }

    std::vector<std::int64_t> ChipsFor(const char* reason) {
        std::vector<std::int64_t> credits;
        for (const auto& entry : World().Ledger(reason))
            if (entry.currency == standin::Currency::Chips) credits.push_back(entry.amount);
        return credits;
    }

    void ExpectTheBooksBalance() {
        Wait(5);    // the coins fly
        ExpectAllSettled();
    }
};

// --- campaigns

struct CampaignRow {
    const char* view;
    standin::Campaigns campaigns;
    const char* experiment;
    std::map<std::string, std::string> variables;
    const char* buyButton;
    std::int64_t chips;
    bool staysOnButton = false;    // after the purchase
};

const CampaignRow CampaignRows[] = {
    {"AutoCampaign", {}, "none", {}, "Deal/Buy", 450'000},
    {"NewAutoCampaignVariant3", {}, "campaign_popup_experiment", {{"autocampaign_design", "3"}}, "Deal/Buy", 450'000},
    {"ChipOffer", {.chipOffer = true}, "none", {}, "Card2/Buy", 375'000},
    {"NewSubPackageCampaign",
     {.autoCampaign = false, .subPackage = true},
     "campaign_popup_experiment",
     {{"any", "1"}},
     "Card3/Buy",
     120'000,
     true},
    {"CheapestCampaign", {}, "almost_free_experiment", {{"is_almost_free_active", "true"}}, "Deal/Buy", 100'000},
};

class CampaignTest : public OffersTest, public WithParamInterface<CampaignRow> {
public:
    void ReachCampaign() {
        auto world = standin::WorldOptions::Calm();
        world.backend.campaigns = GetParam().campaigns;
        StartAtLogin(world);
        World().Kit().Assign(GetParam().experiment, {.variables = GetParam().variables});
        Reach(GetParam().view);
    }
};

TEST_P(CampaignTest, OpensByItselfAndFromItsButtonAndSellsOnce) {
    const CampaignRow& row = GetParam();
    ReachCampaign();
    EXPECT_THAT(Counted("view/"), ElementsAre(testing::StartsWith("view/lobby/offer/")));
    if (row.view != std::string("CheapestCampaign")) {    // which has no button
        Press("Close", Find(row.view));
        ClosePopups();
        Wait(1);
        EXPECT_FALSE(Find(row.view));
        Press("Campaign", Find("MainView"));
        WaitFor(row.view);
    }

    PressTwice(row.buyButton);
    WaitFor("Sheet/Buy");
    EXPECT_EQ(TextOf("Sheet/Product/Title"), Util::NumberToString(row.chips) + " Çip");
    Pay();
    WaitUntil([&] { return !Find(row.view); });

    ExpectTheBooksBalance();
    EXPECT_THAT(ChipsFor("purchase"), ElementsAre(row.chips));
    EXPECT_EQ(client->Store().Count("purchase"), 1);
    EXPECT_THAT(Counted("purchase/"), SizeIs(1));
    EXPECT_EQ(Find("Campaign", Find("MainView")) != nullptr, row.staysOnButton);
}

TEST_P(CampaignTest, IsOverWhenItsPurchaseCountsThoughNobodyAwaitsThatAnyMore) {
    const CampaignRow& row = GetParam();
    ReachCampaign();
    LetVerificationHang(row.buyButton);
    if (!Find(row.view)) {
        ClosePopups();
        Press("Campaign", Find("MainView"));
    }
    WaitFor(row.view);

    World().Backend().Mend();
    WaitUntil([this] { return client->Store().Held().empty(); });
    EXPECT_THAT(ChipsFor("purchase"), ElementsAre(row.chips));
    EXPECT_EQ(Find(row.view) != nullptr, row.staysOnButton);
    EXPECT_EQ(Find("Campaign", Find("MainView")) != nullptr, row.staysOnButton);
    ExpectTheBooksBalance();
}

INSTANTIATE_TEST_SUITE_P(Offers, CampaignTest, ValuesIn(CampaignRows), [](const auto& row) { return row.param.view; });

TEST_F(OffersTest, NothingElseOpensWhileTheCheapestOfferRuns) {
    auto world = standin::WorldOptions::Calm();
    world.backend.campaigns = {.subPackage = true};
    StartAtLogin(world);
    World().Kit().Assign("almost_free_experiment", {.variables = {{"is_almost_free_active", "true"}}});
    Reach("CheapestCampaign");
    Get<ITransitionManager>()->Switch(ContextInitializerType::Menu);
    WaitUntilAt(ContextType::Menu);
    Wait(5);
    EXPECT_FALSE(Find("CheapestCampaign") || Find("AutoCampaign") || Find("SubPackageCampaign"));
}

TEST_F(OffersTest, ACampaignEndsWithOneOfItsOwnProductsThoughItsCountdownHasntBegun) {
    auto world = standin::WorldOptions::Calm();
    world.backend.campaigns = {.chipOffer = true};
    StartAtLogin(world);
    SignIn();
    ASSERT_FALSE(Find("ChipOffer"));    // its popup would begin the countdown
    for (const auto& [productId, isItsOwn] : {std::pair("chips_2", false), {"chip_offer_2", true}}) {
        Get<IBillingService>()->OnItemPurchased.Raise(productId);
        EXPECT_EQ(Get<ChipOfferCampaignModel>()->IsCampaignActive(), !isItsOwn) << productId;
    }
}

TEST_F(OffersTest, WhatWasBoughtIsNotOfferedAgainByAnOlderCatalogue) {
    auto world = standin::WorldOptions::Calm();
    world.backend.campaigns = {.chipOffer = true};
    StartAtLogin(world);
    World().Backend().Fail("npe/mobile_products.php", standin::WebFault::Slow(5));
    SignIn();
    Get<IBillingService>()->OnItemPurchased.Raise("auto_campaign");    // paid before the sign-in
    WaitUntil([&] { return Get<ChipOfferCampaignModel>()->IsCampaignActive(); });
    EXPECT_FALSE(Get<AutoCampaignModel>()->IsCampaignActive());
}

class CampaignEndTest : public OffersTest, public WithParamInterface<bool> {};

TEST_P(CampaignEndTest, ClosesThePopupOnceNoPurchaseIsUnderWay) {
    const bool isBuying = GetParam();
    auto world = standin::WorldOptions::Calm();
    world.backend.campaigns = {.countdown = 2 * 3600 + 30 * 60};
    StartAtLogin(world);
    Reach("AutoCampaign");
    EXPECT_EQ(TextOf("Hours/Digits") + ":" + TextOf("Minutes/Digits"), "02:29");
    if (isBuying) Press("Deal/Buy");
    Get<ITimerManager>()->Stop(Get<AutoCampaignModel>()->Key());
    Wait(0.5);
    EXPECT_EQ(Find("AutoCampaign") != nullptr, isBuying);
    if (isBuying) Press("Sheet/Cancel");
    EXPECT_FALSE(Find("AutoCampaign"));
    ExpectTheBooksBalance();
}

INSTANTIATE_TEST_SUITE_P(Offers, CampaignEndTest, Bool());

TEST_F(OffersTest, ThePackagesOfTheWeekFollowTheStore) {
    auto world = standin::WorldOptions::Calm();
    world.backend.campaigns = {.autoCampaign = false, .subPackage = true};
    StartAtLogin(world);
    Reach("SubPackageCampaign");
    EXPECT_EQ(TextOf("Card3/Amount/Line/Chips"), "120.000");
    World().ChangeBackend([](standin::BackendOptions& backend) { backend.products.at(1).amount = 50'000; });
    Press("Card3/Buy");
    Answer("store_package_changed");
    EXPECT_EQ(TextOf("Card3/Amount/Line/Chips"), "100.000");
    World().ChangeBackend([](standin::BackendOptions& backend) { backend.campaigns.subPackage = false; });
    Press("Card3/Buy");
    Answer("store_package_changed");
    EXPECT_FALSE(Find("SubPackageCampaign"));
    EXPECT_FALSE(Find("MainView/SafeArea/Campaign")) << "the button would lead nowhere";
    EXPECT_EQ(client->Store().Count("purchase"), 0);
}

TEST_F(OffersTest, ACampaignThatEndsWhileItsPopupLoadsStaysClosed) {
    auto world = standin::WorldOptions::Calm();
    world.backend.campaigns = {};
    StartAtLogin(world);
    Reach("AutoCampaign");
    Press("Close", Find("AutoCampaign"));
    ClosePopups();
    int endings = 0;
    const auto onLine = Logger::Subscribe([&](const std::string& line) {
        if (line.find("AutoCampaign opening") == line.npos) return;
        ++endings;
        Get<ITimerManager>()->Stop(Get<AutoCampaignModel>()->Key());
    });
    Press("MainView/SafeArea/Campaign");
    EXPECT_EQ(endings, 1);
    Wait(1);
    EXPECT_FALSE(Find("AutoCampaign"));
    ExpectTheBooksBalance();
}

TEST(TableOffer, IsTheStoresSmallestPackageThatSuffices) {
    ProductsData::Products packages;
    for (const auto& [chips, price] :
         {std::pair{"100000", "9"}, {"250", "1"}, {"5000", "5"}, {"500", "2"}, {"400", "?"}, {"300", "1"}}) {
        const auto& package = packages.emplace_back(std::make_shared<ProductItem>());
        package->ProductId = package->Interval = chips;
        package->Prices.emplace().TRY = price;
        package->IsStoreProduct = chips != std::string("300");    // which a campaign had
    }
    for (const auto& [needed, offered] : {std::pair{300, 500}, {500, 500}, {0, 250}, {100'001, 250}})
        EXPECT_EQ(InGameCampaignController::GetProduct(packages, needed)->AmountAsLong(), offered) << needed;
    EXPECT_EQ(InGameCampaignController::GetProduct({}, 1), nullptr);
}

class TableOfferTest : public OffersTest {
public:
    void ReachTableOffer() {
        StartAtHome();
        PlayNow();
        const auto user = Get<UserModel>();
        const auto game = Get<ActiveGameModel>();
        user->UpdateChip(game->GameCost - user->Chips, {});
        WaitFor("InGameCampaign");
        EXPECT_NE(game->GameState(), ActiveGameModel::State::Playing) << "it doesn't wait for the deal";
        EXPECT_EQ(TextOf("Timer/Time", Find("InGameCampaign")), "02:00");
        Press("Place/Panel/Buy");    // which was meant for what lies below
        EXPECT_FALSE(Find("Sheet/Buy"));
    }
};

TEST_F(TableOfferTest, GivesWayToWhatTheStoreHasNow) {
    ReachTableOffer();
    World().ChangeBackend([](standin::BackendOptions& backend) { backend.products.erase(backend.products.begin()); });
    Press("Place/Panel/Buy");
    Answer("store_package_changed");
    EXPECT_EQ(TextOf("Line/Chips", Find("InGameCampaign")), "60.000");
    Press("Place/Panel/Buy");
    Pay();
    WaitUntil([&] { return !Find("InGameCampaign"); });
    EXPECT_THAT(ChipsFor("purchase"), ElementsAre(60'000));
}

TEST_F(TableOfferTest, FoldsAwayAndEndsWithItsPurchase) {
    ReachTableOffer();
    const float hanging = TheOnly("InGameCampaign/SafeArea/Place/Panel").LocalPosition().y;
    DoublePress("Place/Toggle");
    EXPECT_GT(TheOnly("InGameCampaign/SafeArea/Place/Panel").LocalPosition().y, hanging);
    Press("Place/Toggle");
    PressKey(engine::Key::Escape);
    EXPECT_GT(TheOnly("InGameCampaign/SafeArea/Place/Panel").LocalPosition().y, hanging);
    EXPECT_FALSE(Find("BasicPopupView")) << "it asked whether to leave the table";
    Press("Place/Toggle");

    PressTwice("Place/Panel/Buy");
    Pay();
    WaitUntil([&] { return !Find("InGameCampaign"); });

    EXPECT_THAT(ChipsFor("purchase"), ElementsAre(25'000));
    EXPECT_THAT(Counted("purchase/"), SizeIs(1));
    EXPECT_FALSE(Get<InGameCampaignModel>()->IsTimerStarted);
}

TEST_F(TableOfferTest, IsOverWhenItsPurchaseCountsThoughNobodyAwaitsThatAnyMore) {
    ReachTableOffer();
    LetVerificationHang("Place/Panel/Buy");
    EXPECT_TRUE(Find("InGameCampaign"));

    World().Backend().Mend();
    WaitUntil([this] { return client->Store().Held().empty(); });
    EXPECT_THAT(ChipsFor("purchase"), ElementsAre(25'000));
    EXPECT_FALSE(Find("InGameCampaign"));
}

TEST_F(TableOfferTest, EndsWithTheSeatThatItsChipsWouldHaveKeptButAPurchaseUnderWayCounts) {
    ReachTableOffer();
    Press("Place/Panel/Buy");
    WaitFor("Sheet/Buy");
    Server().Send(R"({"command":2002,"error_code":0,"noChips":true})");
    Wait(1);
    EXPECT_TRUE(Get<ActiveGameModel>()->KickReason == KickReason::NotEnoughChip);
    EXPECT_FALSE(Find("InGameCampaign"));
    Pay();
    WaitUntil([this] { return client->Store().Held().empty(); });
    EXPECT_THAT(ChipsFor("purchase"), ElementsAre(25'000));
    EXPECT_THAT(Counted("purchase/"), SizeIs(1));
    EXPECT_FALSE(Find("InGameCampaign"));
}

// --- the daily bonus

class DailyBonusTest : public OffersTest {
public:
    static constexpr char Popup[] = "DailyBonusNewView";

    void OpenBonus(AdsMode ads) {
        auto world = standin::WorldOptions::Calm();
        world.backend.hasDailyBonus = true;
        StartAtLogin(world);
        client->Ads().script.mode = ads;
        World().ChangeAccount(Guest, [](standin::Account& guest) { guest.SetDailyBonusDay(4); });
        Reach(Popup);
        today = std::stoll(TextOf("Day4/Plate/Reward"));
    }

    std::int64_t today = 0;
};

TEST_F(DailyBonusTest, IsClaimedOnceWhateverIsPressed) {
    OpenBonus(AdsMode::InstantReward);
    EXPECT_THAT(FindAll("Tick", Find(Popup)), SizeIs(3));
    EXPECT_FALSE(Find("WithAdFooter/Collect"));
    WaitFor("WithAdFooter/Collect", 4);

    World().Backend().Fail("dailybonus", standin::WebFault::Slow(3));
    Press("WithAdFooter/Collect");
    EXPECT_TRUE(Get<ILoadingController>()->IsActive());
    Get<ILoadingController>()->Clear();    // as when the line is lost
    Press("WithAdFooter/Watch");
    EXPECT_THAT(Counted("rewarded/daily_bonus"), ElementsAre(EndsWith("//see")));
    WaitUntil([] { return !Find("WithAdFooter/Watch"); }, 3, " as there is nothing left to double");
    PressTwice("Day4");
    Press("Close", Find(Popup));
    WaitUntil([] { return !Find(Popup); }, 2);

    ExpectTheBooksBalance();
    EXPECT_THAT(ChipsFor("daily-bonus"), ElementsAre(today));
}

TEST_F(DailyBonusTest, ADayThatCantBeReadCostsNoOther) {
    auto world = standin::WorldOptions::Calm();
    world.backend.hasDailyBonus = true;
    StartAtLogin(world);
    World().Backend().Fail("dailybonus", standin::WebFault::Body(R"({"token":"t","sequence":4,"total_bonus":5000,
        "total_bonus_by_day":{"1":1000,"2":2000,"3":3000,"4":"","5":"","6":3000000000,"7":9000}})"));
    Reach(Popup);
    EXPECT_EQ(TextOf("Day4/Plate/Reward"), "5000");
    EXPECT_FALSE(Find("Day5/Plate"));
    EXPECT_EQ(TextOf("Day6/Plate/Reward"), "3000000000");
    EXPECT_THAT(Log(), AllOf(HasSubstr("total_bonus_by_day/4 is left out"), HasSubstr("total_bonus_by_day/5 is")));
    TakeErrors();
}

TEST_F(DailyBonusTest, AVideoDoublesIt) {
    OpenBonus(AdsMode::InstantReward);
    Press("WithAdFooter/Watch");
    WaitUntil([] { return !Find(Popup); });

    ExpectTheBooksBalance();
    EXPECT_THAT(ChipsFor("daily-bonus"), ElementsAre(2 * today));
}

TEST_F(DailyBonusTest, AVideoThatHasntComeIsWithdrawnByThePlainClaim) {
    OpenBonus(AdsMode::Practice);
    client->Ads().script.lateShow = 20;
    Press("WithAdFooter/Watch");
    WaitUntilAt(ContextType::Menu);    // until the loading overlay has gone
    Press("Day4");
    WaitUntil([] { return !Find(Popup); });
    Wait(20);
    EXPECT_FALSE(Find("PracticeAd"));
    std::string funnelId;
    EXPECT_TRUE(Get<IRewardedAdService>()->IsRewardedAdAvailable(funnelId));

    ExpectTheBooksBalance();
    EXPECT_THAT(ChipsFor("daily-bonus"), ElementsAre(today));
}

TEST_F(DailyBonusTest, AVideoWhoseClaimFailedDoublesItWhenItIsOfferedAgain) {
    OpenBonus(AdsMode::InstantReward);
    IgnoreErrors();
    World().Backend().Fail("dailybonus", standin::WebFault::Status(503));
    Press("WithAdFooter/Watch");
    WaitUntil([] { return !Find(Popup); });
    World().Backend().Mend();
    Get<ITransitionManager>()->Switch(ContextInitializerType::Menu);
    WaitFor(Popup);
    Wait(1);
    EXPECT_EQ(TextOf("Day4/Plate/Reward"), std::to_string(2 * today));
    EXPECT_FALSE(Find("WithAdFooter")) << "the video has been watched";
    Press("Day4");

    ExpectTheBooksBalance();
    EXPECT_THAT(ChipsFor("daily-bonus"), ElementsAre(2 * today));
}

TEST_F(DailyBonusTest, SaysThatThereIsNoVideoAndClosesWhenTheClaimFails) {
    OpenBonus(AdsMode::NoAds);
    Press("WithAdFooter/Watch");
    Answer("video_not_ready_message");

    IgnoreErrors();
    World().Backend().Fail("dailybonus", standin::WebFault::Status(503));
    Press("Day4");
    WaitUntil([] { return !Find(Popup); });
    ExpectTheBooksBalance();
    EXPECT_THAT(ChipsFor("daily-bonus"), IsEmpty());

    World().Backend().Mend();
    Get<ITransitionManager>()->Switch(ContextInitializerType::Menu);
    WaitFor(Popup);
    Wait(1);
    PressKey(engine::Key::Escape);
    ExpectTheBooksBalance();
    EXPECT_THAT(ChipsFor("daily-bonus"), ElementsAre(today));
}

TEST_F(DailyBonusTest, AVideoForABonusThatWasLeftOpenOvernightCountsForTheNext) {
    OpenBonus(AdsMode::InstantReward);
    engine::clock.SetUtcNow(engine::clock.UtcNow() + engine::TimeSpan::FromDays(1));
    Press("WithAdFooter/Watch");
    WaitUntil([] { return !Find(Popup); });
    Get<ITransitionManager>()->Switch(ContextInitializerType::Menu);
    WaitFor(Popup);
    Wait(1);
    EXPECT_FALSE(Find("WithAdFooter")) << "the video has been watched";
    const std::int64_t chips = std::stoll(TextOf("Day1/Plate/Reward"));    // the first day, as he has missed one
    Press("Day1");

    ExpectTheBooksBalance();
    EXPECT_THAT(ChipsFor("daily-bonus"), ElementsAre(chips));
}

// The bonus's credit is pushed while the line is down. Nobody may wait for it afterwards, or the next balance looks
// like it.
TEST_F(DailyBonusTest, IsInTheBalanceAfterTheLineWasCut) {
    OpenBonus(AdsMode::NoAds);
    Server().Do(standin::Fault::Close);
    Click("Day4");
    Answer("disconnected");
    WaitUntilAt(ContextType::Menu);

    ExpectTheBooksBalance();
    EXPECT_THAT(ChipsFor("daily-bonus"), ElementsAre(today));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Disconnecting")));
}

struct BonusMishap {
    const char* name;
    void (*claim)(DailyBonusTest&);
    int flights = 1;
};

const BonusMishap BonusMishaps[] = {
    {"None", [](DailyBonusTest& test) { test.Press("Day4"); }},
    {"ThePushIsLate",
     [](DailyBonusTest& test) {
         test.Get<IRemoteLayer>()->Pause();
         test.Press("Day4");
         test.Wait(5);
         test.Get<IRemoteLayer>()->Resume();
     }},
    {"TheAnswerIsSlow",
     [](DailyBonusTest& test) {
         test.World().Backend().Fail("dailybonus", standin::WebFault::Slow(1));
         test.Press("Day4");
     }},
    {"TheAnswerComesAfterTheCoins",
     [](DailyBonusTest& test) {
         test.World().Backend().Fail("dailybonus", standin::WebFault::Slow(6));
         test.Press("Day4");
         test.Wait(6);
     }},
    {"APurchaseIsVerifiedBeforeTheAnswer",
     [](DailyBonusTest& test) {
         test.World().Backend().Fail("dailybonus", standin::WebFault::Slow(6));
         test.Press("Day4");
         test.Wait(5);
         const auto credit = test.Get<PostPurchaseData>();
         const auto purchase = credit->SetPurchaseType(PostPurchaseData::PurchaseCurrency::Chip);
         test.Wait(6);    // the coins have landed
         credit->TakeBack(purchase);
     }},
    {"TheAnswerIsLost",
     [](DailyBonusTest& test) {
         test.World().Backend().Fail("dailybonus", standin::WebFault::LostAnswer());
         test.Press("Day4");
     },
     0},
};

class BonusMishapTest : public DailyBonusTest, public WithParamInterface<BonusMishap> {};

TEST_P(BonusMishapTest, ItsCoinsFlyInOnce) {
    OpenBonus(AdsMode::NoAds);
    int started = 0, arrived = 0;
    const auto onLine = Logger::Subscribe([&](const std::string& line) {
        started += line.find("PurchaseAnimation started.") != line.npos;
        arrived += line.find("PurchaseAnimation completed.") != line.npos;
    });
    GetParam().claim(*this);
    ExpectTheBooksBalance();
    EXPECT_EQ(TextOf("HudView/SafeArea/Chips/Amount"), Util::NumberToString(World().AccountOf(Guest).chips));
    EXPECT_THAT(ChipsFor("daily-bonus"), ElementsAre(today));
    EXPECT_EQ(started, GetParam().flights);
    EXPECT_EQ(arrived, GetParam().flights);
    EXPECT_FALSE(Find(Popup));
}

INSTANTIATE_TEST_SUITE_P(Offers, BonusMishapTest, ValuesIn(BonusMishaps),
                         [](const auto& row) { return std::string(row.param.name); });

// --- promotions

TEST_F(OffersTest, TheWatchAdPopupPaysOnceAndRestsForFiveMinutes) {
    StartAtHome();
    client->Ads().script.mode = AdsMode::InstantReward;
    const auto experiment = Get<WatchAdVaroModel>();
    experiment->IsAfterGame = true;
    Get<IPromotionPopupManager>()->OnAfterGame();
    WaitFor("WatchAdPopupView");
    Wait(0.5);

    PressTwice("Deal/Watch");
    WaitUntil([] { return !Find("WatchAdPopupView"); });
    Get<IPromotionPopupManager>()->OnAfterGame();

    ExpectTheBooksBalance();
    EXPECT_THAT(ChipsFor("video"), ElementsAre(standin::Videos().prize));
    EXPECT_FALSE(Find("WatchAdPopupView"));
    EXPECT_EQ(experiment->PopupShowCountForAfterGame, 1);

    // The same day of the last month.
    experiment->LastShowTime = experiment->LastClickTime = engine::clock.LocalNow() - engine::TimeSpan::FromDays(31);
    Get<IPromotionPopupManager>()->OnAfterGame();
    WaitFor("WatchAdPopupView");
    EXPECT_EQ(experiment->PopupShowCountForAfterGame, 2);

    Wait(0.5);
    Press("Close", Find("WatchAdPopupView"));
    engine::clock.SetUtcNow(engine::clock.UtcNow() - engine::TimeSpan::FromHours(1));
    Get<IPromotionPopupManager>()->OnAfterGame();
    WaitFor("WatchAdPopupView");
}

TEST_F(OffersTest, TheWatchAdPopupStaysAwayIfItsVideoIsGoneWhenItsTurnComes) {
    StartAtHome();
    Get<WatchAdVaroModel>()->IsAfterGame = true;
    Get<IPromotionPopupManager>()->OnAfterGame();
    const auto grant = Get<AdmobModelList>()->GetAdmobModel();
    Get<AdmobModelList>()->RemoveAdmobModel();
    Wait(1);
    EXPECT_FALSE(Find("WatchAdPopupView"));
    Get<AdmobModelList>()->AddAdmobModel(grant);
    Get<IPromotionPopupManager>()->OnAfterGame();
    WaitFor("WatchAdPopupView");
}

TEST_F(OffersTest, ThePlayerIsAskedToInviteOnceADayAtEachMoment) {
    StartAtHome();
    const auto experiment = Get<InviteVaroModel>();
    experiment->IsMainMenu = experiment->IsAfterGame = true;
    const auto asksAfterAGame = [this] {
        Get<IPromotionPopupManager>()->OnMainMenuOpened();    // both moments come when the home screen does
        Get<IPromotionPopupManager>()->OnAfterGame();
        Wait(1);
        if (!Find("SharePopUp")) return false;
        Press("SharePopUp/Popup/Close");
        return true;
    };
    EXPECT_TRUE(asksAfterAGame());
    EXPECT_TRUE(asksAfterAGame());
    EXPECT_FALSE(asksAfterAGame());
}

TEST_F(OffersTest, AVisitOfTheHomeScreenOpensOnePromotion) {
    StartAtHome();
    Get<WatchAdVaroModel>()->IsMainMenu = Get<InviteVaroModel>()->IsMainMenu = true;
    Get<ShownPopupList>()->LastShownPopups = {PopupType::WatchAd};    // two in a row make the invitation next
    Get<InviteVaroModel>()->IsAfterGame = true;    // after a game this alone would open the invitation
    Get<UserModel>()->LastGameStatus = LastGameStatus::Lost;
    Get<IPrefs>()->SetData(Constants::PrefKeyIsUserRated, true);
    Get<ITransitionManager>()->Switch(ContextInitializerType::Menu);
    WaitFor("WatchAdPopupView");
    Wait(0.5);
    Press("Close", Find("WatchAdPopupView"));
    Wait(1);
    EXPECT_FALSE(Find("WatchAdPopupView") || Find("SharePopUp"));
    EXPECT_THAT(Log(), HasSubstr("K:lobby, P:watch_ad_popup:MainMenu, C:close"));
}

TEST_F(OffersTest, ThePromotionOpensTheOfferWall) {
    StartAtLogin();
    World().Kit().Assign("tapjoy_promo_multipliers_kovela",
                         {.variables = {{"currency_type", "Chip"}, {"multiplier", "3"}}});
    Reach("OfferWallPromoView");
    EXPECT_EQ(TextOf("Open/Content/Label"), "3 kat ödül kazan");
    PressTwice("Body/Open");
    WaitFor("PracticeWall");
    Wait(0.5);
    Press("Close", Find("PracticeWall"));

    WaitUntil([] { return !Find("OfferWallPromoView"); });
    ExpectTheBooksBalance();
}

}    // namespace
}    // namespace tests
