#include "engine/render/sprite_renderer.h"
#include "engine/ui/canvas.h"
#include "shell/ui/ObjectPositioner.h"
#include "tests/shell/ui/screen_shape_fixture.h"

namespace Tessaro {
namespace {

using engine::Rect, engine::Vec2, engine::Screen;

class ScreenShapeTest : public tests::ScreenShapeTest {};

struct Witness : ScreenListener<engine::Component, IScreenResolutionListener, IScreenSizeListener, ISafeAreaListener,
                                IScreenPtoUListener> {
    void OnScreenResolutionChanged(int width, int height) override {
        resolution = {float(width), float(height)};
        heard += "resolution ";
    }
    void OnScreenSizeChanged(Vec2 value) override {
        size = value;
        heard += "size ";
    }
    void OnSafeAreaChanged(const Rect& value) override {
        area = value;
        heard += "area ";
    }
    void OnScreenPixelToUnitRatioChanged(float value) override {
        ratio = value;
        heard += "ratio ";
    }
    void OnUnsubscribed() override {
        ScreenListener::OnUnsubscribed();
        heard += "end ";
    }

    Vec2 resolution, size;
    Rect area;
    float ratio = -1;
    std::string heard;
};

// The width of the world is fixed up to 2:1, and what the interface measures agrees with it.
TEST_F(ScreenShapeTest, EveryShapeShowsItsPartOfTheWorld) {
    const struct {
        int width, height;
        Screen::Margins margins;
        Rect area;
        Vec2 size;    // of the safe area in the world
        float halfHeight;
        Vec2 canvas;
    } cases[]{
        {1920, 1080, {}, {0, 0, 1920, 1080}, {13.333f, 7.5f}, 3.75f, {1280, 720}},
        {1440, 1080, {}, {0, 0, 1440, 1080}, {13.333f, 10}, 5, {1280, 960}},
        {2160, 1080, {}, {0, 0, 2160, 1080}, {13.333f, 6.667f}, 3.333f, {1280, 640}},
        {2400, 1080, {}, {120, 0, 2160, 1080}, {13.333f, 6.667f}, 3.333f, {1422.222f, 640}},
        {2400, 1080, {100, 30, 60, 0}, {170, 30, 2100, 1050}, {12.963f, 6.481f}, 3.333f, {1422.222f, 640}},
        {1000, 1000, {}, {0, 124.06f, 1000, 751.88f}, {13.333f, 10.025f}, 6.667f, {1280, 1280}},    // too square
    };
    const engine::Node& root = Load("<node><Canvas/></node>");
    auto& witness = *engine::Node::Make("Witness")->Add<Witness>();
    const auto expectNear = [](Vec2 a, Vec2 b) { ExpectNear(a, b, 0.01f); };
    for (const auto& each : cases) {
        SCOPED_TRACE(testing::Message() << each.width << " x " << each.height << ", left margin " << each.margins.left);
        Resize(each.width, each.height, each.margins);
        expectNear(witness.resolution, {float(each.width), float(each.height)});
        expectNear(witness.area.Position(), each.area.Position());
        expectNear(witness.area.Size(), each.area.Size());
        expectNear(witness.size, each.size);
        EXPECT_NEAR(witness.ratio * witness.size.x, witness.area.width, 0.01f);
        EXPECT_NEAR(engine::camera.HalfHeight(), each.halfHeight, 0.001f);
        expectNear(engine::camera.ToScreen(ScreenHandler::Instance().Origin()), witness.area.Center());
        expectNear(root.Get<engine::Rectangle>()->Area().Size(), each.canvas);
        EXPECT_NEAR(root.LocalScale().x, 1 / engine::Canvas::UnitsPerWorldUnit, 1e-6f);
    }
}

TEST_F(ScreenShapeTest, ListenersHearAtOnceAndThenOfRealChangesOnly) {
    auto& witness = *engine::Node::Make("Witness")->Add<Witness>();
    EXPECT_EQ(std::exchange(witness.heard, ""), "resolution size area ratio ");
    EXPECT_EQ(witness.area, Rect());    // nobody has looked at the screen yet
    ScreenHandler::Instance().RegisterForSafeArea(&witness);
    EXPECT_EQ(witness.heard, "");
    Resize(1920, 1080);
    EXPECT_EQ(std::exchange(witness.heard, ""), "resolution size area ratio ");
    Resize(1920, 1080, {.left = 1});
    EXPECT_EQ(witness.heard, "");
    Resize(1920, 1080, {.left = 2});
    EXPECT_EQ(std::exchange(witness.heard, ""), "resolution size area ratio ");

    witness.GetNode().SetActive(false);
    Resize(1440, 1080);
    EXPECT_EQ(witness.heard, "");
    witness.GetNode().SetActive(true);
    EXPECT_EQ(witness.resolution, (Vec2{1440, 1080}));
    witness.heard = "";
    ScreenHandler::Instance().GetNode().DestroyNow();
    EXPECT_EQ(std::exchange(witness.heard, ""), "end end end end ");
    witness.GetNode().SetActive(false);    // doesn't ask for another handler
    EXPECT_EQ(engine::scenes.First<ScreenHandler>(), nullptr);
}

TEST_F(ScreenShapeTest, ThereIsOneHandlerForAllScenes) {
    const engine::Ref<ScreenHandler> first = &ScreenHandler::Instance();
    const engine::Ref<engine::Node> second = engine::Node::Make("Second");
    second->Add<ScreenHandler>();
    engine::StepFrame(0);
    EXPECT_FALSE(second);
    engine::scenes.Register("Next", [] {});
    engine::scenes.Load("Next");
    engine::StepFrame(0);
    EXPECT_EQ(&ScreenHandler::Instance(), first.Get());

    first->GetNode().DestroyNow();
    EXPECT_EQ(ScreenHandler::Instance().GetNode().Name(), "Screen Handler");    // the one that is built in
}

TEST_F(ScreenShapeTest, RectanglesKeepToTheSafeArea) {
    // The margins take 0.1 on the left and below, 0.05 on the right and above.
    const struct {
        const char* values;
        Vec2 min, max;
    } cases[]{
        {"", {0.1f, 0.1f}, {0.95f, 0.95f}},
        {R"(horizontalConstraint="Left" verticalConstraint="Down")", {0.2f, 0.1f}, {0.75f, 0.75f}},
        {R"(horizontalConstraint="Right" verticalConstraint="Up")", {0.25f, 0.25f}, {0.85f, 0.95f}},
        {R"(horizontalConstraintType="Push" verticalConstraintType="Push")", {0.3f, 0.3f}, {0.8f, 0.8f}},
        {R"(horizontalConstraintType="Push" horizontalConstraint="Left"
             verticalConstraintType="Push" verticalConstraint="Up")",
         {0.35f, 0.2f},
         {0.85f, 0.7f}},
        {R"(horizontalConstraintType="Enlarge" verticalConstraintType="Enlarge")", {0.2f, 0.2f}, {0.85f, 0.85f}},
        {R"(horizontalConstraintType="None" verticalConstraintType="None")", {0.25f, 0.25f}, {0.75f, 0.75f}},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.values);
        const engine::Node& root = Load(std::string(R"(<node><Canvas/><node name="A">
            <Rectangle anchorMin="0.25 0.25" anchorMax="0.75 0.75"/><UiSafeAreaPositioner )") +
                                        each.values + "/></node></node>");
        Resize(1800, 1000);
        Resize(2000, 1000, {.left = 200, .bottom = 100, .right = 100, .top = 50});
        const engine::Rectangle& rectangle = RectangleOf(root, "A");
        ExpectNear(rectangle.AnchorMin(), each.min, 1e-5f);
        ExpectNear(rectangle.AnchorMax(), each.max, 1e-5f);
    }
}

