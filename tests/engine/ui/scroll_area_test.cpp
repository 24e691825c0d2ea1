#include "engine/ui/scroll_area.h"

#include "engine/base/format.h"
#include "tests/engine/ui/ui_fixture.h"

using namespace engine;

namespace {

class ScrollAreaTest : public tests::UiTest {
protected:
    // One interface unit is one and a half pixels at this height.
    void Drag(ScrollArea& area, Vec2 by, int frames) {
        area.OnDragAwait({});
        area.OnDragBegin({});
        for (int frame = 1; frame <= frames; ++frame) {
            area.OnDrag({.position = by * (1.5f * frame / frames)});
            StepFrame(0.02);
        }
    }
    float Top(const Node& root) { return Placed(root, "Content").y + Placed(root, "Content").height; }

    const std::string view = R"(
        <node><Canvas/>
            <node name="List"><Rectangle size="200 100"/><ScrollArea content="Content" bar="Thumb"/>
                <node name="Content"><Rectangle at="Top" size="200 500"/></node>
                <node name="Track"><Rectangle at="Right" fill="Height" width="6"/><node name="Thumb"><Rectangle fill="Both"/></node></node>
            </node>
        </node>)";
    Node& root = *Load(view).Find("List");
    ScrollArea& area = *root.Get<ScrollArea>();
};

TEST_F(ScrollAreaTest, TellsAndTakesPositions) {
    int moves = 0;
    const Subscription moved = area.Moved.Subscribe([&] { ++moves; });
    EXPECT_EQ(area.VerticalPosition(), 1);
    area.SetVerticalPosition(0.25f);
    EXPECT_EQ(Placed(root, "Content").y, -150);
    EXPECT_EQ(area.VerticalPosition(), 0.25f);
    area.SetHorizontalPosition(1);    // it doesn't scroll that way
    EXPECT_EQ(moves, 1);
    StepFrame(0.02);
    EXPECT_EQ(Placed(root, "Track/Thumb"), (Rect{-6, -30, 6, 20}));

    RectangleOf(root, "Content").SetHeight(60);    // all of it fits now
    for (int i = 0; i < 50; ++i) StepFrame(0.02);
    EXPECT_EQ(area.VerticalPosition(), 1);
    EXPECT_EQ(Top(root), 50);
    EXPECT_FALSE(root.Find("Track/Thumb")->IsActive());
}

TEST_F(ScrollAreaTest, FollowsTheFingerGlidesOnAndSpringsBack) {
    Drag(area, {70, 100}, 5);
    EXPECT_TRUE(area.IsDragging());
    EXPECT_NEAR(Top(root), 150, 0.01);
    EXPECT_EQ(Placed(root, "Content").x, -100);
    area.OnDragEnd({});
    for (int i = 0; i < 5; ++i) StepFrame(0.02);
    EXPECT_GT(Top(root), 200);
    EXPECT_TRUE(area.OnDragAwait({}));
    const float held = Top(root);
    StepFrame(0.02);
    EXPECT_EQ(Top(root), held);
    EXPECT_FALSE(area.OnDragAwait({}));

    area.SetVerticalPosition(1);
    Drag(area, {0, 50}, 5);
    area.OnDragEnd({});
    const auto step = [&] {
        const float before = Top(root);
        StepFrame(0.02);
        return Top(root) - before;
    };
    while (step() > 1.5f) {}
    EXPECT_GT(step(), 0.5f);
    EXPECT_FALSE(area.OnDragAwait({})) << "slow enough to aim at";

    Drag(area, {0, -2000}, 5);
    EXPECT_LT(Top(root), 50);
    EXPECT_GT(Top(root), -50);
    area.OnDragEnd({});
    StepFrame(0.02);
    EXPECT_TRUE(area.OnDragAwait({})) << "it springs back";
    for (int i = 0; i < 50; ++i) StepFrame(0.02);
    EXPECT_EQ(Top(root), 50);

    Drag(area, {0, 100}, 5);
    area.OnDragEnd({.position = {}, .isCancelled = true});
    StepFrame(0.02);
    EXPECT_NEAR(Top(root), 150, 0.01);
}

