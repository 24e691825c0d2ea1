#include <cmath>

#include "engine/base/random.h"
#include "engine/motion/tween.h"
#include "engine/ui/image.h"
#include "shell/ui/AnimCurve.h"
#include "shell/ui/CurvedText.h"
#include "shell/ui/MoveChipAnimation.h"
#include "shell/ui/OptimizedAspectFitter.h"
#include "shell/ui/UiParticles.h"
#include "tests/shell/ui/screen_shape_fixture.h"

namespace Tessaro {
namespace {

using engine::Node, engine::Rect, engine::StepFrame, engine::Vec2;

using Effects = tests::ScreenShapeTest;

TEST_F(Effects, StarsTurnThroughEachOthersPlaces) {
    std::string stars;
    for (int i = 0; i < 5; ++i) {
        const std::string n = std::to_string(i);
        stars += "<node name='S" + n + "' scale='1." + n + " 1'><Rectangle position='" + n +
                 "0 0' size='9 9'/>"
                 "<Image color='#FFFFFF" +
                 n + "0'/></node>";
    }
    const Node& root = Load("<node><Canvas/><node name='Rate'><RateUsStarsAnimation stars='S0,S1,S2,S3,S4'/>" + stars +
                            "</node></node>");
    const auto look = [&](int star) {
        const Node& node = *root.Find("Rate/S" + std::to_string(star));
        return std::array{node.LocalPosition().x, node.LocalScale().x, node.Get<engine::Image>()->Alpha()};
    };
    std::array<std::array<float, 3>, 5> places;
    for (int i = 0; i < 5; ++i) places[i] = look(i);
    const auto expectTurned = [&](int steps) {
        for (int star = 0; star < 5; ++star)
            for (int value = 0; value < 3; ++value)
                EXPECT_NEAR(look(star)[value], places[(star + steps) % 5][value], 0.01f) << steps;
    };
    StepFrame(0);
    Wait(0.25f);
    EXPECT_EQ(root.Find("Rate/S4")->Place(), 4);    // on its way to the first place, in front of all
    Wait(0.25f);
    expectTurned(1);
    Wait(2);
    expectTurned(5);
    Wait(1);
    expectTurned(7);

    Node& other = *Node::Make("Other");
    engine::MoveLocal(other, {1, 0}, 0.1f).Start();
    root.Find("Rate")->Destroy();    // ends no other node's tween
    Wait(0.2f);
    EXPECT_EQ(other.LocalPosition().x, 1);
}

TEST_F(Effects, ChipsFlyAndComeBack) {
    const Node& root = Load(R"(<node><MoveChipAnimation mainObject="Amount" start="Start"/>
        <node name="Start" position="1 2"/><node name="Amount" position="1 2"><Text text="0"/></node></node>)");
    const Node& amount = *root.Find("Amount");
    EXPECT_FALSE(amount.IsActive());
    int finished = 0;
    root.Get<MoveChipAnimation>()->StartAnimation("+500", {5, 6}, [&] { ++finished; });
    EXPECT_TRUE(amount.IsActive());
    EXPECT_EQ(amount.Get<engine::Text>()->GetText(), "+500");
    Wait(1.2f);
    EXPECT_NEAR(amount.Position().x, 5, 0.01f);
    EXPECT_NEAR(amount.LocalScale().x, 1, 0.01f);
    Wait(0.45f);
    EXPECT_LT(amount.LocalScale().x, 0.2f);
    EXPECT_EQ(finished, 0);
    Wait(0.1f);
    EXPECT_EQ(finished, 1);
    EXPECT_FALSE(amount.IsActive());
    EXPECT_EQ(amount.Position(), engine::Vec3(1, 2, 0));
}

TEST_F(Effects, LettersFollowTheCurve) {
    const Node& root = Load(R"(<node><Canvas/><node name="Title"><Text text="IIIII" fontSize="40"/>
        <CurvedText VertexCurve="0 0, 0.5 1, 1 0" CurveScale="15" ScaleMultiplier="2"/></node></node>)");
    auto& text = *root.Find("Title")->Get<engine::Text>();
    auto& curved = *root.Find("Title")->Get<CurvedText>();
    const auto lift = [&](std::size_t letter) {    // how far its foot is raised
        const auto& corners = text.Letters()[letter].corners;
        return (corners[0].y + corners[3].y) / 2 - text.Letters()[letter].baseline;
    };
    const auto tilt = [&](std::size_t letter) {
        const auto& corners = text.Letters()[letter].corners;
        return corners[3].y - corners[0].y;
    };
    StepFrame(0);
    EXPECT_NEAR(lift(2) - lift(0), 30 - 30 * curved.VertexCurve.At(0.1f), 2);
    EXPECT_GT(tilt(0), 0);
    EXPECT_NEAR(tilt(2), 0, 0.1f);
    EXPECT_LT(tilt(4), 0);
    text.SetText("IIIIIII");    // becomes longer in the layout phase
    StepFrame(0);
    EXPECT_GT(lift(3) - lift(0), 20);
    curved.CurveScale = 0;
    StepFrame(0);
    EXPECT_NEAR(lift(3), lift(0), 0.1f);
}

TEST_F(Effects, ACurveIsPlayedOverAndOver) {
    const Node& root = Load(R"(<node><AnimCurve animationCurve="0 0, 1 10, 2 0"/></node>)");
    const auto& curve = *root.Get<AnimCurve>();
    Wait(1);
    EXPECT_NEAR(curve.GetCurrentPoint(), 10, 0.01f);
    Wait(1.5f);
    EXPECT_NEAR(curve.GetCurrentPoint(), engine::Curve({{0, 0}, {1, 10}, {2, 0}}).At(0.5f), 0.01f);
}

TEST_F(Effects, AShapeFitsOrCoversWhatIsAboveIt) {
    const struct {
        const char* values;
        Vec2 above, size;
    } cases[]{
        {"", {1000, 300}, {600, 300}},
        {R"(smallerIsBetter="false")", {1000, 300}, {1000, 500}},
        {R"(horizontalCoverage="0.5")", {1000, 300}, {500, 250}},
        {R"(widthRange="900 700")", {1000, 300}, {700, 350}},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.values);
        const Node& root = Load(std::string(R"(<node><Canvas/><node name="Above"><Rectangle size="10 10"/>
            <node name="Fitted"><Rectangle fill="Both"/><OptimizedAspectFitter aspectRatio="2" )") +
                                each.values + "/></node></node></node>");
        StepFrame(0);
        RectangleOf(root, "Above").SetSize(each.above);
        StepFrame(0);
        EXPECT_EQ(RectangleOf(root, "Above/Fitted").Area().Size(), each.size);
    }
}

TEST_F(Effects, ParticlesDriftWithinTheirReachForEver) {
    engine::random.Seed(1);
    const Node& root = Load(R"(<node><Canvas/>
        <node name="Snow"><Rectangle size="9 9"/>
            <UiParticles particleCount="20" distance="50" emitterSize="100 10" minLinearVelocity="0 -40"
                maxLinearVelocity="0 -80" minMaxSize="1 2" prototypes="Flake"/>
            <node name="Flake" active="false"><Rectangle size="4 4"/><UiParticle/></node></node>
        <node name="Still"><Rectangle size="9 9"/>
            <UiParticles particleCount="3" minLinearVelocity="0 0" maxLinearVelocity="0 0" prototypes="Speck"/>
            <node name="Speck" active="false"><UiParticle/></node></node></node>)");
    const auto flakes = root.Find("Snow")->GetAllInChildren<UiParticle>();
    ASSERT_EQ(flakes.size(), 21u);
    for (int i = 0; i < 100; ++i) {
        StepFrame(0.05);
        float highest = -100, lowest = 100;
        for (const UiParticle* flake : flakes) {
            if (!flake->GetNode().IsActive()) continue;
            const Vec2 place = flake->Position();
            highest = std::max(highest, place.y);
            lowest = std::min(lowest, place.y);
            EXPECT_LE(std::abs(place.x), 50);
            EXPECT_GE(flake->LocalScale().x, 1);
        }
        EXPECT_LE(highest, 5);
        EXPECT_GE(lowest, -60);
        EXPECT_GT(highest - lowest, 15);    // spread from the first moment on
    }
    for (const UiParticle* speck : root.Find("Still")->GetAllInChildren<UiParticle>())
        EXPECT_TRUE(std::isfinite(speck->GetNode().LocalPosition().x));
}

}    // namespace
}    // namespace Tessaro
