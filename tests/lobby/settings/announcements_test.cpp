#include "lobby/models/Announcements.h"

#include "engine/ui/rectangle.h"
#include "lobby/announcements/WelcomeToNewVersionView.h"
#include "lobby/models/SettingsModel.h"
#include "table/model/ActiveGameModel.h"
#include "tests/lobby/settings/phone_fixture.h"

namespace tests {
namespace {

class AnnouncementsTest : public PhoneTest {
protected:
    void ComeHomeToGifts() {
        StartAtHome();    // past a newcomer's other popups
        World().ChangeBackend([](standin::BackendOptions& backend) {
            backend.announcesWelcome = backend.announcesRepublicDay = true;
            backend.giftLinks.at(standin::BackendOptions::WelcomeEvent).chips = 1'500'000;
        });
        ComeHome(LastGameStatus::None);
        WaitFor("WelcomeToNewVersionView");
    }
};

TEST_F(AnnouncementsTest, GiftsComeOneAfterTheOtherAndArePaidOnce) {
    ComeHomeToGifts();
    const std::int64_t before = Get<UserModel>()->Chips;
    EXPECT_EQ(TextOf("Gift/Words"), "1,50 M çip hediye!");
    EXPECT_FALSE(Find("RepublicDay"));
    World().Backend().ForgetRequests();
    PressTwice("Popup/Action");
    WaitFor("RepublicDay");
    EXPECT_EQ(World().Backend().Requests("gift/chip/collect").size(), 1u);
    EXPECT_EQ(TextOf("Action/Content/Label"), "29.000 çipi al");
    World().Backend().Fail("gift/chip/collect", standin::WebFault::Slow(4));    // its coins have flown by then
    PressKey(engine::Key::Escape);
    Wait(6);
    EXPECT_EQ(Get<UserModel>()->Chips - before, 1'529'000);
    EXPECT_THAT(Get<Announcements>()->AnnouncementList(), IsEmpty());
    OpenSettings();    // which fails if anything covers the home screen
}

TEST_F(AnnouncementsTest, AFailedOrInterruptedClaimLeavesNoOverlayAndTheGiftComesBack) {
    IgnoreErrors();
    ComeHomeToGifts();
    World().Backend().Fail("gift/chip/collect", standin::WebFault::Status(500).Times(1));
    PressKey(engine::Key::Escape);
    WaitFor("RepublicDay");
    EXPECT_FALSE(Get<Announcements>()->GetAnnouncement("WELCOME_TO_NEW_VERSION"));

    World().Backend().Fail("gift/chip/collect", standin::WebFault::Hanging());
    Press("Popup/Action");
    EXPECT_FALSE(IsAt(ContextType::Menu));
    Get<SettingsModel>()->SetLanguageCode("en");
    ComeHome(LastGameStatus::None);
    WaitFor("WelcomeToNewVersionView");
    EXPECT_EQ(TextOf("Message/Description"), "Welcome to the new version! These chips are on us.");
}

TEST_F(AnnouncementsTest, TheWelcomeShowsItsWholeMessageAndStaysOnTheLowestScreen) {
    ComeHomeToGifts();
    const auto& words = *TheOnly("Message/Description").Get<engine::Text>();
    const engine::Rect window = engine::Rectangle::Of(*words.GetNode().Parent()).WorldArea();
    for (const auto& letter : words.Letters())
        EXPECT_GE(words.GetNode().World().Point(letter.corners[0]).y, window.y) << "its hook is cut off";

    Resize(2400, 1080);
    std::string message;
    for (int i = 0; i < 200; ++i) message += "yenilik ";
    Node& view = TheOnly("WelcomeToNewVersionView");
    view.Get<WelcomeToNewVersionView>()->Fill(message, 1);
    Wait(0.1);
    const float height = TheOnly("Popup", &view).Get<engine::Rectangle>()->Height();
    EXPECT_THAT(height, testing::AllOf(testing::Gt(600), testing::Lt(640)));
}

TEST_F(AnnouncementsTest, TheFullPotShowsOnceForEachConfigurationAndLeadsToATable) {
    StartAtHome();
    Server().SetFullPot(3600);
    WaitFor("FullPotPopup");
    Wait(0.5);
    Press("FullPotPopup/Popup/Close");
    ComeHome(LastGameStatus::None);
    EXPECT_FALSE(Find("FullPotPopup"));

    Server().SetFullPot(60);
    WaitFor("FullPotPopup");
    Wait(61);
    EXPECT_FALSE(Find("FullPotPopup")) << "it would lead to an ordinary table";

    Server().SetFullPot(3600);
    WaitFor("FullPotPopup");
    Press("Popup/Action");
    EXPECT_TRUE(Find("FullPotPopup")) << "it came under the finger";
    Press("Popup/Action");
    WaitUntilAt(ContextType::Game);
}

TEST_F(AnnouncementsTest, TheLevelUpShowsTheNewestLevelAndOnePressEndsIt) {
    StartAtHome();
    PlayNow();
    const int level = World().AccountOf(Guest).level;
    for (const int raised : {level + 1, level + 2}) {
        Server().RaiseLevel(Guest);
        WaitUntil([&] { return TextOf("LevelUp/Medal/Level") == std::to_string(raised); });
        Press("LevelUp/Claim");    // which was meant for a tile
        EXPECT_EQ(TextOf("LevelUp/Medal/Level"), std::to_string(raised));
    }
    WaitUntil([this] { return Get<ActiveGameModel>()->GameState() == ActiveGameModel::State::Playing; });
    Press("LevelUp/Claim");
    EXPECT_FALSE(Find("LevelUp"));
}

}    // namespace
}    // namespace tests
