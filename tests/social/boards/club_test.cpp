#include <gmock/gmock.h>

#include "engine/device/application.h"
#include "server_link/messaging/ServerCommands.h"
#include "server_link/models/UserModel.h"
#include "shell/screens/ILoadingController.h"
#include "shell/utils/Util.h"
#include "social/SocialScreens.h"
#include "social/models/LoyaltyModels.h"
#include "store/billing/IBillingService.h"
#include "store/models/PostPurchaseData.h"
#include "tests/support/client/whole_client_fixture.h"

namespace {

using standin::Club;
using testing::HasSubstr;

struct ClubTest : tests::WholeClientTest {
    void SignInWith(const Club& club) {
        StartAtLogin();
        World().ChangeAccount(Guest, [&](standin::Account& guest) { guest.club = club; });
        SignIn();
    }
    void OpenClub() {
        ClosePopups();
        Press("LeftButtons/Club");
        Wait(2);
    }
    // The backend has credited a package, and tells of this standing when it is asked.
    void Buy(const Club& club) {
        World().ChangeAccount(Guest, [&](standin::Account& guest) { guest.club = club; });
        Get<Tessaro::IBillingService>()->OnItemPurchased.Raise("chips_3");
    }
    const Club WithNews{.points = 110, .totalPoints = 110, .news = {.boughtChips = 250'000, .earnedPoints = 40}};
};

struct Standing {
    const char* name;
    Club club;
    const char *card, *slider, *toElite, *toVip, *hint;
};
struct ClubStandingTest : ClubTest, testing::WithParamInterface<Standing> {};

TEST_P(ClubStandingTest, ShowsWhereThePlayerStands) {
    const Standing& standing = GetParam();
    SignInWith(standing.club);
    OpenClub();
    EXPECT_EQ(TextOf("Card/Tier"), standing.card);
    EXPECT_EQ(TextOf("Slider/Value"), standing.slider);
    EXPECT_THAT(TextOf("Hint/Text"), HasSubstr(standing.hint));

    Press("Stage/Info");
    EXPECT_EQ(TextOf("ToElite/Points"), standing.toElite);
    EXPECT_EQ(TextOf("ToVip/Points"), standing.toVip);
    EXPECT_EQ(TextOf("Packages/Package1/Text"), "25.000");    // by amount, not as texts are sorted
    EXPECT_EQ(FindAll("Selected", &TheOnly("Purchases/Table")).size(), 7u);
    PressKey(engine::Key::Escape);
    PressKey(engine::Key::Escape);
    EXPECT_FALSE(Find("LoyaltyMainView") || Find("LoyaltyInfoView"));
}

INSTANTIATE_TEST_SUITE_P(Tiers, ClubStandingTest,
                         testing::Values(Standing{"Plus",
                                                  {Club::Plus, 40, 999},
                                                  "Senin kartın: Plus üye",
                                                  "999/1000",
                                                  "999/1000",
                                                  "0/4000",
                                                  "25 puan daha topla, ay sonunda 50.000 çip"},
                                         Standing{"Elite",
                                                  {Club::Elite, 3198, 1754},
                                                  "Senin kartın: Elite üye",
                                                  "754/4000",
                                                  "1000/1000",
                                                  "754/4000",
                                                  "2802 puan daha topla, ay sonunda 25.000.000 çip"},
                                         Standing{"Vip",
                                                  {Club::Vip, 16000, 20000},
                                                  "Senin kartın: VIP üye",
                                                  "4000/4000",
                                                  "1000/1000",
                                                  "4000/4000",
                                                  "ödül senin: ay sonunda 100.000.000 çip"}),
                         [](const auto& row) { return row.param.name; });

TEST_F(ClubTest, AnnouncesEarnedPointsOnceAndThenCountsThemIn) {
    SignInWith({.points = 70, .totalPoints = 70});
    OpenClub();
    Buy(WithNews);
    WaitFor("Earned");
    EXPECT_EQ(TextOf("Earned/Text"), "250.000 çip aldın ve 40 puan kazandın!");
    EXPECT_EQ(TextOf("Ring/Points"), "70");
    Buy({.points = 150, .totalPoints = 150});    // its answer has no news
    WaitUntil([] { return TextOf("Slider/Value") == "150/1000"; }, 1);
    EXPECT_TRUE(Find("Earned"));
    EXPECT_EQ(TextOf("Ring/Points"), "70");
    Wait(4.5);    // until the points are counted up
    EXPECT_EQ(TextOf("Ring/Points"), "150");
    PressKey(engine::Key::Escape);
    Press("LeftButtons/Club");
    EXPECT_FALSE(Find("Earned"));
}

TEST_F(ClubTest, AnnouncesPointsOnceNothingCoversItAnyMore) {
    SignInWith({.points = 70, .totalPoints = 70});
    OpenClub();
    for (const char* cover : {"Stage/Info", "Hint/Buy"}) {
        Press(cover);
        Buy(WithNews);
        Wait(5);
        PressKey(engine::Key::Escape);
        EXPECT_TRUE(Find("Earned")) << cover;
        EXPECT_EQ(TextOf("Ring/Points"), "70") << cover;
        Wait(3);
    }
    auto overlay = Get<Tessaro::ILoadingController>()->Hold();
    Buy(WithNews);
    Wait(5);
    overlay = nullptr;
    WaitFor("Earned", 1);
    Wait(5);
    Server().AskToBeFriends(Guest);
    WaitFor("FriendInComingPopup");
    Buy(WithNews);
    Wait(5);
    EXPECT_FALSE(Find("Earned"));
    Press("Popup/Close");
    WaitFor("Earned", 1);
}

TEST_F(ClubTest, AnnouncesPointsOnceTheLastCoinsHaveLanded) {
    SignInWith({});
    ClosePopups();
    const auto letCoinsFly = [credit = Get<Tessaro::PostPurchaseData>()] {
        credit->SetPurchaseType(Tessaro::PostPurchaseData::PurchaseCurrency::Chip);
        credit->CompletePostPurchase(1000);
    };
    letCoinsFly();
    Buy(WithNews);
    Wait(1);
    letCoinsFly();    // the first ones land at once
    Wait(1);
    EXPECT_FALSE(Find("LoyaltyMainView"));
    WaitFor("Earned");
}

TEST_F(ClubTest, AnnouncesThePointsOfAPurchaseAtTheTableAtHome) {
    SignInWith({});
    PlayNow();
    Buy(WithNews);
    Press("MenuButton");
    Press("Menu/Leave");
    WaitFor("Top100WinnersView");
    Wait(0.5);
    PressKey(engine::Key::Escape);
    WaitFor("Earned");
}

TEST_F(ClubTest, TellsItsNewsOnceTheLoadingOverlayHasGone) {
    SignInWith({.points = 70, .totalPoints = 70});
    ClosePopups();
    Server().Do(standin::Fault::Silence);    // a table is looked for, and nobody answers
    Press("PlayNow");
    Buy(WithNews);
    Wait(5);
    EXPECT_FALSE(Find("Earned"));
    Server().Do(standin::Fault::None);
    WaitFor("Earned");
}

TEST_F(ClubTest, KeepsItsNewsBelowTheNoticeOfALostLine) {
    SignInWith({.points = 70, .totalPoints = 70});
    OpenClub();
    Server().Do(standin::Fault::Silence);
    WaitFor("BasicPopupView", 60);
    Buy(WithNews);
    Wait(5);
    Server().Do(standin::Fault::None);
    Answer("disconnected");
    WaitFor("Earned", 20);
}

TEST_F(ClubTest, KeepsItsNewsWhileTheWindowIsMinimised) {
    SignInWith({.points = 70, .totalPoints = 70});
    OpenClub();
    engine::application.SetPaused(true);
    Buy(WithNews);
    Wait(5);
    EXPECT_FALSE(Find("Earned"));
    engine::application.SetPaused(false);
    WaitFor("Earned", 1);
}

TEST_F(ClubTest, IsntAskedForAgainWhereThereIsNone) {
    StartAtLogin();
    World().Backend().Fail("loyalty/service.php", standin::WebFault::Body("{}"));
    SignIn();
    Wait(60);
    const auto requests = [this] { return World().Backend().Requests("loyalty/service.php").size(); };
    EXPECT_EQ(requests(), 1u);

    SignOut();
    Buy({});
    Wait(1);
    EXPECT_EQ(requests(), 1u) << "for nobody";
}

TEST_F(ClubTest, IsOpenOnceWhenThePlayerComesBeforeThePointsOfAPurchase) {
    SignInWith({.points = 110, .totalPoints = 110});
    ClosePopups();
    World().Backend().Fail("loyalty/service.php", standin::WebFault::Status(500).Times(2));
    Buy({.points = 150, .totalPoints = 150, .news = WithNews.news});
    Press("LeftButtons/Club");
    EXPECT_FALSE(Find("Earned"));
    WaitFor("Earned");
    TakeErrors();
    EXPECT_EQ(TextOf("Slider/Value"), "150/1000");
    PressKey(engine::Key::Escape);
    EXPECT_FALSE(Find("LoyaltyMainView"));
    PressKey(engine::Key::Escape);
    EXPECT_EQ(TextOf("Popup/Message/Text"), Tessaro::Util::Localized("game_exit"));
}

TEST_F(ClubTest, IsOpenOnceWhenThePlayerComesBeforeItsTurn) {
    SignInWith({.points = 70, .totalPoints = 70});
    ClosePopups();
    Server().SetFullPot(3600);
    WaitFor("FullPotPopup");
    Buy(WithNews);
    Wait(1);
    OpenScreen<Tessaro::ILoyaltyMainController>();
    Wait(1);
    PressKey(engine::Key::Escape);
    WaitFor("Earned");
    EXPECT_EQ(CountInLog("LoyaltyMainController Controller Opened"), 1);
}

TEST_F(ClubTest, WhoOpensItHimselfCanCloseItAtOnce) {
    SignInWith({});
    ClosePopups();
    Click("LeftButtons/Club");
    Wait(0.25);
    Press("Stage/Close");
    EXPECT_FALSE(Find("LoyaltyMainView"));

    Buy(WithNews);
    WaitFor("LoyaltyMainView");
    Press("Stage/Close");
    EXPECT_TRUE(Find("LoyaltyMainView")) << "it came under the finger";
}

TEST_F(ClubTest, ShowsThePointsOfAPurchaseAfterThePopupsThatWait) {
    SignInWith({.points = 110, .totalPoints = 110});
    WaitFor("LoyaltyWelcomeView");
    World().ChangeAccount(
        Guest, [](standin::Account& guest) { guest.club.news = {.boughtChips = 250'000, .earnedPoints = 40}; });
    for (const char* popup : {"LoyaltyWelcomeView", "Top100WinnersView"}) {
        WaitFor(popup);
        Get<Tessaro::IBillingService>()->OnItemPurchased.Raise("chips_3");    // the second time there are no news
        Wait(10);
        EXPECT_FALSE(Find("LoyaltyMainView"));
        PressKey(engine::Key::Escape);
    }
    WaitFor("Earned");
}

TEST_F(ClubTest, ShowsChipsThatArriveWhileItIsOpen) {
    SignInWith({});
    OpenClub();
    const auto user = Get<Tessaro::UserModel>();
    user->UpdateChip(900'000 - user->Chips, Tessaro::EventType::DailyBonus);    // from a popup over the club
    EXPECT_EQ(TextOf("Card/Amount"), "$900.000");
}

TEST_F(ClubTest, FillsItsHelpWhenTheBackendAnswersLate) {
    StartAtLogin();
    World().Backend().Fail("loyalty/service.php", standin::WebFault::Slow(9));
    SignIn();
    OpenClub();
    Press("Stage/Info");
    EXPECT_FALSE(Find("Packages/Package1"));
    Wait(9);
    EXPECT_TRUE(Find("Packages/Package1"));
}

TEST_F(ClubTest, TellsOfANewTierAndOfLastMonthOnce) {
    SignInWith({});
    ClosePopups();
    for (const auto& [points, outcome] :
         {std::pair(400, "400 puan topladın ve 250.000 çip kazandın"), {60, "5 puan daha toplasaydın 50.000 çip"}}) {
        World().ChangeAccount(Guest, [&](standin::Account& guest) {
            guest.club = {.tier = Club::Elite,
                          .totalPoints = 1200,
                          .news = {.formerTier = Club::Plus, .lastMonthsPoints = points}};
        });
        Restart();
        SignIn();
        Wait(4);
        EXPECT_EQ(TextOf("Message", &TheOnly("LoyaltyLevelUpView")), "Tebrikler, artık Elite üyesin!");
        Press("Stage/Details");
        const Node& month = WaitFor("LoyaltyEndMonthView");
        Get<Tessaro::LoyaltyUserModel>()->Update(Tessaro::LoyaltyType::Vip, 0, 5000, {}, {}, {});
        EXPECT_EQ(TextOf("Tier", &month), "Elite üye") << "of which it tells";
        EXPECT_THAT(TextOf("Message", &month) + TextOf("Hint", &month), HasSubstr(outcome));
        PressKey(engine::Key::Escape);
        Press("LoyaltyInfoView/SafeArea/Stage/Close");
        Wait(2);
        EXPECT_FALSE(Find("LoyaltyEndMonthView") || Find("LoyaltyLevelUpView"));
    }
}

TEST_F(ClubTest, KnowsThatANewMonthHasBegunWhenItOrTheStoreOpens) {
    SignInWith({.points = 340, .totalPoints = 340});
    ClosePopups();
    const auto passMonth = [] { engine::clock.SetUtcNow(engine::clock.UtcNow() + engine::TimeSpan::FromDays(31)); };
    const auto readOfLastMonth = [this] {
        WaitFor("LoyaltyEndMonthView");
        PressKey(engine::Key::Escape);
    };
    passMonth();
    OpenClub();
    EXPECT_EQ(TextOf("Amount", &TheOnly("LoyaltyEndMonthView")), "$150.000") << "with the month's prize";
    readOfLastMonth();
    EXPECT_THAT(TextOf("Hint/Text"), HasSubstr("65 puan daha topla, ay sonunda 50.000 çip"));

    World().ChangeAccount(Guest, [](standin::Account& guest) { guest.club.points = 60; });
    passMonth();
    Press("Hint/Buy");
    readOfLastMonth();
    PressKey(engine::Key::Escape);
    EXPECT_THAT(TextOf("Hint/Text"), HasSubstr("65 puan daha topla"));
}

TEST_F(ClubTest, OpensWithoutAnAnswerOfTheBackendAndFillsWhenItComes) {
    IgnoreErrors();
    StartAtLogin();
    World().Backend().Fail("loyalty/service.php", standin::WebFault::Status(500));
    SignIn();
    OpenClub();
    EXPECT_THAT(TextOf("Hint/Text"), HasSubstr("ulaşılamıyor"));
    EXPECT_FALSE(Find("Prizes/Prize6"));
    Press("Stage/Info");
    EXPECT_TRUE(Find("Packages/Header") && !Find("Packages/Package1"));
    PressKey(engine::Key::Escape);

    World().Backend().Mend();
    WaitUntil([] { return TextOf("Slider/Value") == "0/1000"; });
    EXPECT_TRUE(Find("Prizes/Prize6"));
}

TEST_F(ClubTest, TheRulesCloseAfterTwoCardsHaveLedToThem) {
    SignInWith({});
    ClosePopups();
    for (const auto& [former, tier] : {std::pair(Club::Plus, Club::Elite), std::pair(Club::Elite, Club::Vip)}) {
        Buy({.tier = tier, .news = {.formerTier = former}});
        WaitFor("LoyaltyLevelUpView");
        Wait(4);
        Press("Stage/Details");
    }
    EXPECT_EQ(TextOf("Elite/Tier") + ", " + TextOf("Vip/Tier"), "Elite üye, Senin kartın");
    PressKey(engine::Key::Escape);
    const auto asked = Sent(Tessaro::ServerCommands::GetRooms).size();
    Wait(11);
    EXPECT_GT(Sent(Tessaro::ServerCommands::GetRooms).size(), asked)
        << "the home screen is in front, and counts players";
}

}    // namespace
