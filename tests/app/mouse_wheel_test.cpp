#include "engine/ui/list_view.h"
#include "shell/ui/RadialScrollView.h"
#include "tests/support/client/whole_client_fixture.h"

namespace tests {
namespace {

class MouseWheel : public WholeClientTest {
protected:
    // Turns the wheel towards the player, over the middle of the node. Returns how many pages or rows it moved by.
    int Turn(std::string_view path) {
        const Node& node = TheOnly(path);
        const auto shown = [&] {
            const auto* list = node.Get<engine::ListView>();
            return list ? list->MiddleItem() : node.Get<Tessaro::RadialScrollView>()->TargetIndex();
        };
        const int before = shown();
        engine::input.MoveTo(path);
        engine::input.TurnWheel({0, -1});
        Wait(1);
        return shown() - before;
    }
};

TEST_F(MouseWheel, GoesOnByOneOnEveryScreen) {
    auto world = standin::WorldOptions::Calm();
    world.experimentsFile = standin::WorldOptions().experimentsFile;    // which turn on the fortune wheels
    StartAtHome(world);
    const struct {
        const char* button;
        const char* pages;
    } cases[]{
        {"FortuneWheelButton/SafeArea/Free", "Stage/Wheels"},
        {"HudView/SafeArea/Store", "PagesArea/Pages"},
        {"LeftButtons/Leaderboard", "Chips/Area/List"},
        {"ClassicCard/Join", "SafeArea/Tables"},
        {"ClassicCard/Join", "SafeArea/Rooms"},
    };
    for (const auto& one : cases) {
        Press(one.button);
        Wait(2);
        EXPECT_EQ(Turn(one.pages), 1) << one.pages;
        PressKey(engine::Key::Escape);
        Wait(2);
    }
    Press("ClassicCard/Join");
    Wait(2);
    Press("LobbyView/SafeArea/BottomBar/RightButtons/Settings");
    EXPECT_EQ(Turn("SafeArea/Tables"), 0) << "the settings lie over them";
}

}    // namespace
}    // namespace tests
