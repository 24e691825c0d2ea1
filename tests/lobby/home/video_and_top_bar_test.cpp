#include "ads/game/IRewardedAdService.h"
#include "engine/ui/canvas.h"
#include "engine/ui/text.h"
#include "lobby/hud/IChipAnimationCauser.h"
#include "shell/contexts/ITransitionManager.h"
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
    world.backend.videos = {.perDay = 2, .prize = 2500, .cooldown = 8};
    StartAtHome(world);
    client->Ads().script.mode = standin::AdsScript::Mode::InstantReward;
    const auto chipsLayer = [] { return TheOnly("Chips", Hud()).Get<engine::Canvas>()->GetOrder().layer; };
    EXPECT_EQ(TextOf("Video/Plate/Text"), "+2.500");
    EXPECT_FALSE(Find("Invite", Home()));
    EXPECT_FALSE(Find("Cooldown"));

    Press("Video", Home());
    WaitFor("CoinPurchase");
    EXPECT_EQ(chipsLayer(), engine::Layer::TopUI);
    WaitFor("Cooldown");
    EXPECT_THAT(TextOf("Cooldown/Text"), testing::StartsWith("00:0"));
    Click("MainView/SafeArea/Video");    // too early
    WaitUntil([&] { return !Find("Cooldown"); }, 15, " for the next video");
    EXPECT_EQ(World().AccountOf(Guest).chips, 102'500);
    EXPECT_EQ(TextOf("Chips/Amount", Hud()), "102.500");
    EXPECT_EQ(chipsLayer(), engine::Layer::UI);
    EXPECT_THAT(Counted("ad_placement_performance"), ElementsAre("ad_placement_performance/rewarded/lobby//see",
                                                                 "ad_placement_performance/rewarded/lobby//click",
                                                                 "ad_placement_performance/rewarded/lobby//ad_start"));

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
    Get<IRewardedAdService>()->OnVideoStatusChanged.Raise(RewardedVideoPlace::Any, RewardedVideoResult::Loaded);
    World().Backend().Fail("admob_ads.php", WebFault::Status(503).Times(2));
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
    World().Backend().Fail("admob_ads.php", WebFault::Body("null"));
    const auto requests = [this] { return World().Backend().Requests("admob_ads.php").size(); };
    const std::size_t before = requests();
    Wait(120);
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
    Answer("generic_error");
    WaitUntil([] { return Find("Video", Home()); }, 30, " for the next video");
    World().ChangeBackend([](standin::BackendOptions& backend) { backend.videos.perDay = 0; });
    Press("Video", Home());
    Answer("generic_error");
    EXPECT_TRUE(Find("Invite", Home()));
    EXPECT_FALSE(Find("Video", Home()));
}

TEST_F(HomeTest, SaysWhenNoVideoIsReady) {
    StartAtHome();
    client->Ads().script.failedLoads = 1000;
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
    const engine::Vec3 place = second.Position();
    Get<IChipAnimationCauser>()->ScheduleChipGainAnimation(first.Get<engine::Text>());
    Get<IChipAnimationCauser>()->ScheduleChipGainAnimation(second.Get<engine::Text>());
    user->UpdateChip(500, EventType::AchievementReward);
    Wait(1.2);
    EXPECT_EQ(first.Parent(), &screen);
    EXPECT_LT(Length((second.Position() - TheOnly("Chips/Amount", Hud()).Position()).XY()), 0.01f);
    EXPECT_EQ(TextOf("Chips/Amount", Hud()), "100.000");
    Wait(0.5);
    EXPECT_EQ(TextOf("Chips/Amount", Hud()), "100.500");
    EXPECT_EQ(second.Parent(), &screen);
    EXPECT_LT(Length((second.Position() - place).XY()), 0.01f);
    EXPECT_EQ(second.Get<engine::Text>()->Alpha(), 1);

    user->UpdateChip(2000, EventType::DailyBonus);
    EXPECT_EQ(TextOf("Chips/Amount", Hud()), "100.500") << "the daily bonus comes with its coins";
    const auto bonus = Get<DailyBonusData>();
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
    Server().PushBalance(Guest);
    Wait(0.5);
    EXPECT_THAT(TextOf("Profile/Level", Hud()), testing::EndsWith(" 9"));
}

TEST_F(HomeTest, TheTopBarLeadsToTheStoresSections) {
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
        ClosePopups();
    }
}

}    // namespace
}    // namespace tests
