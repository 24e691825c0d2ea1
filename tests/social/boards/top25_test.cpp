#include <gmock/gmock.h>

#include "tests/support/client/whole_client_fixture.h"

namespace {

using standin::WebFault;

struct Top25Test : tests::WholeClientTest {
    std::size_t Requests() const { return World().Backend().Requests("top25Chips.php").size(); }
};

TEST_F(Top25Test, KeepsAListForTwentySecondsAndSaysWhenThereIsNone) {
    StartAtHome();
    Press("ClassicCard/Join");
    WaitFor("LobbyView");
    Wait(2);
    Press("LobbyView/SafeArea/BottomBar/LeftButtons/Leaderboard");
    const Node& panel = WaitFor("Leaderboard/SafeArea/Panel");
    EXPECT_EQ(TextOf("Row/Rank", &panel), "1.");
    Press("Tabs/Daily");
    Press("Tabs/Richest");
    EXPECT_EQ(Requests(), 2u);

    Wait(20);
    World().Backend().Fail("top25Chips.php", WebFault::Status(500));
    Press("Tabs/Daily");
    EXPECT_TRUE(Find("Empty", &panel) && !Find("Loading", &panel));
    Press("BasicPopupView/Popup/Buttons/Right");
    EXPECT_THAT(TakeErrors(), testing::Not(testing::IsEmpty()));

    World().Backend().Mend();
    Press("Tabs/Richest");
    Press("Row", &panel);
    WaitFor("ProfileView");
    EXPECT_FALSE(Find("Loading", &panel));
    PressKey(engine::Key::Escape);
    PressKey(engine::Key::Escape);
    EXPECT_TRUE(Find("LobbyView") && !Find("Leaderboard/SafeArea/Panel"));
}

}    // namespace