TEST_F(ScrollAreaTest, TheWheelGoesTheWayThatIsThere) {
    const struct {
        const char *what, *ways;
        Vec2 size;    // of what lies in a window of 200 x 200
        std::vector<Vec2> notches;
        bool isTaken;
        Vec2 moved;    // to the left, and up
    } cases[]{
        {"one down", "", {200, 500}, {{0, -1}}, true, {0, 90}},
        {"turned quickly", "", {200, 500}, {{0, -1}, {0, -1}, {0, -1}}, true, {0, 270}},
        {"there and back", "", {200, 500}, {{0, -2}, {0, 1}}, true, {0, 90}},
        {"by parts, as a touchpad", "", {200, 500}, {{0, -0.1f}, {0.2f, -0.2f}}, true, {0, 27}},
        {"to the end and no further", "", {200, 500}, {{0, -30}, {0, -3}}, true, {0, 300}},
        {"and at once back from there", "", {200, 500}, {{0, -30}, {0, 1}}, true, {0, 210}},
        {"up from the top", "", {200, 500}, {{0, 2}}, true, {0, 0}},
        {"sideways, where it goes down only", "", {200, 500}, {{1, 0}}, false, {0, 0}},
        {"all of it fits", "", {200, 60}, {{0, -1}}, false, {0, 0}},
        {"a row, with an ordinary wheel",
         R"(horizontal="true" vertical="false")",
         {900, 100},
         {{0, -1}},
         true,
         {90, 0}},
        {"a row, with a tilted one", R"(horizontal="true" vertical="false")", {900, 100}, {{2, 0.1f}}, true, {180, 0}},
        {"a map", R"(horizontal="true")", {900, 500}, {{1, -2}}, true, {90, 180}},
        {"a map that is only wide", R"(horizontal="true")", {900, 100}, {{0, -1}}, true, {90, 0}},
    };
    for (const auto& one : cases) {
        Node& view = Load(Format(R"(<node><Canvas/><node name="List"><Rectangle size="200 200"/>
            <ScrollArea content="Content" {0}/>
            <node name="Content"><Rectangle at="TopLeft" size="{1} {2}"/></node></node></node>)",
                                 one.ways, one.size.x, one.size.y));
        ScrollArea& list = *view.Find("List")->Get<ScrollArea>();
        const Vec2 before = Placed(view, "List/Content").Position();
        bool isTaken = false;
        for (const Vec2 notches : one.notches) {
            isTaken = list.OnWheel({notches});
            StepFrame(0.01);
        }
        EXPECT_EQ(isTaken, one.isTaken) << one.what;
        for (int i = 0; i < 40; ++i) StepFrame(0.02);
        const Vec2 after = Placed(view, "List/Content").Position();
        EXPECT_EQ((Vec2{before.x - after.x, after.y - before.y}), one.moved) << one.what;
    }
}

TEST_F(ScrollAreaTest, TheWheelGlidesAShortWayAndStopsAFling) {
    Drag(area, {0, 100}, 5);
    area.OnDragEnd({});
    StepFrame(0.02);
    const float flung = Top(root);
    area.OnWheel({{0, 1}});
    float last = flung;
    for (int i = 0; i < 15; ++i) {
        StepFrame(1. / 60);
        EXPECT_LE(Top(root), last);
        EXPECT_GT(Top(root), last - 45) << "no leaps";
        last = Top(root);
    }
    EXPECT_NEAR(last, flung - 75, 1) << "a little less than the window";
    area.OnWheel({{0, -1}});
    area.OnDragAwait({});    // a finger holds it
    StepFrame(0.02);
    EXPECT_EQ(Top(root), last);
}

}    // namespace
