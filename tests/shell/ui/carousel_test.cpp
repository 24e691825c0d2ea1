#include "engine/device/screen.h"
#include "shell/ui/RadialScrollView.h"
#include "tests/shell/ui/shell_ui_fixture.h"

namespace Tessaro {
namespace {

using engine::input, engine::Node, engine::StepFrame, engine::Vec2;

class Carousel : public tests::ShellUiTest {
protected:
    ~Carousel() override { engine::screen = {}; }

    void Make(Vec2 screen = {1920, 1080}, const std::string& fitter = "") {
        engine::screen.width = static_cast<int>(screen.x);
        engine::screen.height = static_cast<int>(screen.y);
        engine::camera.FitScreen(screen);
        Node& node = OpenText(
            R"(<node name="Rooms"><Rectangle fill="Both"/><Image/><RadialScrollView views="A, B, C"/>)" + fitter + R"(
            <node name="A"><ScrollableView/></node><node name="B"><ScrollableView/></node><node name="C"><ScrollableView/></node></node>)");
        rooms = node.Get<RadialScrollView>();
        _onChanged = rooms->onIndexChanged.Add([this](int index) { told.push_back("at " + std::to_string(index)); });
        _onEnd = rooms->onScrollEnd.Add([this](int index) { told.push_back("rests at " + std::to_string(index)); });
        StepFrame(0);
    }
    ScrollableView& Item(const char* name) const { return *rooms->GetNode().Child(name)->Get<ScrollableView>(); }
    std::string Front() const { return rooms->GetNode().Children().back()->Name(); }
    std::vector<std::string> Told() {
        for (int i = 0; i < 60; ++i) StepFrame(1. / 30);
        return std::exchange(told, {});
    }

    RadialScrollView* rooms = nullptr;
    std::vector<std::string> told;

private:
    engine::Subscription _onChanged, _onEnd;
};

using Lines = std::vector<std::string>;

TEST_F(Carousel, ItemsStandOnACircleSeenEdgeOn) {
    Make();
    EXPECT_EQ(Front(), "B");
    EXPECT_NEAR(Item("B").Position().x, 0, 0.01);
    EXPECT_NEAR(Item("B").Scale().x, 1, 0.001);
    EXPECT_NEAR(Item("C").Position().x, 173.2, 0.1);
    EXPECT_NEAR(Item("A").Position().x, -173.2, 0.1);
    EXPECT_NEAR(Item("A").Scale().y, 0.625, 0.001);
}

TEST_F(Carousel, FollowsTheFingerAndComesToRestNotMoreThanAStepOn) {
    Make();
    input.Press(Vec2(400, 500));
    input.MoveTo(Vec2(440, 500));          // the drag begins
    input.MoveTo(Vec2(440 + 768, 500));    // the whole screen turns it by five radians
    StepFrame(0.1);
    EXPECT_NEAR(Item("B").Position().x, 200 * std::sin(2), 0.1);
    EXPECT_EQ(std::exchange(told, {}), Lines{"at 0"});
    input.Release();    // fast enough for two items
    EXPECT_EQ(Told(), (Lines{"at -1", "rests at -1"}));
    EXPECT_EQ(Front(), "C");
    EXPECT_NEAR(Item("C").Position().x, 0, 0.01);
}

TEST_F(Carousel, TheWheelBringsTheNextItem) {
    Make();
    const auto turn = [](Vec2 notches) {
        input.TurnWheel(notches);
        StepFrame(0.07);
    };
    input.MoveTo("Rooms");
    turn({0, -1});    // down, and to the right
    turn({1, 0});
    EXPECT_EQ(Told(), (Lines{"at 2", "at 3", "rests at 3"}));
    turn({0, 1});
    EXPECT_EQ(Told(), (Lines{"at 2", "rests at 2"}));
}

TEST_F(Carousel, CountsOnAllTheWayRound) {
    Make();
    rooms->MoveToIndexWithNoAnimation(3);
    EXPECT_EQ(Told(), Lines{"at 3"});
    rooms->Previous();
    EXPECT_EQ(Told(), (Lines{"at 4", "rests at 4"}));
    EXPECT_EQ(Front(), "B");
    rooms->Next();
    rooms->MoveToIndex(2);    // instead
    EXPECT_EQ(Told(), (Lines{"at 3", "at 2", "rests at 2"}));
    rooms->RemoveView(Item("A"));
    rooms->RemoveView(Item("B"));
    rooms->RemoveView(Item("C"));
    told.clear();
    input.Drag("Rooms", {300, 0});
    EXPECT_EQ(Told(), Lines{});
}

TEST_F(Carousel, IsSmallerOnWideScreens) {
    for (const auto& [screen, smallest, largest] :
         {std::tuple(Vec2(1770, 1000), 0.7f, 1.f), {Vec2(2500, 1000), 0.502f, 0.802f}}) {
        Make(screen, "<RadialScreenFitter/>");
        EXPECT_NEAR(rooms->MinScale(), smallest, 0.001);
        EXPECT_NEAR(Item("B").Scale().x, largest, 0.001);
        engine::scenes.Clear();
    }
}

}    // namespace
}    // namespace Tessaro
