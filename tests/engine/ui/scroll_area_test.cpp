#include "engine/ui/scroll_area.h"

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
    area.SetHorizontalPosition(1);    // off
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
    area.OnDragAwait({});
    const float held = Top(root);
    StepFrame(0.02);
    EXPECT_EQ(Top(root), held);

    Drag(area, {0, -2000}, 5);
    EXPECT_LT(Top(root), 50);
    EXPECT_GT(Top(root), -50);
    area.OnDragEnd({});
    for (int i = 0; i < 50; ++i) StepFrame(0.02);
    EXPECT_EQ(Top(root), 50);

    Drag(area, {0, 100}, 5);
    area.OnDragEnd({.position = {}, .isCancelled = true});
    StepFrame(0.02);
    EXPECT_NEAR(Top(root), 150, 0.01);
}

}    // namespace
