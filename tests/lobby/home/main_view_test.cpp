#include "lobby/home/views/MainView.h"
#include "tests/lobby/home/home_fixture.h"

namespace tests {
namespace {

TEST_F(HomeTest, FitsTheScreensShape) {
    struct Case {
        int width, height;
        float bar, playNow, cards;
    };
    const Case cases[] = {{1280, 720, 0.15f, 1, 1},
                          {1280, 640, 0.1716667f, 0.9638889f, 0.9422222f},
                          {960, 720, 0.1066667f, 1, 0.8844444f}};
    StartAtHome();
    for (const Case& each : cases) {
        SCOPED_TRACE(each.width);
        Resize(each.width, each.height);
        Wait(1);
        EXPECT_NEAR(TheOnly("BottomBar", Home()).Get<engine::Rectangle>()->AnchorMax().y, each.bar, 1e-4);
        EXPECT_NEAR(TheOnly("PlayNow", Home()).LocalScale().x, each.playNow, 1e-4);
        EXPECT_NEAR(TheOnly("Cards", Home()).LocalScale().x, each.cards, 1e-4);
        EXPECT_NEAR(TheOnly("ClassicCard").Position().x, -TheOnly("TournamentCard").Position().x, 0.01);
        EXPECT_FALSE(Find("PromoCard"));
        const float height =
            TheOnly("ClassicCard").World().Point({0, 440}).y - TheOnly("ClassicCard").World().Point({}).y;
        EXPECT_GT(height / engine::camera.Visible().height, 0.48f);
    }
}

TEST_F(HomeTest, CountsAnOfferAndAVideoDown) {
    StartAtHome();
    auto& view = *TheOnly("MainView").Get<MainView>();
    view.SetCampaignRemainingTime(25 * 3600 + 61);
    EXPECT_EQ(TextOf("Campaign/Plate/Text"), "25:01:01");
    view.SetCampaignButtonActive(true);
    EXPECT_TRUE(Find("Campaign", Home()) && !Find("Campaign/Plate"));
    view.SetCampaignRemainingTime(0);
    EXPECT_FALSE(Find("Campaign", Home()));

    view.SetRewardedButtonState({.Remaining = 3});
    Wait(FrameTime);
    EXPECT_FALSE(Find("Video", Home())) << "it pays nothing";

    const auto grants = [&] { return World().Backend().Requests("admob_ads.php").size(); };
    const std::size_t before = grants();
    view.SetRewardedButtonState({.Remaining = 1, .Cooldown = 1, .Reward = 5});
    view.SetRewardedButtonState({.Remaining = 1, .Cooldown = 3, .Reward = 5});
    Wait(3.5);
    EXPECT_EQ(TextOf("Cooldown/Text"), "00:00");
    EXPECT_EQ(grants(), before);
    Wait(1);
    EXPECT_EQ(grants(), before + 1);
}

}    // namespace
}    // namespace tests