TEST_F(ScreenShapeTest, TheTableStandsInTheMiddleOfTheSafeArea) {
    const engine::Node& root = Load(R"(<node position="3 4 5"><GameParentPositioner/></node>)");
    EXPECT_EQ(root.LocalPosition(), engine::Vec3(3, 4, 5));    // until the screen is known
    Resize(1920, 1080);
    EXPECT_EQ(root.LocalPosition(), engine::Vec3(0, 0, 5));
    Resize(1920, 1080, {.left = 192, .bottom = 54});    // the safe area measures 12 x 7.125 units
    EXPECT_NEAR(root.LocalPosition().x, 12 * 0.05f, 1e-4f);
    EXPECT_NEAR(root.LocalPosition().y, 7.125f * 0.025f, 1e-4f);
}

TEST_F(ScreenShapeTest, ThingsStandBetweenThePointsSavedForTwoHeights) {
    const engine::Node& root = Load(R"(<node>
        <node name="Rack" position="9 9 2"><ObjectPositioner referenceSaved="true" lowestSaved="true">
            <referencePoint refHeight="10" position="1 -4 2" scale="2 2 2"/>
            <lowestPoint refHeight="7.5" position="2 -3 2"/></ObjectPositioner></node>
        <node name="Half" position="9 9"><ObjectPositioner referenceSaved="true">
            <referencePoint refHeight="10" position="1 -4"/></ObjectPositioner></node>
        <node name="New" position="1 1"><ObjectPositioner/></node></node>)");
    const engine::Node& rack = *root.Find("Rack");
    int updates = 0;
    const auto onUpdated = rack.Get<ObjectPositioner>()->onUpdated.Add([&] { ++updates; });
    const auto expectAt = [&](engine::Vec3 position, float scale) {
        ExpectNear(rack.LocalPosition().XY(), position.XY(), 0.001f);
        EXPECT_EQ(rack.LocalPosition().z, position.z);
        EXPECT_NEAR(rack.LocalScale().x, scale, 0.001f);
    };
    expectAt({9, 9, 2}, 1);    // until the screen is known
    Resize(1440, 1080);
    EXPECT_GE(updates, 1);
    expectAt({1, -4, 2}, 2);
    auto& fresh = *root.Find("New")->Get<ObjectPositioner>();
    fresh.SaveReference();
    Resize(1920, 1080);
    expectAt({2, -3, 2}, 1);
    Resize(2160, 1080);    // flatter than both saved shapes
    expectAt({2.333f, -2.667f, 2}, 0.667f);
    Resize(1920, 1080, {.left = 96, .bottom = 108});    // the margins pull it towards the middle
    expectAt({2.3f * 0.9f, -2.7f, 2}, 0.7f);
    EXPECT_EQ(root.Find("Half")->LocalPosition(), engine::Vec3(9, 9, 0));

    fresh.GetNode().SetLocalPosition({5, 1});
    Resize(1920, 1080);
    fresh.SaveLowest();
    Resize(1440, 1080);
    EXPECT_EQ(fresh.GetNode().LocalPosition(), engine::Vec3(1, 1, 0));
    EXPECT_NEAR(fresh.LowestPointPoint().refHeight, 7.5f, 0.001f);
}

