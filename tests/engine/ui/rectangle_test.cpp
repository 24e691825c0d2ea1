#include "engine/ui/canvas.h"
#include "tests/engine/ui/ui_fixture.h"

using namespace engine;

namespace {

class RectangleTest : public tests::UiTest {};

TEST_F(RectangleTest, LiesWhereTheFileSays) {
    const struct {
        const char* values;
        Rect placed;
    } cases[]{
        // in a parent of 400 by 200 about the origin
        {R"(size="100 40")", {-50, -20, 100, 40}},
        {R"(at="TopRight" size="100 40" position="-10 -5")", {90, 55, 100, 40}},
        {R"(at="BottomLeft" width="30" height="20")", {-200, -100, 30, 20}},
        {R"(fill="Both")", {-200, -100, 400, 200}},
        {R"(fill="Both" margins="10")", {-190, -90, 380, 180}},
        {R"(fill="Both" margins="1 2 3 4")", {-199, -96, 396, 194}},
        {R"(at="Top" fill="Width" height="30" margins="20 0" position="0 -5")", {-180, 65, 360, 30}},
        {R"(at="Left" fill="Height" width="50" margins="0 10")", {-200, -90, 50, 180}},
        {R"(anchorMin="0.25 0.5" anchorMax="0.5 0.5" height="10")", {-100, -5, 100, 10}},
        {R"(fill="Both" margins="300")", {100, 100, 0, 0}},
    };
    for (const auto& [values, placed] : cases) {
        const Node& root = Load(R"(<node><Rectangle size="400 200"/><node name="X"><Rectangle )" + std::string(values) +
                                "/></node></node>");
        if (placed.width > 0) EXPECT_EQ(Placed(root, "X"), placed) << values;
        else EXPECT_EQ(RectangleOf(root, "X").Area().Size(), Vec2()) << values;
    }
}

TEST_F(RectangleTest, WhatIsSetShowsAtOnceAlsoBelow) {
    const Node& root = Load(R"(
        <node><Rectangle size="400 200"/>
            <node name="Plain">
                <node name="Corner"><Rectangle at="TopRight" size="10 10" position="0 -7"/></node>
            </node>
            <node name="Hidden" active="false"><Rectangle fill="Both"/>
                <node name="Half"><Rectangle anchorMin="0 0" anchorMax="0.5 1"/></node>
            </node>
        </node>)");
    auto& rectangle = *root.Get<Rectangle>();
    rectangle.SetWidth(600);
    EXPECT_EQ(root.Find("Plain/Corner")->LocalPosition().XY(), (Vec2{300, 93}));
    EXPECT_EQ(RectangleOf(root, "Hidden/Half").Width(), 300);
    rectangle.SetPivot({0, 0});
    EXPECT_EQ(root.Find("Plain/Corner")->LocalPosition().XY(), (Vec2{600, 193}));
    EXPECT_EQ(RectangleOf(root, "Plain/Corner").AnchoredPosition(), (Vec2{0, -7}));
    EXPECT_EQ(RectangleOf(root, "Hidden/Half").ParentSize(), (Vec2{600, 200}));
}

TEST_F(RectangleTest, OffsetsAndSizesHoldWhateverTheAnchors) {
    const Node& root = Load(
        R"(<node><Rectangle size="400 200"/><node name="X"><Rectangle fill="Width" pivot="0 1" height="50"/></node></node>)");
    Rectangle& rectangle = RectangleOf(root, "X");
    rectangle.SetOffsetMax({-30, 15});
    EXPECT_EQ(rectangle.OffsetMin(), (Vec2{0, -50}));
    EXPECT_EQ(Placed(root, "X"), (Rect{-200, -50, 370, 65}));
    rectangle.SetOffsetMin({10, 5});
    EXPECT_EQ(Placed(root, "X"), (Rect{-190, 5, 360, 10}));
    rectangle.SetSize({100, 60});
    EXPECT_EQ(rectangle.SizeDelta(), (Vec2{-300, 60}));
    EXPECT_EQ(rectangle.Area(), (Rect{0, -60, 100, 60}));
}

// Tweens and positioners move nodes, not rectangles.
TEST_F(RectangleTest, KeepsThePlaceThatANodeWasMovedTo) {
    const Node& root =
        Load(R"(<node><Rectangle size="400 200"/><node name="X"><Rectangle at="Right" size="10 10"/></node></node>)");
    Node& node = *root.Find("X");
    node.SetLocalPosition({150, 20, 3});
    EXPECT_EQ(RectangleOf(root, "X").AnchoredPosition(), (Vec2{-50, 20}));
    root.Get<Rectangle>()->SetWidth(500);
    EXPECT_EQ(node.LocalPosition(), Vec3(200, 20, 3));

    const Ref<Node> copy = node.Copy(root.Find("X")->Parent());
    EXPECT_EQ(copy->Get<Rectangle>()->AnchoredPosition(), (Vec2{-50, 20}));
    EXPECT_EQ(copy->LocalPosition(), Vec3(200, 20, 3));
    EXPECT_EQ(node.Copy()->LocalPosition(), Vec3());
    copy->SetParent(&node);
    EXPECT_EQ(copy->LocalPosition().XY(), (Vec2{-50, 20}));
}

TEST_F(RectangleTest, FindsPointsWhereverItWasTurnedOrScaled) {
    const Node& root = Load(R"(<node position="2 1" scale="0.5 2" angles="0 0 90"><Rectangle size="4 1"/></node>)");
    const auto& rectangle = *root.Get<Rectangle>();
    EXPECT_TRUE(rectangle.ContainsWorldPoint({2.9f, 1.9f}));
    EXPECT_TRUE(rectangle.ContainsScreenPoint(camera.ToScreen({1.1f, 0.1f})));
    EXPECT_FALSE(rectangle.ContainsWorldPoint({3.1f, 1}));
    EXPECT_FALSE(rectangle.ContainsWorldPoint({2, 2.1f}));
    EXPECT_NEAR(rectangle.WorldArea().width, 2, 1e-5);
    EXPECT_NEAR(rectangle.WorldArea().y, 0, 1e-5);
    const_cast<Node&>(root).SetLocalScale({0, 1, 1});
    EXPECT_FALSE(rectangle.ContainsWorldPoint({2, 1}));
}

// Counts how often it hears of a size, and keeps its own rectangle square.
class Square : public Component {
public:
    int heard = 0;
    void OnSizeChanged() override {
        ++heard;
        auto* rectangle = GetNode().Get<Rectangle>();
        rectangle->SetHeight(rectangle->Width());
    }
};

TEST_F(RectangleTest, ComponentsHearOfASizeInTheLayoutPhaseAndMayChangeIt) {
    Node& root = Load(R"(<node><Rectangle size="400 200"/><node name="X"><Rectangle fill="Width"/></node></node>)");
    auto* square = root.Find("X")->Add<Square>();
    StepFrame(0);
    EXPECT_EQ(RectangleOf(root, "X").Area().Size(), (Vec2{400, 400}));
    square->heard = 0;
    StepFrame(0);
    EXPECT_EQ(square->heard, 0);
    root.Get<Rectangle>()->SetSize({300, 100});
    root.Get<Rectangle>()->SetSize({100, 100});
    EXPECT_EQ(square->heard, 0);
    StepFrame(0);
    EXPECT_EQ(RectangleOf(root, "X").Area().Size(), (Vec2{100, 100}));
}

TEST_F(RectangleTest, RootCanvasesFollowTheScreen) {
    Node& root = Load(
        R"(<node><Canvas layer="MiddleUI"/><node name="X"><Rectangle at="TopLeft" position="96 -48"/></node></node>)");
    const struct {
        Vec2 screen, size;
    } cases[]{{{1920, 1080}, {1280, 720}},
              {{1000, 500}, {1280, 640}},
              {{2400, 1080}, {640 * 20 / 9.f, 640}},
              {{1024, 768}, {1280, 960}}};
    for (const auto& [pixels, size] : cases) {
        camera.FitScreen(pixels);
        StepFrame(0);
        const Vec2 found = root.Get<Rectangle>()->Area().Size();
        EXPECT_NEAR(found.x, size.x, 0.01);
        EXPECT_NEAR(found.y, size.y, 0.01);
        const Rect visible = camera.Visible();    // one unit of the world is 96
        EXPECT_NEAR(root.Find("X")->Position().x, visible.x + 1, 1e-4);
        EXPECT_NEAR(root.Find("X")->Position().y, visible.Top() - 0.5f, 1e-4);
    }
}

TEST_F(RectangleTest, ACanvasWithinAnotherHasTheOrderItIsGiven) {
    Node& root = Load(
        R"(<node><Canvas layer="MiddleUI"/><node name="X"><Canvas/></node><node name="Y"><Canvas order="5"/></node></node>)");
    auto* inner = root.Find("X")->Get<Canvas>();
    EXPECT_EQ(*root.Get<Canvas>()->Order(), (DrawOrder{Layer::MiddleUI, 0}));
    EXPECT_EQ(inner->Order(), nullptr);
    EXPECT_FALSE(inner->IsRoot());
    EXPECT_EQ(*root.Find("Y")->Get<Canvas>()->Order(), (DrawOrder{Layer::MiddleUI, 5}));
    inner->SetOrder({Layer::TopUI, 90});
    EXPECT_EQ(*inner->Order(), (DrawOrder{Layer::TopUI, 90}));
    EXPECT_EQ(*root.Find("X")->Copy(&root)->Get<Canvas>()->Order(), (DrawOrder{Layer::TopUI, 90}));
}

TEST_F(RectangleTest, APictureOfTheWorldGoesByACanvasForAsLongAsThereIsOne) {
    Node& root = Load(R"(<node><node name="Picture"><Rectangle size="1 1"/><Image layer="TopUI"/></node>
                               <node name="Other"><Rectangle size="1 1"/><Image layer="Table"/></node></node>)");
    const auto onTop = [] { return drawList.HitAt({0, 0})->GetNode().Name(); };
    EXPECT_EQ(onTop(), "Picture");
    auto* canvas = root.Find("Picture")->Add<Canvas>();
    canvas->SetOrder({Layer::Default, 0});
    EXPECT_EQ(onTop(), "Other");
    canvas->DestroyNow();
    EXPECT_EQ(onTop(), "Picture");
}

}    // namespace
