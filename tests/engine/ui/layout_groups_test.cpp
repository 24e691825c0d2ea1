#include "engine/ui/layout_groups.h"

#include "tests/engine/ui/ui_fixture.h"

using namespace engine;

namespace {

class LayoutGroupTest : public tests::UiTest {};

TEST_F(LayoutGroupTest, NestedGroupsTakeTheSizeOfWhatTheyHold) {
    Node& root = Load(R"(
        <node><Rectangle/><Column gap="10" margins="5"/>
            <node name="Background"><Rectangle fill="Both"/></node>
            <node name="Row"><Row gap="4"/>
                <node name="A"><Rectangle size="50 20"/></node>
                <node name="Hidden" active="false"><Rectangle size="500 20"/></node>
                <node name="B"><Rectangle size="30 40"/></node>
            </node>
            <node name="Line"><Rectangle fill="Width" height="2"/></node>
        </node>)");
    RunLayout();
    EXPECT_EQ(root.Get<Rectangle>()->Area(), (Rect{-47, -31, 94, 62}));
    EXPECT_EQ(Placed(root, "Background"), (Rect{-47, -31, 94, 62}));
    EXPECT_EQ(Placed(root, "Row"), (Rect{-42, -14, 84, 40}));
    EXPECT_EQ(Placed(root, "Row/A"), (Rect{-42, -10, 50, 20}));
    EXPECT_EQ(Placed(root, "Row/B"), (Rect{12, -20, 30, 40}));
    EXPECT_EQ(Placed(root, "Line"), (Rect{-42, -26, 84, 2}));

    root.Find("Row/Hidden")->SetActive(true);
    root.Find("Row/B")->MoveFirst();
    root.Find("Row/A")->Destroy();
    RunLayout();
    EXPECT_EQ(RectangleOf(root, "Row").Width(), 534);
    EXPECT_EQ(Placed(root, "Row/B").x, -267);
    EXPECT_EQ(Placed(root, "Row/Hidden").x, -233);
    EXPECT_EQ(root.Get<Rectangle>()->Width(), 544);
}

TEST_F(LayoutGroupTest, AlignsWithinASizeThatWasGiven) {
    const struct {
        const char* group;
        Rect first, second;
    } cases[]{
        // children of 20 by 10 and 10 by 10, in 100 by 60 about the origin
        {R"(<Row/>)", {-50, -5, 20, 10}, {-30, -5, 10, 10}},
        {R"(<Row align="TopRight" gap="5"/>)", {15, 20, 20, 10}, {40, 20, 10, 10}},
        {R"(<Row align="Center" margins="20 0 0 0"/>)", {-5, -5, 20, 10}, {15, -5, 10, 10}},
        {R"(<Row align="Center" margins="-20 0"/>)", {-15, -5, 20, 10}, {5, -5, 10, 10}},
        {R"(<Column/>)", {-10, 20, 20, 10}, {-5, 10, 10, 10}},
        {R"(<Column align="BottomLeft" gap="1"/>)", {-50, -19, 20, 10}, {-50, -30, 10, 10}},
        {R"(<Grid cell="60 20" gap="0 4"/>)", {-50, 10, 60, 20}, {-50, -14, 60, 20}},
        {R"(<Grid cell="48 20" gap="4 0" align="Bottom"/>)", {-50, -30, 48, 20}, {2, -30, 48, 20}},
        {R"(<Row enabled="false"/>)", {-10, -5, 20, 10}, {-5, 20, 10, 10}},
    };
    for (const auto& [group, first, second] : cases) {
        const Node& root = Load(
            R"(<node><Rectangle size="100 60"/>)" + std::string(group) +
            R"(<node name="A"><Rectangle size="20 10"/></node><node name="B"><Rectangle at="Top" size="10 10"/></node></node>)");
        RunLayout();
        EXPECT_EQ(Placed(root, "A"), first) << group;
        EXPECT_EQ(Placed(root, "B"), second) << group;
        EXPECT_EQ(root.Get<Rectangle>()->Area().Size(), (Vec2{100, 60})) << group;
    }
}

// An animation may move a child until there is a reason to arrange them again.
TEST_F(LayoutGroupTest, LeavesChildrenAloneWhileNothingChanges) {
    Node& root =
        Load(R"(<node><Rectangle size="100 60"/><Row/><node name="A"><Rectangle size="20 10"/></node></node>)");
    RunLayout();
    RectangleOf(root, "A").SetAnchoredPosition({0, 25});
    Node::Make("Elsewhere");
    RunLayout();
    EXPECT_EQ(Placed(root, "A").y, 20);
    RectangleOf(root, "A").SetWidth(30);
    RunLayout();
    EXPECT_EQ(Placed(root, "A"), (Rect{-50, -5, 30, 10}));
}

TEST_F(LayoutGroupTest, LaysOutHiddenPartsOnRequest) {
    Node& root =
        Load(R"(<node active="false"><Column gap="2"/><node name="Template"><Rectangle size="20 10"/></node></node>)");
    for (int i = 0; i < 3; ++i) root.Find("Template")->Copy(&root);
    root.Get<LayoutGroup>()->MarkForLayout();
    root.Get<Rectangle>()->LayoutNow();
    EXPECT_EQ(root.Get<Rectangle>()->Height(), 46);
}

}    // namespace