TEST_F(ScreenShapeTest, OnlySpritesThatStretchFillTheScreen) {
    const engine::Node& root = Load(R"(<node><node name="Sliced"><SpriteRenderer drawing="Sliced"/><SpriteSizer/></node>
        <node name="Simple"><SpriteRenderer size="2 3"/><SpriteSizer/></node></node>)");
    Resize(2400, 1080);
    const Vec2 size = root.Find("Sliced")->Get<engine::SpriteRenderer>()->Size();
    EXPECT_NEAR(size.x, 14.815f, 0.001f);
    EXPECT_NEAR(size.y, 6.667f, 0.001f);
    auto& simple = *root.Find("Simple")->Get<engine::SpriteRenderer>();
    simple.SetDrawing(engine::SpriteDrawing::Sliced);
    EXPECT_EQ(simple.Size(), (Vec2{2, 3}));
}

TEST_F(ScreenShapeTest, TheWheelButtonsMoveInOnWideScreens) {
    const engine::Node& root = Load(R"(<node><Canvas/><FortuneWheelButtonPositioner fortuneWheelButton="Wheel"/>
        <node name="Wheel"><Rectangle size="90 90"/></node></node>)");
    const struct {
        int width, height;
        float pivot;
    } cases[]{{1330, 1000, 0.4f}, {1920, 1080, 0.38f}, {2160, 1080, 0.256f}, {2400, 1080, 0.07f}};
    for (const auto& each : cases) {
        Resize(each.width, each.height);
        EXPECT_NEAR(RectangleOf(root, "Wheel").Pivot().x, each.pivot, 0.001f) << each.width;
    }
}

}    // namespace
}    // namespace Tessaro
