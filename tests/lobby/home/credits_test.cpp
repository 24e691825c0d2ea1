/*
 * Plays the whole client against a simulated backend and checks how chips from videos, bonuses and
 * server messages reach the account and the top bar. A video goes from the press on its button
 * through the claim at admob_ads.php to an entry in the backend's ledger, then to the flying coins
 * and a cooldown before the next one. The parameterized part disturbs that path in many ways and
 * holds each of them to the same end: one credit, matching balances and a button that works again.
 * Times are in seconds of the simulated client, and the limits of the waits are chosen against the
 * cooldowns.
 */
#include "ads/game/IRewardedAdService.h"
#include "engine/ui/canvas.h"
#include "engine/ui/text.h"
#include "lobby/hud/IChipAnimationCauser.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/events/KnownState.h"
#include "store/models/DailyBonusData.h"
#include "store/models/PostPurchaseData.h"
#include "store/models/StoreData.h"
#include "tests/lobby/home/home_fixture.h"

namespace tests {
namespace {

using standin::WebFault;
using testing::ElementsAre;

TEST_F(HomeTest, AVideoPaysOnceAndTheNextOneWaits) {
    standin::WorldOptions world = standin::WorldOptions::Calm();
    // Two videos are the least that show both outcomes: after the first the button waits, after
    // the second it gives way to the invitation.
    world.backend.videos = {.perDay = 2, .prize = 2500, .cooldown = 8};
    StartAtHome(world);
    client->Ads().script.mode = standin::AdsScript::Mode::InstantReward;
    // This is a function because the layer is read twice: the chips are raised to the top while
    // the coins arrive and must be back in their usual layer afterwards.
    const auto chipsLayer = [] { return TheOnly("Chips", Hud()).Get<engine::Canvas>()->GetOrder().layer; };
    EXPECT_EQ(TextOf("Video/Plate/Text"), "+2.500");
    EXPECT_FALSE(Find("Invite", Home()));
    EXPECT_FALSE(Find("Cooldown"));

    Press("Video", Home());
    WaitFor("CoinPurchase");
    EXPECT_EQ(chipsLayer(), engine::Layer::TopUI);
    WaitFor("Cooldown");
    // The cooldown is 8 seconds, so the minutes are 00 and the seconds begin with 0.
    EXPECT_THAT(TextOf("Cooldown/Text"), testing::StartsWith("00:0"));
    Click("MainView/SafeArea/Video");    // too early
    WaitUntil([&] { return !Find("Cooldown"); }, 15, " for the next video");
    // 100,000 at the start and one prize of 2,500: the click during the cooldown paid nothing.
    EXPECT_EQ(World().AccountOf(Guest).chips, 102'500);
    EXPECT_EQ(TextOf("Chips/Amount", Hud()), "102.500");
    EXPECT_EQ(chipsLayer(), engine::Layer::UI);
    // One see, one click and one start for the whole visit, so the early click isn't counted
    // either.
    EXPECT_THAT(TakeCounts("ad_placement_performance"),
                ElementsAre("rewarded/lobby//see", "rewarded/lobby//click", "rewarded/lobby//ad_start"));

    Press("Video", Home());    // the last one of the day
    WaitUntil([&] { return !Find("Video", Home()) && Find("Invite", Home()); }, 15, " for the invitation in its place");
}

TEST_F(HomeTest, TheWaitForTheNextVideoGoesOnWhateverElseHappens) {
    standin::WorldOptions world = standin::WorldOptions::Calm();
    world.backend.videos.cooldown = 20;
    StartAtHome(world);
    IgnoreErrors();
    client->Ads().script.mode = standin::AdsScript::Mode::InstantReward;
    Press("Video", Home());
    WaitFor("Cooldown");
    Wait(10);
    // After 10 of the 20 seconds news of a loaded video arrives, which must not end or restart the
    // countdown.
    Get<IRewardedAdService>()->OnVideoStatusChanged.Raise(RewardedVideoPlace::Any, RewardedVideoResult::Loaded);
    World().Backend().Fail("admob_ads.php", WebFault::Status(503).Times(2));
    // About 10 seconds are left, and the limit of 18 leaves some 8 more for getting past the two
    // failing answers.
    WaitUntil([] { return !Find("Cooldown"); }, 18, " for the next video");
    EXPECT_TRUE(Find("Video", Home()));
}

TEST_F(HomeTest, ABackendWithoutANextVideoIsAskedAgainOnTheNextVisit) {
    standin::WorldOptions world = standin::WorldOptions::Calm();
    world.backend.videos.cooldown = 8;
    StartAtHome(world);
    IgnoreErrors();
    client->Ads().script.mode = standin::AdsScript::Mode::InstantReward;
    Press("Video", Home());
    WaitFor("Cooldown");
    // Without Times the fault stays for all further requests, so the null answer comes however
    // often the client asks.
    World().Backend().Fail("admob_ads.php", WebFault::Body("null"));
    const auto requests = [this] { return World().Backend().Requests("admob_ads.php").size(); };
    const std::size_t before = requests();
    Wait(120);
    // Two minutes are far longer than the cooldown of 8 seconds: the client asks once when it ends
    // and then doesn't keep asking. Only entering the menu again brings the second request.
    EXPECT_EQ(requests() - before, 1u);
    Get<ITransitionManager>()->Switch(ContextInitializerType::Menu);
    Wait(10);
    EXPECT_EQ(requests() - before, 2u);
}

TEST_F(HomeTest, SaysWhenAVideoIsRefused) {
    StartAtHome();
    IgnoreErrors();
    client->Ads().script.mode = standin::AdsScript::Mode::InstantReward;
    World().Backend().Fail("admob_ads.php", WebFault::Status(400).Times(1));
    Press("Video", Home());
    EXPECT_EQ(TextOf(Message), Localized("generic_error"));
    Press(Right);
    WaitUntil([] { return Find("Video", Home()); }, 30, " for the next video");
    // The allowance drops to none while the button is still on the screen, so the client learns of
    // it only from the refusal, and then has to swap the button for the invitation.
    World().ChangeBackend([](standin::BackendOptions& backend) { backend.videos.perDay = 0; });
    Press("Video", Home());
    EXPECT_EQ(TextOf(Message), Localized("generic_error"));
    Press(Right);
    EXPECT_TRUE(Find("Invite", Home()));
    EXPECT_FALSE(Find("Video", Home()));
}

// What befalls a video, from the press on its button until all is well again.
struct VideoMishap {
    const char* name;
    // The elaborated "class VideoMishaps" also declares the class, which is defined further down,
    // because it in turn needs this struct as its parameter.
    std::function<void(class VideoMishaps&)> befall;
};

// GoogleTest finds this function by its argument and prints the name instead of the bytes of the
// struct.
void PrintTo(const VideoMishap& mishap, std::ostream* out) { *out << mishap.name; }

// Runs one mishap per test and offers the steps they are built from. The mishaps are lambdas
// outside the class, so what they use of the protected members of HomeTest has to be made public
// here.
class VideoMishaps : public HomeTest, public testing::WithParamInterface<VideoMishap> {
public:
    using HomeTest::GoHome, HomeTest::Home;

    standin::AdsScript& AdsScript() const { return client->Ads().script; }
    void Watch() { Press("Video", Home()); }
    void WatchWhileTheBackendIsDown() {
        // The fault covers every address and has no limit, so it lasts until Mend() is called;
        // each mishap that uses this method has to do that itself, or the credit can't come.
        World().Backend().Fail("*", WebFault::Status(503));
        Watch();
        Wait(5);
    }
    void LeaveTable() {
        Press("MenuButton");
        Press("Menu/Leave");
        Press("Buttons/Right");
        WaitUntilAt(ContextType::Menu);
        // Popups that open on arrival would lie over the lobby and get in the way of the next
        // press.
        ClosePopups();
    }
    void SignInWithFacebook() {
        WaitFor("Ways/Facebook");
        Press("Ways/Facebook");
        WaitUntilAt(ContextType::Menu);
        ClosePopups();
    }
    // The ledger is asked for videos without naming an account, so a credit that went to the wrong
    // player is counted too.
    std::size_t Credits() const { return World().Ledger("video").size(); }
};

const VideoMishap videoMishaps[] = {
    {"AnswerLost",
     [](VideoMishaps& test) {
         test.World().Backend().Fail("admob_ads.php", WebFault::LostAnswer().Times(1));
         test.Watch();
     }},
    {"AnswerNull",
     [](VideoMishaps& test) {
         test.World().Backend().Fail("admob_ads.php", WebFault::Body("null").Times(1));
         test.Watch();
     }},
    {"BackendDownForAMinute",
     [](VideoMishaps& test) {
         test.WatchWhileTheBackendIsDown();
         test.Wait(60);
         test.World().Backend().Mend();
     }},
    {"DisplayedLate",
     [](VideoMishaps& test) {
         // The video appears 20 seconds late. The lobby is uncovered before that, and no credit
         // may exist until the video has really been shown.
         test.AdsScript().lateShow = 20;
         test.Watch();
         test.WaitUntilAt(ContextType::Menu);    // uncovered
         EXPECT_EQ(test.Credits(), 0u);
     }},
    {"LeftBeforeItIsDisplayed",
     [](VideoMishaps& test) {
         test.AdsScript().lateShow = 20;
         test.Watch();
         test.WaitUntilAt(ContextType::Menu);
         test.PlayNow();
         // The wait reaches past the moment at which the late video would have appeared.
         test.Wait(20);
         EXPECT_EQ(test.Credits(), 0u) << "it would have covered the table";
         test.LeaveTable();
         // The first video never pays, so a second one has to bring the single credit that the
         // test waits for.
         test.Watch();
     }},
    {"PaidAtATable",
     [](VideoMishaps& test) {
         test.WatchWhileTheBackendIsDown();
         test.PlayNow();
         test.World().Backend().Mend();
         // The credit has to arrive before the table is left, so the claim can't depend on a
         // return to the lobby.
         test.WaitUntil([&] { return test.Credits() == 1; }, 30, " for the credit at the table");
         test.LeaveTable();
     }},
    {"SignedOutMeanwhile",
     [](VideoMishaps& test) {
         test.WatchWhileTheBackendIsDown();
         // Signing out interrupts a claim that the backend hasn't accepted yet; once the same
         // guest is back, it must still be paid.
         test.SignOut();
         test.World().Backend().Mend();
         test.GoHome();
     }},
    {"SigningInAgainFailsAtFirst",
     [](VideoMishaps& test) {
         test.SignOut();
         test.SignInWithFacebook();
         // The video is watched by the Facebook player, so the claim has to outlast a visit as a
         // guest and three failed logins before its owner is back.
         test.WatchWhileTheBackendIsDown();
         test.SignOut();
         test.World().Backend().Mend();
         test.GoHome();    // as a guest
         test.SignOut();
         test.World().Backend().Fail("mobile_login.php", WebFault::Hanging().Times(3));
         for (int tries = 0; tries < 3; ++tries) {    // longer than the longest pause between two claims
             test.WaitFor("Ways/Facebook");
             test.Press("Ways/Facebook");
             // A hanging login gives no answer, so the popup comes only after the client gives up,
             // hence the longer limit. It must be closed before the next try.
             test.WaitFor("BasicPopupView", 15);
             test.Press("BasicPopupView/Popup/Buttons/Right");
         }
         test.SignInWithFacebook();
     }},
    {"SomebodyElseSignsInMeanwhile",
     [](VideoMishaps& test) {
         test.WatchWhileTheBackendIsDown();
         test.SignOut();
         test.World().Backend().Mend();
         test.SignInWithFacebook();
         // After the longest pause between two attempts a claim would have been sent if it were
         // tied to the device and not to the player. It waits for the guest.
         test.Wait(KnownState::LongestPause);
         EXPECT_EQ(test.Credits(), 0u);
         test.SignOut();
         test.GoHome();
     }},
    {"SomebodyElseSignsInAfterTheAnswer",
     [](VideoMishaps& test) {
         const auto setVideos = [&](int perDay) {
             test.World().ChangeBackend(
                 [=](standin::BackendOptions& backend) { backend.videos = {.perDay = perDay, .cooldown = 0}; });
         };
         setVideos(5);
         // The answer takes 5 seconds, so it is still on its way when the player signs out, and
         // the wait of 6 lets it arrive while nobody is signed in.
         test.World().Backend().Fail("admob_ads.php", WebFault::Slow(5).Times(1));
         test.Watch();
         test.SignOut();
         test.Wait(6);
         // With no videos allowed for the next player, a button on his screen could only stem from
         // the answer meant for the guest. The allowance is restored before the guest returns, as
         // the test ends by looking for his button.
         setVideos(0);
         test.SignInWithFacebook();
         EXPECT_FALSE(SceneTest::Find("Video", test.Home())) << "it is the last player's";
         test.SignOut();
         setVideos(5);
         test.GoHome();
     }},
};

TEST_P(VideoMishaps, LeaveOneCreditAndAButtonThatLeadsOn) {
    standin::WorldOptions world = standin::WorldOptions::Calm();
    world.backend.videos.cooldown = 8;
    StartAtHome(world);
    IgnoreErrors();
    AdsScript().mode = standin::AdsScript::Mode::InstantReward;
    GetParam().befall(*this);
    WaitUntil([this] { return Credits() == 1; }, 40, " for the credit");
    Wait(5);    // the coins fly
    WaitUntil([] { return Find("Video", Home()) && !Find("Cooldown"); }, 40, " for the next video");
    // Looking again after the pause catches a second payment, which the wait for exactly one
    // credit would have missed had it come a little later.
    EXPECT_EQ(Credits(), 1u);
    EXPECT_FALSE(Find(Message));
    // The account is taken from the signed-in user and not from Guest, since some mishaps end with
    // the Facebook player. Server, model and top bar must then agree.
    const std::int64_t chips = World().AccountOf(std::stoll(Get<UserModel>()->UserId)).chips;
    EXPECT_EQ(Get<UserModel>()->Chips, chips);
    EXPECT_EQ(TextOf("Chips/Amount", Hud()), Util::NumberToString(chips));
    // No purchase may be left pending, or later gains would still be treated as part of it.
    EXPECT_EQ(Get<PostPurchaseData>()->PurchaseType(), PostPurchaseData::PurchaseCurrency::None);

    Watch();
    // A visible button isn't proof enough; watching once more shows that the whole path works
    // again.
    WaitUntil([this] { return Credits() == 2; }, 30, " for the next video's credit");
}

// The name of each mishap becomes the last part of its test's name, so names must be unique and
// made of letters and digits.
INSTANTIATE_TEST_SUITE_P(Home, VideoMishaps, testing::ValuesIn(videoMishaps),
                         [](const auto& info) { return info.param.name; });

TEST_F(HomeTest, SaysWhenNoVideoIsReady) {
    StartAtHome();
    client->Ads().script.failedLoads = 1000;
    // The video that was already loaded is dropped, and the failing loads keep a new one from
    // taking its place.
    client->Ads().ExpireAds();
    Press("Video", Home());
    EXPECT_EQ(TextOf(Message), Localized("video_not_ready_message"));
    EXPECT_EQ(World().AccountOf(Guest).chips, 100'000);
}

TEST_F(HomeTest, TheTopBarShowsAGainWhenItArrives) {
    StartAtHome();
    const auto user = Get<UserModel>();
    Node& screen = Load(R"(<node name="Club"><Rectangle fill="Both"/>
                               <node name="First"><Rectangle position="-200 0"/><Text text="+1"/></node>
                               <node name="Second"><Rectangle position="200 -50"/><Text text="+500"/></node>
                           </node>)",
                        &TheOnly("MainScene/Middle"));
    Node &first = *screen.Find("First"), &second = *screen.Find("Second");
    Wait(FrameTime);
    // This is where the text has to be again after its flight. It is read after a frame has passed
    // and before the animation is scheduled.
    const engine::Vec3 place = second.Position();
    Get<IChipAnimationCauser>()->ScheduleChipGainAnimation(first.Get<engine::Text>());
    Get<IChipAnimationCauser>()->ScheduleChipGainAnimation(second.Get<engine::Text>());
    user->UpdateChip(500, EventType::AchievementReward);
    Wait(1.2);
    // Two texts were scheduled before the gain, and the later one flies: after 1.2 seconds it is
    // at the amount, while the first is still in its screen.
    EXPECT_EQ(first.Parent(), &screen);
    EXPECT_LT(Length((second.Position() - TheOnly("Chips/Amount", Hud()).Position()).XY()), 0.01f);
    // The model already has the 500, but the top bar holds the old amount until the text has
    // arrived.
    EXPECT_EQ(TextOf("Chips/Amount", Hud()), "100.000");
    Wait(0.5);
    EXPECT_EQ(TextOf("Chips/Amount", Hud()), "100.500");
    EXPECT_EQ(second.Parent(), &screen);
    EXPECT_LT(Length((second.Position() - place).XY()), 0.01f);
    EXPECT_EQ(second.Get<engine::Text>()->Alpha(), 1);

    user->UpdateChip(2000, EventType::DailyBonus);
    EXPECT_EQ(TextOf("Chips/Amount", Hud()), "100.500") << "the daily bonus comes with its coins";
    const auto bonus = Get<DailyBonusData>();
    // The pending credit has to be set before OnClaimed is raised, because the handlers of that
    // event start the coins.
    bonus->Credit = Get<PostPurchaseData>()->Await(PostPurchaseData::PurchaseCurrency::Chip);    // by the claim
    bonus->OnClaimed.Raise(2000);
    EXPECT_EQ(TextOf("Chips/Amount", Hud()), "102.500");
    EXPECT_EQ(TextOf("CoinPurchase/Amount", Hud()), "+2.000");
}

TEST_F(HomeTest, TheTopBarFollowsTheServer) {
    StartAtHome();
    Server().Send(engine::Format(
        R"({{"command":1996,"error_code":0,"currentDiamondAmount":120,"userId":{0},"eventType":1}})", Guest));
    Wait(0.5);
    EXPECT_EQ(TextOf("Diamonds/Amount", Hud()), "120");

    World().ChangeAccount(Guest, [](standin::Account& guest) { guest.level = 9; });
    // The change is made on the server alone, so the client can learn the new level only from this
    // push.
    Server().PushBalance(Guest);
    Wait(0.5);
    EXPECT_THAT(TextOf("Profile/Level", Hud()), testing::EndsWith(" 9"));
}

TEST_F(HomeTest, TheTopBarLeadsToTheStoresSections) {
    // Chips/More and Store open the same section, so only the source tells them apart.
    const std::tuple<const char*, const char*, EStoreSection> cases[] = {
        {"Diamonds/More", "diamond_button", EStoreSection::Diamonds},
        {"Chips/More", "chip_button", EStoreSection::Chips},
        {"Store", "shop", EStoreSection::Chips},
    };
    StartAtHome();
    for (const auto& [button, source, section] : cases) {
        Click(std::string("HudView/SafeArea/") + button);
        EXPECT_EQ(Get<StoreData>()->Source, source);
        EXPECT_EQ(Get<StoreData>()->StoreSection(), section) << button;
        // An open store would cover the top bar and take the next click.
        ClosePopups();
    }
}

}    // namespace
}    // namespace tests
