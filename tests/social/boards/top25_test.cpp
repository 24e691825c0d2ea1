#include <gmock/gmock.h>

#include "engine/input/input.h"
#include "engine/render/camera.h"
#include "tests/support/client/whole_client_fixture.h"

namespace {

using standin::WebFault;

struct Top25Test : tests::WholeClientTest {
    const Node& OpenInLobby() {
        StartAtHome();
        Press("ClassicCard/Join");
        WaitFor("LobbyView");
        Wait(2);
        Press("Leaderboard", Find("LobbyView"));
        return WaitFor("Leaderboard/SafeArea/Panel");
    }

    std::size_t Requests() const { return World().Backend().Requests("top25Chips.php").size(); }

    static const Node& FirstRow(const Node& panel) {
        const Node* first = nullptr;
        panel.Visit([&](const Node& node) {
            if (node.Name() != "Row" || !node.IsActiveInScene()) return;
            if (!first || node.Position().y > first->Position().y) first = &node;
        });
        if (!first) throw std::runtime_error("the board has no rows");
        return *first;
    }
};

TEST_F(Top25Test, KeepsAListForTwentySecondsAndSaysWhenThereIsNone) {
    const Node& panel = OpenInLobby();
    Wait(1);
    EXPECT_EQ(TextOf("Rank", &FirstRow(panel)), "1.");
    const engine::Vec2 top = engine::camera.ToScreen(FirstRow(panel).Position().XY());
    engine::input.Drag(top - engine::Vec2{0, 250}, top);
    Wait(0.4);
    Press("Tabs/Daily");
    EXPECT_EQ(TextOf("Rank", &FirstRow(panel)), "1.") << "it glides on as the one before did";
    Press("Tabs/Richest");
    EXPECT_EQ(Requests(), 2u);

    Wait(20);
    World().Backend().Fail("top25Chips.php", WebFault::Status(500));
    Press("Tabs/Daily");
    EXPECT_TRUE(Find("Empty", &panel) && !Find("Loading", &panel));
    Answer("generic_error");
    EXPECT_THAT(TakeErrors(), testing::Not(testing::IsEmpty()));

    // A player whom the game server doesn't know: it keeps silent.
    World().Backend().Fail("top25Chips.php", WebFault::Body(R"([{"userName":"Ada","userId":7001,"rank":1}])"));
    Press("Tabs/Richest");
    Wait(1);
    engine::input.Click(FirstRow(panel));
    Wait(0.1);
    EXPECT_TRUE(Find("Loading", &panel));
    WaitFor("BasicPopupView");
    EXPECT_FALSE(Find("Loading", &panel) || Find("ProfileView"));
    Answer("generic_error");

    World().Backend().Mend();
    Wait(20);
    Press("Tabs/Daily");
    Press("Tabs/Richest");
    Wait(1);
    engine::input.Click(FirstRow(panel));
    WaitFor("ProfileView");
    EXPECT_FALSE(Find("Loading", &panel));
    PressKey(engine::Key::Escape);
    PressKey(engine::Key::Escape);
    EXPECT_TRUE(Find("LobbyView") && !Find("Leaderboard/SafeArea/Panel"));
}

TEST_F(Top25Test, FollowsThePlayerIntoAnotherRoom) {
    const Node& panel = OpenInLobby();
    World().Backend().Fail("top25Chips.php", WebFault::Slow(3));
    Press("Tabs/Daily");
    const auto room = [this] { return World().Backend().Requests("top25Chips.php").back().Value("room"); };
    const std::string lastRoom = room();

    engine::input.Press({1050, 565});    // beside the panel
    for (const float x : {980.f, 880.f, 714.f, 710.f}) engine::input.MoveTo({x, 565}), Wait(0.02);
    engine::input.Release();
    Wait(5);
    EXPECT_NE(room(), lastRoom);
    EXPECT_TRUE(Find("Row", &panel) && !Find("Loading", &panel));
}

}    // namespace
