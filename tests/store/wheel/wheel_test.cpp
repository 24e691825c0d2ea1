#include <gmock/gmock.h>

#include "engine/base/clock.h"
#include "engine/base/format.h"
#include "engine/device/application.h"
#include "engine/device/bridge.h"
#include "engine/input/input.h"
#include "engine/ui/list_view.h"
#include "engine/ui/rectangle.h"
#include "server_link/models/UserModel.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/screens/IAutoDisplayViewService.h"
#include "shell/screens/ILoadingController.h"
#include "shell/utils/Util.h"
#include "store/billing/IBillingService.h"
#include "store/models/ProductsData.h"
#include "store/wheel/FortuneWheelScrollView.h"
#include "store/wheel/FortuneWheelService.h"
#include "tests/support/client/money_fixture.h"

namespace tests {
namespace {

using namespace Tessaro;
using namespace testing;
using standin::Currency;
using standin::LedgerEntry;
using standin::WebFault;

class WheelTest : public MoneyTest {
protected:
    static constexpr double SlideSeconds = 1.6, SpinSeconds = 10.9, DoublingSeconds = 2.5;
    static constexpr int DiamondsPerSpin = 15;

    void StartWith(const char* priceType, standin::Wheels wheels) {
        auto world = standin::WorldOptions::Calm();
        world.backend.wheels = wheels;
        StartAtLogin(world);
        World().Kit().Assign("fortune_wheel_experiment",
                             {.variables = {{"IsActive", "true"}, {"PriceType", priceType}}});
        GoHome();
    }
    static standin::Wheels OnlySuperWheels() { return {.freeSpinsPerDay = 0}; }
    void OpenWheels(const std::string& button) {
        WaitFor("FortuneWheelButton/SafeArea/" + button);
        Press("FortuneWheelButton/SafeArea/" + button);
        WaitFor("FortuneWheel/Stage/Wheels");
        Wait(1);
    }
    static Node& MiddlePage() {
        const auto& list = *TheOnly("Stage/Wheels").Get<engine::ListView>();
        return *list.Row(list.MiddleItem());
    }
    // From the page of a bought spin to the prize that stands under the pointer.
    std::string Spin(bool isDouble = false) {
        const Node& page = WaitFor("Stage/Bought");
        Wait(SlideSeconds);
        PressKey(engine::Key::Escape);    // here is no close button
        PressTwice("Middle", &page);
        Wait(SpinSeconds + (isDouble ? DoublingSeconds : 0));
        EXPECT_EQ(TextOf("Middle/Label", &page), Util::Localized("fortune_wheel_button_collect"));
        const auto top = std::ranges::max(FindAll("Amount", &page), {}, [](Node* text) { return text->Position().y; });
        return TextOf("Amount", top->Parent());
    }
    void Collect() {
        PressTwice("Middle", &TheOnly("Stage/Bought"));
        Wait(5);    // the chips fly in
    }
    void Refresh() {
        const auto refresh = Get<IFortuneWheelService>()->GetFreshUserData();
        WaitUntil([&] { return refresh.IsDone(); });
        Wait(0.2);
    }
    // As if they had been bought on another device.
    void GiveSpins(std::vector<standin::Spin> spins) {
        World().ChangeAccount(Guest, [&](standin::Account& guest) {
            guest.spinsBought = static_cast<int>(spins.size());
            guest.spins = std::move(spins);
        });
    }
};

TEST_F(WheelTest, DiamondsBuyOneSpinWhoseDoubledPrizeIsPaidOnce) {
    auto wheels = OnlySuperWheels();
    wheels.isDouble = true;
    StartWith("gem", wheels);
    Click("FortuneWheelButton/SafeArea/Super");
    WaitFor("FortuneWheel/Stage/Wheels");
    EXPECT_TRUE(Find("Badge", &MiddlePage())) << "it tells that prizes are doubled";
    Press("Middle", &MiddlePage());
    EXPECT_THAT(World().Ledger("wheel"), IsEmpty()) << "it was meant for what lay there before";
    PressTwice("Middle", &MiddlePage());
    const std::string shown = Spin(true);
    World().Backend().Fail("wheel/claim", WebFault::Slow(2).Times(1));
    PressTwice("Middle", &TheOnly("Stage/Bought"));
    EXPECT_TRUE(Get<ILoadingController>()->IsActive());
    Wait(7);    // the chips fly in

    const auto ledger = World().Ledger("wheel");
    ASSERT_THAT(ledger, ElementsAre(LedgerEntry{Guest, Currency::Diamonds, -DiamondsPerSpin, "wheel"}, _));
    EXPECT_EQ(shown, Util::ChipFormat(ledger[1].amount));
    EXPECT_THAT(World().Backend().Requests("wheel/claim"), SizeIs(1));
    EXPECT_THAT(Counted("super_wheel"),
                ElementsAre("super_wheel/lobby_open/0:-1", StartsWith("super_wheel/see/gem:15"),
                            StartsWith("super_wheel/click/gem:15"), StartsWith("super_wheel/open/gem:15"),
                            StartsWith("super_wheel/spin/gem:15"), StartsWith("super_wheel/see/gem:15"),
                            StartsWith("super_wheel/claim/accepted")));
    ExpectAllSettled();

    Get<UserModel>()->Diamonds = DiamondsPerSpin - 1;
    PressTwice("Middle", &MiddlePage());
    EXPECT_THAT(FindAll("BasicPopupView"), SizeIs(1));
    EXPECT_THAT(World().Backend().Requests("wheel/purchase"), SizeIs(1));
}

TEST_F(WheelTest, AVideoPaysOnlyWhenItIsWatchedAndADiamondPrizeShowsInTheBalance) {
    constexpr int slotOfThreeDiamonds = 4;
    StartWith("gem", {.freeSpinsPerDay = 1, .hasSuperWheels = false});
    OpenWheels("Free");
    PressTwice("Middle", &MiddlePage());
    WaitFor("PracticeAd");
    Press("PracticeAd/SafeArea/Close");
    EXPECT_THAT(World().Backend().Requests("wheel/purchase"), IsEmpty());

    client->Ads().script.mode = standin::AdsScript::Mode::InstantReward;
    World().Backend().Fail("wheel/purchase", WebFault::Slow(3).Times(1));
    World().Backend().Fail("wheel/user", WebFault::Status(500, "").Times(3));
    Press("Middle", &MiddlePage());
    Wait(2);
    EXPECT_TRUE(Get<ILoadingController>()->IsActive()) << "the video is over, and its spin is being claimed";
    WaitUntil([] { return !Find("FortuneWheel"); });    // paid, and its spin can't be fetched
    EXPECT_THAT(World().AccountOf(Guest).spins, SizeIs(1));
    TakeErrors();

    World().ChangeAccount(Guest, [](standin::Account& guest) { guest.spins.at(0).slot = slotOfThreeDiamonds; });
    Restart();
    SignIn();
    EXPECT_EQ(Spin(), "3");
    Collect();
    EXPECT_THAT(World().Ledger("wheel"), ElementsAre(LedgerEntry{Guest, Currency::Diamonds, 3, "wheel"}));
    EXPECT_FALSE(Find("FortuneWheel")) << "there is no other wheel";
    ExpectAllSettled();
}

TEST_F(WheelTest, TheOpenListFollowsThePricesAndPrizes) {
    constexpr int priceOfTheSecond = 99'990'000;
    StartWith("inapp", OnlySuperWheels());
    OpenWheels("Super");
    EXPECT_EQ(TextOf("Middle/Label", &MiddlePage()), "₺29,99");
    const std::string firstPrize = TextOf("Amount", &MiddlePage());
    World().ChangeBackend([](standin::BackendOptions& backend) { backend.wheels.prizeFactor = 2; });
    World().Backend().Fail("wheel", WebFault::Body("{}").Times(1));
    Refresh();
    EXPECT_EQ(TextOf("Amount", &MiddlePage()), firstPrize) << "wheels that aren't there replace none";
    Wait(2);
    EXPECT_NE(TextOf("Amount", &MiddlePage()), firstPrize);
    client->Store().SetProduct({.id = "wheel_1", .title = "", .priceMicros = 49'990'000});
    Get<IBillingService>()->InitializeInventory();
    WaitUntil([] { return TextOf("Middle/Label", &MiddlePage()) == "₺49,99"; });

    TheOnly("FortuneWheel").Get<FortuneWheelScrollView>()->OnNextButtonPressed();
    Wait(1);
    PressTwice("Middle", &MiddlePage());
    Pay();
    const std::string shown = Spin();
    Collect();
    const auto ledger = World().Ledger("wheel");
    ASSERT_THAT(ledger, ElementsAre(Field(&LedgerEntry::currency, Currency::Chips)));
    EXPECT_EQ(shown, Util::ChipFormat(ledger[0].amount));
    EXPECT_THAT(World().Ledger("purchase"), ElementsAre(Field(&LedgerEntry::amount, -priceOfTheSecond)));
    ExpectAllSettled();
}

class SuperWheelChangeTest : public WheelTest, public WithParamInterface<const char*> {};

TEST_P(SuperWheelChangeTest, NobodyPaysForOtherPrizesThanHeHasRead) {
    StartWith(GetParam(), {.freeSpinsPerDay = 0, .isDouble = true});
    OpenWheels("Super");
    const std::string before = TextOf("Amount", &MiddlePage());
    World().ChangeBackend([](standin::BackendOptions& backend) { backend.wheels.prizeFactor = 2; });
    PressTwice("Middle", &MiddlePage());
    Wait(2);
    EXPECT_NE(TextOf("Amount", &MiddlePage()), before);
    World().ChangeBackend([](standin::BackendOptions& backend) { backend.wheels.isDouble = false; });
    PressTwice("Middle", &MiddlePage());
    Wait(2);
    EXPECT_FALSE(Find("Sheet/Buy"));
    EXPECT_THAT(World().Backend().Requests("wheel/purchase"), IsEmpty());
    ExpectAllSettled();

    World().ChangeBackend([](standin::BackendOptions& backend) { backend.wheels.hasSuperWheels = false; });
    PressTwice("Middle", &MiddlePage());
    Answer("fortune_wheel_not_available");    // it was ended early
    EXPECT_FALSE(Find("Sheet/Buy") || Find("FortuneWheel"));
    EXPECT_THAT(World().Backend().Requests("wheel/purchase"), IsEmpty());
    ExpectAllSettled();
}

INSTANTIATE_TEST_SUITE_P(Wheel, SuperWheelChangeTest, Values("gem", "inapp"),
                         [](const auto& info) { return std::string(info.param); });

TEST_F(WheelTest, APressBuysTheWheelThatItWasMadeOn) {
    constexpr int priceOfTheSecond = 50;
    const auto setDiamonds = [this](int diamonds) {
        World().ChangeAccount(Guest, [&](standin::Account& guest) { guest.diamonds = diamonds; });
    };
    StartWith("gem", {.freeSpinsPerDay = 1});
    client->Ads().ExpireAds();
    OpenWheels("Free");
    TheOnly("FortuneWheel").Get<FortuneWheelScrollView>()->OnNextButtonPressed();
    Wait(1);
    ASSERT_EQ(MiddlePage().Name(), "Super1");
    engine::application.SetPaused(true);
    engine::application.SetPaused(false);    // the next video loads
    Wait(1);

    setDiamonds(DiamondsPerSpin);    // the others were spent on another device
    PressTwice("Middle", &MiddlePage());
    ExpectAllSettled();
    Answer("generic_error");
    EXPECT_TRUE(Find("Free0"));
    EXPECT_EQ(MiddlePage().Name(), "Super1");

    setDiamonds(priceOfTheSecond);
    Get<UserModel>()->Diamonds = priceOfTheSecond;
    PressTwice("Middle", &MiddlePage());
    WaitFor("Stage/Bought");
    EXPECT_THAT(World().Ledger("wheel"),
                ElementsAre(LedgerEntry{Guest, Currency::Diamonds, -priceOfTheSecond, "wheel"}));
}

TEST_F(WheelTest, APressOnAWheelAtTheSideBringsItToTheMiddle) {
    StartWith("gem", {.freeSpinsPerDay = 1});
    OpenWheels("Free");
    for (const std::string wheel : {"Super0", "Super1", "Super0"}) {
        Press(wheel + "/Page/SuperWheel/Middle");
        EXPECT_EQ(MiddlePage().Name(), wheel);
    }
    for (const double pause : {0.1, 0.3}) {    // between the halves of a double press
        PressKey(engine::Key::Escape);
        OpenWheels("Free");
        const auto& golden = engine::Rectangle::Of(TheOnly("Super0/Page/SuperWheel/Middle"));
        const engine::Vec2 finger = engine::camera.ToScreen(golden.WorldArea().Center());
        for (int half = 0; half < 2; ++half) engine::input.Press(finger), Step(0), engine::input.Release(), Wait(pause);
        Wait(1);
        EXPECT_EQ(MiddlePage().Name(), "Super0") << pause;
    }
    EXPECT_THAT(World().Backend().Requests("wheel/purchase"), IsEmpty());
}

TEST_F(WheelTest, WhoTapsOnAfterTheLastFreeSpinPaysOnlyOnceTheNextWheelStandsStill) {
    StartWith("gem", {.freeSpinsPerDay = 1});
    client->Ads().script.mode = standin::AdsScript::Mode::InstantReward;
    OpenWheels("Free");
    PressTwice("Middle", &MiddlePage());
    Spin();
    engine::Node& collect = TheOnly("Middle", &TheOnly("Stage/Bought"));
    const engine::Vec2 finger = engine::camera.ToScreen(engine::Rectangle::Of(collect).WorldArea().Center());
    const auto hasPaid = [this] { return World().AccountOf(Guest).diamonds < standin::Account().diamonds; };
    const auto tap = [&] { engine::input.Press(finger), Step(0), engine::input.Release(), Wait(0.3); };
    tap();
    WaitUntil([] { return Find("Super0"); });
    for (double slid = 0; slid < SlideSeconds; slid += 0.3) tap();
    Wait(0.3);
    EXPECT_FALSE(hasPaid());
    tap();
    EXPECT_TRUE(hasPaid());
}

// What the player does while a purchase that had no answer is still being carried out.
struct LateSpin {
    const char* name;
    std::function<void(class LateSpins&)> meanwhile;
};

void PrintTo(const LateSpin& row, std::ostream* out) { *out << row.name; }

class LateSpins : public WheelTest, public WithParamInterface<LateSpin> {};

const LateSpin lateSpins[] = {
    {"HeWaits", [](LateSpins&) {}},
    {"HePressesAgain", [](LateSpins& test) { test.PressTwice("Super0/Page/SuperWheel/Middle"); }},
    {"HeClosesTheWheels", [](LateSpins& test) { test.Press("FortuneWheel/SafeArea/Close"); }},
    {"HeSitsDown",
     [](LateSpins& test) {
         test.Press("FortuneWheel/SafeArea/Close");
         test.PlayNow();
     }},
};

TEST_P(LateSpins, AreThereAndPaidOnce) {
    StartWith("gem", OnlySuperWheels());
    IgnoreErrors();
    OpenWheels("Super");
    World().Backend().Fail("wheel/purchase", WebFault::Hanging().Times(1));
    PressTwice("Middle", &MiddlePage());
    WaitUntil([this] { return !Get<ILoadingController>()->IsActive(); });
    GetParam().meanwhile(*this);
    GiveSpins({{.id = 1, .isSuper = true}});
    Wait(20);
    if (IsAt(ContextType::Game)) Get<ITransitionManager>()->Switch(ContextInitializerType::Menu);
    Spin();
    Collect();
    EXPECT_THAT(World().Backend().Requests("wheel/purchase"), SizeIs(1));
    ExpectAllSettled();
}

INSTANTIATE_TEST_SUITE_P(Wheel, LateSpins, ValuesIn(lateSpins), [](const auto& info) { return info.param.name; });

TEST_F(WheelTest, ADeviceWithoutStoreAndVideosOffersNoWheelThatCantBePaidThere) {
    StartWith("gem", {.freeSpinsPerDay = 1});
    for (const char* plugin : {"GooglePlayBillingBridge", "VantorMobileAds"}) engine::RegisterNative(plugin, nullptr);
    for (const char* priceType : {"gem", "inapp"}) {
        World().Kit().Assign("fortune_wheel_experiment",
                             {.variables = {{"IsActive", "true"}, {"PriceType", priceType}}});
        Restart();
        GoHome();
        const bool isForDiamonds = *priceType == 'g';
        EXPECT_EQ(Find("FortuneWheelButton/SafeArea/Super") != nullptr, isForDiamonds);
        EXPECT_FALSE(Find("FortuneWheelButton/SafeArea/Free"));
        EXPECT_THAT(Get<IFortuneWheelService>()->GetAvailableWheels(),
                    AllOf(SizeIs(isForDiamonds ? 3 : 0), Each(Pointee(Field(&Wheel::Type, WheelType::Super)))));
    }
}

TEST_F(WheelTest, LostAnswersNeitherChargeTwiceNorLeaveASpinBehind) {
    StartWith("gem", OnlySuperWheels());
    IgnoreErrors();
    OpenWheels("Super");
    World().Backend().Fail("wheel/purchase", WebFault::LostAnswer());
    World().Backend().Fail("wheel/claim", WebFault::LostAnswer().Times(1));
    PressTwice("Middle", &MiddlePage());
    Spin();
    World().Backend().Fail("wheel/user", WebFault::Status(500).Times(1));
    PressTwice("Middle", &TheOnly("Stage/Bought"));
    WaitUntil([] { return !Find("FortuneWheel"); });
    EXPECT_THAT(Get<IFortuneWheelService>()->GetClaimableWheels(), IsEmpty()) << "it is offered once more";
    Wait(5);
    EXPECT_FALSE(Find("FortuneWheel"));
    EXPECT_THAT(World().Ledger("wheel"), SizeIs(2));
    EXPECT_THAT(Get<IFortuneWheelService>()->GetClaimableWheels(), IsEmpty());
    ExpectAllSettled();
}

TEST_F(WheelTest, APressThatNeverReachedTheBackendCostsNothingAndTheNextOneBuys) {
    StartWith("gem", OnlySuperWheels());
    IgnoreErrors();
    OpenWheels("Super");
    World().Backend().Fail("*", WebFault::Status(503));
    PressTwice("Middle", &MiddlePage());
    Wait(60);
    EXPECT_FALSE(Get<ILoadingController>()->IsActive());
    World().Backend().Mend();
    PressTwice("Middle", &MiddlePage());
    Spin();
    Collect();
    EXPECT_THAT(World().Ledger("wheel"), SizeIs(2));
    ExpectAllSettled();
}

TEST_F(WheelTest, AFreeWheelWithoutAGrantLeavesTheOpenList) {
    StartWith("gem", {.freeSpinsPerDay = 1});
    IgnoreErrors();
    client->Ads().script.mode = standin::AdsScript::Mode::InstantReward;
    OpenWheels("Free");
    World().ChangeBackend([](standin::BackendOptions& backend) { backend.wheels.freeSpinsPerDay = 0; });
    PressTwice("Middle", &MiddlePage());
    Answer("generic_error");
    Wait(5);
    EXPECT_FALSE(Find("Free0")) << "it can't be spun";
}

// What befalls the claim of a prize, from the press on "collect" on.
struct PrizeMishap {
    const char* name;
    std::function<void(class PrizeMishaps&)> befall;
};

void PrintTo(const PrizeMishap& mishap, std::ostream* out) { *out << mishap.name; }

class PrizeMishaps : public WheelTest, public WithParamInterface<PrizeMishap> {
public:
    using WheelTest::Refresh;
    void CollectInVain(const WebFault& fault) {
        World().Backend().Fail("wheel/claim", fault);
        PressTwice("Middle", &TheOnly("Stage/Bought"));
        WaitUntil([] { return !Find("FortuneWheel"); });
    }
};

const PrizeMishap prizeMishaps[] = {
    {"Fails", [](PrizeMishaps& test) { test.CollectInVain(WebFault::Status(503).Times(1)); }},
    {"AnswerLost", [](PrizeMishaps& test) { test.CollectInVain(WebFault::LostAnswer().Times(1)); }},
    {"ListedMeanwhile",
     [](PrizeMishaps& test) {
         test.CollectInVain(WebFault::Status(503));
         test.Refresh();
         EXPECT_THAT(test.Get<IFortuneWheelService>()->GetClaimableWheels(), IsEmpty());
         EXPECT_FALSE(SceneTest::Find("FortuneWheel"));
         test.World().Backend().Mend();
     }},
    {"PaidAtATable",
     [](PrizeMishaps& test) {
         test.CollectInVain(WebFault::Status(503));
         test.PlayNow();
         test.World().Backend().Mend();
     }},
    {"SignedOutMeanwhile",
     [](PrizeMishaps& test) {
         test.CollectInVain(WebFault::Status(503));
         test.SignOut();
         test.World().Backend().Mend();
         test.SignIn();
     }},
};

TEST_P(PrizeMishaps, LeaveItPaidOnceAndNothingToPress) {
    StartWith("gem", {.freeSpinsPerDay = 0, .hasSuperWheels = false});
    IgnoreErrors();
    GiveSpins({{.id = 1}});
    Refresh();
    Spin();
    GetParam().befall(*this);
    WaitUntil([this] { return !World().Ledger("wheel").empty(); }, 40);
    Wait(5);
    EXPECT_THAT(World().Ledger("wheel"), SizeIs(1));
    EXPECT_FALSE(Find("FortuneWheel") || Find("BasicPopupView"));
    EXPECT_THAT(Get<IFortuneWheelService>()->GetClaimableWheels(), IsEmpty());
    ExpectAllSettled();
}

INSTANTIATE_TEST_SUITE_P(Wheel, PrizeMishaps, ValuesIn(prizeMishaps), [](const auto& info) { return info.param.name; });

TEST_F(WheelTest, ASecondSpinOpensByItselfWhenTheClaimOfTheFirstIsRefused) {
    StartWith("gem", {.freeSpinsPerDay = 0, .hasSuperWheels = false});
    IgnoreErrors();
    GiveSpins({{.id = 1}});
    Refresh();
    Spin();
    GiveSpins({{.id = 1}, {.id = 2}});
    World().Backend().Fail("wheel/claim", WebFault::Status(400).Times(1));
    PressTwice("Middle", &TheOnly("Stage/Bought"));
    Answer("generic_error");
    Spin();
    Collect();
    EXPECT_THAT(World().AccountOf(Guest).spins, ElementsAre(Field(&standin::Spin::id, 1)));
    Spin();    // the refused one, last
    Collect();
    EXPECT_THAT(World().Ledger("wheel"), SizeIs(2));
    ExpectAllSettled();
}

TEST_F(WheelTest, ANewDayAndAReconnectBringWhatHasChanged) {
    StartWith("gem", {.freeSpinsPerDay = 1, .hasSuperWheels = false});
    const auto hasButton = [] { return Find("FortuneWheelButton/SafeArea/Free") != nullptr; };
    const engine::DateTime today = engine::clock.UtcNow().Date();
    engine::clock.SetUtcNow(today + engine::TimeSpan::FromHours(23.99));
    World().ChangeAccount(Guest, [](standin::Account& guest) { guest.freeSpins.Use(); });
    Refresh();
    EXPECT_FALSE(hasButton());
    WaitUntil(hasButton, 40 + 300);

    GiveSpins({{.id = 1}});
    Refresh();
    WaitFor("Stage/Bought");
    GiveSpins({});    // collected on another device
    Server().Do(standin::Fault::Close);
    Answer("disconnected");
    WaitUntilAt(ContextType::Menu);
    Wait(5);
    EXPECT_FALSE(Find("FortuneWheel"));
    TakeErrors();    // of the lost line
}

TEST_F(WheelTest, ARefusedSpinNeitherComesBackByItselfNorHidesTheWheelsUntilTheNextSignIn) {
    StartWith("gem", OnlySuperWheels());
    IgnoreErrors();
    OpenWheels("Super");
    PressTwice("Middle", &MiddlePage());
    Spin();
    World().Backend().Fail("wheel/claim", WebFault::Status(400).Times(1));
    PressTwice("Middle", &TheOnly("Stage/Bought"));
    Answer("generic_error");
    WaitUntil([] { return !Find("FortuneWheel"); });
    Refresh();
    Wait(1);
    EXPECT_FALSE(Find("FortuneWheel"));
    Get<ITransitionManager>()->Switch(ContextInitializerType::Menu);
    Wait(5);
    EXPECT_FALSE(Find("FortuneWheel"));

    OpenWheels("Super");
    PressTwice("Middle", &MiddlePage());
    Spin();
    Collect();
    EXPECT_TRUE(Find("FortuneWheel/Stage/Wheels"));
    EXPECT_THAT(World().AccountOf(Guest).spins, ElementsAre(Field(&standin::Spin::id, 1)));

    SignOut();
    SignIn();
    Spin();
    Collect();
    EXPECT_THAT(World().Ledger("wheel"), SizeIs(4));
    ExpectAllSettled();
}

TEST_F(WheelTest, AWheelThatCantBeReadCostsNoOtherOneAndTheRichHaveTheirs) {
    StartWith("gem", OnlySuperWheels());
    std::string slots, wheels;
    for (int slot = 0; slot < Wheel::SlotCount; ++slot)
        slots += engine::Format(R"({0}{{"index":{1},"prize_amount":500}})", slot ? "," : "", slot);
    for (int segment = 0; const char* price : {"15", "\"\"", "120"}) {
        wheels += engine::Format(R"({0}{{"segment":{1},"min_user_chips":{2},"max_user_chips":-1,"slots":[{3}],)"
                                 R"("price":[{{"price_type":1,"price_amount":{4}}}]}})",
                                 segment ? "," : "", segment, segment * 2'500'000'000, slots, price);
        ++segment;
    }
    World().ChangeBackend(
        [](standin::BackendOptions& backend) { backend.wheels.prizeFactor = 2; });    // a new checksum
    World().Backend().Fail("wheel", WebFault::Body(R"({"checksum":"2","super_wheels":[)" + wheels + "]}"));
    for (const bool isRestarted : {false, true}) {
        if (isRestarted) Restart(), GoHome();
        else Refresh();
        OpenWheels("Super");
        const auto& list = *TheOnly("Stage/Wheels").Get<engine::ListView>();
        ASSERT_EQ(list.Count(), 2);
        for (int page = 0; page < 2; ++page)
            EXPECT_THAT(TextOf("Middle/Label", list.Row(page)), HasSubstr(page == 0 ? "15" : "120"));
        EXPECT_THAT(TakeErrors(), AllOf(Not(IsEmpty()), Each(HasSubstr("super_wheels/2 is left out"))));
    }
}

TEST_F(WheelTest, AnOpenFreeWheelFollowsTheBalanceUntilItIsPaid) {
    StartWith("gem", {.hasSuperWheels = false});
    const auto best = [] { return TextOf("Amount", &MiddlePage()); };
    OpenWheels("Free");
    EXPECT_EQ(best(), "25.000");
    Get<UserModel>()->UpdateChip(1'000'000, {});    // a bonus whose chips come late
    EXPECT_EQ(best(), "100.000");

    client->Ads().script.lateShow = 12;
    Wait(0.5);
    Press("Middle", &MiddlePage());
    Wait(10);
    Get<UserModel>()->UpdateChip(10'000'000, {});
    EXPECT_EQ(best(), "100.000");
    WaitFor("PracticeAd");
    TakeErrors();    // of the late video
}

TEST_F(WheelTest, WithoutAPricedWheelTheButtonSaysSo) {
    struct Popup : IAutoDisplayable {
        int GetPriority() const override { return 0; }
    };
    StartWith("inapp", OnlySuperWheels());
    auto other = std::make_shared<Popup>();
    const auto turn = Get<IAutoDisplayViewService>()->RequestDisplay(other);
    Press("FortuneWheelButton/SafeArea/Super");
    Get<ProductsData>()->WheelProducts.clear();
    other = nullptr;
    Wait(2);
    EXPECT_FALSE(Find("FortuneWheel") || Find("BasicPopupView")) << "they went while the popup waited for its turn";
    Press("FortuneWheelButton/SafeArea/Super");
    EXPECT_EQ(TextOf("Message/Text"), Util::Localized("fortune_wheel_not_available"));
}

TEST_F(WheelTest, TheSuperWheelsButtonComesAndGoesWithTheirWindow) {
    engine::clock.SetZone("America/New_York");
    StartWith("gem", {.freeSpinsPerDay = 0, .opensAfter = 60, .staysOpen = 20});
    const auto hasButton = [] { return Find("FortuneWheelButton/SafeArea/Super") != nullptr; };
    EXPECT_FALSE(hasButton());
    World().ChangeBackend([](standin::BackendOptions& backend) { backend.wheels.prizeFactor = 2; });
    World().Backend().Fail("wheel/user", WebFault::Status(500, "").Times(1));
    World().Backend().Fail("wheel", WebFault::Status(500, "").Times(1));    // the new wheels
    WaitUntil(hasButton, 70);
    EXPECT_THAT(TakeErrors(), SizeIs(2));
    OpenWheels("Super");
    WaitUntil([&] { return !hasButton(); });
    WaitUntil([] { return !Find("FortuneWheel"); }, 3);
}

TEST_F(WheelTest, EachClientLooksAtTheNewDayInASecondOfItsOwn) {
    StartWith("gem", {.hasSuperWheels = false});
    std::vector<int> seconds;
    for (int day = 0; day < 8; ++day) {
        engine::clock.SetUtcNow(engine::clock.UtcNow().Date() +
                                engine::TimeSpan(engine::TimeSpan::FromDays(1).Ticks() - 1));
        Refresh();
        World().Backend().ForgetRequests();
        int& second = seconds.emplace_back();
        for (; second < 600 && World().Backend().Requests("wheel/user").empty(); second += 5) Step(5);
    }
    EXPECT_THAT(seconds, Each(Le(305)));
    EXPECT_GT(std::ranges::max(seconds) - std::ranges::min(seconds), 100);
}

// The last super wheel is over and no next one is announced, or the one that runs isn't for this player.
TEST_F(WheelTest, WithoutASuperWheelInSightTheBackendIsAskedEveryFourSeconds) {
    StartWith("gem", {.hasSuperWheels = false});
    for (const char* end : {"2020-01-02T12:00:00", "2030-01-02T12:00:00"}) {
        World().Backend().Fail("wheel/user",
                               WebFault::Body(engine::Format(R"({{"super_wheel_start_date":"2020-01-01T12:00:00",)"
                                                             R"("super_wheel_end_date":"{0}","active_segments":[]}})",
                                                             end)));
        Refresh();
        World().Backend().ForgetRequests();
        Wait(61);
        EXPECT_THAT(World().Backend().Requests("wheel/user"), SizeIs(15));
    }
}

TEST_F(WheelTest, AVideoThatFailsEndsInAMessage) {
    StartWith("gem", {.freeSpinsPerDay = 1});
    IgnoreErrors();
    OpenWheels("Free");
    client->Ads().script.failedDisplays = 1;
    PressTwice("Middle", &MiddlePage());
    EXPECT_TRUE(Get<ILoadingController>()->IsActive());
    Wait(7.5);
    EXPECT_EQ(TextOf("Message/Text"), Util::Localized("video_not_ready_message"));
    ExpectAllSettled();
}

TEST_F(WheelTest, TheServiceSharesARefreshLeavesOddSpinsOutAndForgetsWhoLeft) {
    StartWith("gem", OnlySuperWheels());
    const auto service = std::dynamic_pointer_cast<FortuneWheelService>(Get<IFortuneWheelService>());
    World().ChangeAccount(Guest, [](standin::Account& guest) {
        guest.spins = {{.id = 1, .slot = Wheel::SlotCount}, {.id = 2, .segment = 9}};
    });
    const auto refresh = service->GetFreshUserData();
    EXPECT_TRUE(service->GetFreshUserData() == refresh);
    WaitUntil([&] { return refresh.IsDone(); });
    EXPECT_THAT(service->GetClaimableWheels(), IsEmpty());
    EXPECT_EQ(service->GetRewardValue(), 0);
    EXPECT_THAT(service->GetAvailableWheels(), SizeIs(3));

    World().Backend().Fail("wheel/user", WebFault::Body("{}").Times(1));    // which tells of no change
    const auto poorRefresh = service->GetFreshUserData();
    WaitUntil([&] { return poorRefresh.IsDone(); });
    EXPECT_THAT(World().Backend().Requests("wheel"), SizeIs(1));

    engine::ReportIfFails(service->GetFreshUserData());
    service->Clear();
    Wait(1);
    EXPECT_FALSE(service->IsAnyWheelAvailable());
}

struct SpinPayment {
    const char* name;
    const char* priceType;
    const char* button;
    int charged;    // charges in the ledger for "wheel"
};

class PaidSpinTest : public WheelTest, public WithParamInterface<SpinPayment> {};

TEST_P(PaidSpinTest, ShowsByItselfOnceTheBackendIsBackAndIsPaidOnce) {
    const SpinPayment& payment = GetParam();
    StartWith(payment.priceType, {.freeSpinsPerDay = *payment.button == 'F' ? 2 : 0});
    IgnoreErrors();
    client->Ads().script.mode = standin::AdsScript::Mode::InstantReward;
    client->Store().Script(standin::GooglePlay::Outcome::Bought);
    OpenWheels(payment.button);
    World().Backend().Fail("wheel/user", WebFault::Status(503));
    if (*payment.button == 'S')
        World().Backend().Fail("wheel/user", WebFault::Slow(0).Times(1));    // before it is paid
    PressTwice("Middle", &MiddlePage());
    WaitUntil([] { return !Find("FortuneWheel"); });

    OpenWheels(payment.button);
    PressTwice("Middle", &MiddlePage());
    Wait(2);
    EXPECT_FALSE(Find("Sheet/Buy"));
    EXPECT_FALSE(Get<ILoadingController>()->IsActive());
    EXPECT_EQ(World().AccountOf(Guest).spinsBought, 1);

    World().Backend().Mend();
    Spin();
    Collect();
    EXPECT_EQ(World().AccountOf(Guest).spinsBought, 1);
    EXPECT_THAT(World().Ledger("wheel"), SizeIs(payment.charged + 1));
    ExpectAllSettled();
}

INSTANTIATE_TEST_SUITE_P(Wheel, PaidSpinTest,
                         Values(SpinPayment{"Diamonds", "gem", "Super", 1}, SpinPayment{"Money", "inapp", "Super", 0},
                                SpinPayment{"Video", "gem", "Free", 0}),
                         [](const auto& row) { return row.param.name; });

}    // namespace
}    // namespace tests
