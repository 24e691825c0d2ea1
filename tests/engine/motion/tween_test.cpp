/*
 * Starts motions on nodes and plain variables, steps frames and compares the values and the order
 * in which callbacks ran. A Motion is a description that does nothing until Start, which returns a
 * Tween to stop, complete or ask about it. Sequences are built from motions and can be nested,
 * looped and started like one. The callbacks made by Say add to `lines`, which therefore shows
 * order as well as count, and tests with several rounds clear it between them.
 */
#include "engine/motion/tween.h"

#include <gmock/gmock.h>

#include "engine/base/console.h"
#include "engine/render/sprite_renderer.h"
#include "engine/ui/group.h"
#include "engine/ui/image.h"
#include "tests/engine/ui/ui_fixture.h"

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class TweenTest : public tests::UiTest {
protected:
    std::function<void()> Say(std::string line) {
        return [this, line = std::move(line)] { lines.push_back(line); };
    }
    // A move of x that says when it ends.
    Motion MoveX(float x, float seconds) {
        const std::string line = "x " + std::to_string(static_cast<int>(x));
        // Drives x alone, so a motion of y can run beside it. The line carries the target:
        // MoveX(4, 1) ends with "x 4".
        return MoveLocal(*node, &Vec3::x, x, seconds).With(Easing::Linear).OnDone(Say(line));
    }
    float X() const { return node->LocalPosition().x; }

    const Ref<Node> node = Node::Make("Node");
    std::vector<std::string> lines;
};

TEST_F(TweenTest, MovesWhateverANodeHas) {
    Node& top = Load(R"(<node position="1 2" scale="2 2"><SpriteRenderer sprite="icons/chip"/>
        <node name="Picture"><Rectangle size="10 20" position="4 4"/><Image color="#00000000"/></node>
        <node name="Group"><Group/><Image/></node></node>)");
    // Has a parent of its own because the cases move and scale `top`. Under (2, 2) with scale 2,
    // the world point (3, 4) is the local point (0.5, 1).
    Node& still = *Node::Make("Still", &Load(R"(<node position="2 2" scale="2 2"/>)"));
    Node& picture = *top.Find("Picture");
    Node& group = *top.Find("Group");
    const Rectangle& rectangle = *picture.Get<Rectangle>();
    float number = 1;
    constexpr std::int64_t Many = 9'000'000'000'000'000'000;    // more than a double can count
    std::int64_t chips = Many + 1;

    const Image& image = *picture.Get<Image>();
    using Read = std::function<Vec2()>;
    const auto local = [](const Node& node) { return Read([&] { return node.LocalPosition().XY(); }); };
    const auto angle = [](const Node& node) { return Read([&] { return Vec2{node.LocalAngles().z, 0}; }); };
    const Read place = [&] { return rectangle.AnchoredPosition(); };

    // Turning from 0 to 300 the shortest way goes back by 60, so half is 330. With every angle,
    // 1200 has its half at 600, read as 240, and its end at 120. The relative one goes from 1 to 1
    // + 5, and its half, 3.5, is rounded to 4. The path is 2 + 6 long, so half of it, 4, lies at
    // (2, 2).
    struct {
        const char* name;
        Motion motion;
        Read read;
        Vec2 half, end;
    } cases[]{
        {"world", MoveTo(still, {3, 4}, 1), local(still), {0.25f, 0.5f}, {0.5f, 1}},
        {"local", MoveLocal(top, {2, 4}, 1), local(top), {1.5f, 3}, {2, 4}},
        {"scale", ScaleTo(top, {1, 0, 0}, 1), [&] { return top.LocalScale().XY(); }, {1.5f, 1}, {1, 0}},
        {"shortest way", TurnTo(picture, {0, 0, 300}, 1), angle(picture), {330, 0}, {300, 0}},
        {"every angle", TurnTo(group, {0, 0, 1200}, 1, /*shortestWay=*/false), angle(group), {240, 0}, {120, 0}},
        {"anchored x", MoveAnchored(picture, &Vec2::x, 0, 1), place, {2, 6}, {0, 8}},
        {"anchored y", MoveAnchored(picture, &Vec2::y, 8, 1), place, {2, 6}, {0, 8}},
        {"size", ResizeTo(picture, {20, 10}, 1), [&] { return rectangle.Area().Size(); }, {15, 15}, {20, 10}},
        {"sprite", FadeTo(top, 0, 1), [&] { return Vec2{top.Get<SpriteRenderer>()->Alpha(), 0}; }, {0.5f, 0}, {0, 0}},
        {"group",
         FadeTo(group, 0.5f, 1),
         [&] { return Vec2{group.Get<Group>()->Opacity(), group.Get<Image>()->Alpha()}; },
         {0.75f, 1},
         {0.5f, 1}},
        {"colour",
         ColorTo(picture, Color(), 1),
         [&] { return Vec2{image.GetColor().g, image.Alpha()}; },
         {0.5f, 0.5f},
         {1, 1}},
        {"fill", FillTo(picture, 0, 1), [&] { return Vec2{image.Fill(), 0}; }, {0.5f, 0}, {0, 0}},
        {"relative",
         Move<float>(
             /*node=*/nullptr, [&] { return number; }, [&](float now) { number = now; }, 5, 1)
             .Relative()
             .WholeNumbers(),
         [&] { return Vec2{number, 0}; },
         {4, 0},
         {6, 0}},
        {"64 bits",
         Move<std::int64_t>(
             /*node=*/nullptr, [&] { return chips; }, [&](std::int64_t now) { chips = now; }, Many + 3, 1),
         [&] { return Vec2{static_cast<float>(chips - Many), 0}; },
         {2, 0},
         {3, 0}},
        {"path", MoveAlong(*node, {{0, 0}, {2, 0}, {2, 6}}, 1, PathKind::Straight), local(*node), {2, 2}, {2, 6}},
    };
    // They run side by side, which works because no two of them drive the same value.
    for (auto& each : cases) each.motion.With(Easing::Linear).Start();
    StepFrame(0.5);
    for (const auto& each : cases) EXPECT_LT(Length(each.read() - each.half), 1e-3) << each.name;
    StepFrame(0.5);
    for (const auto& each : cases) EXPECT_LT(Length(each.read() - each.end), 1e-3) << each.name;
}

TEST_F(TweenTest, ASmoothPathLeadsThroughAllPoints) {
    MoveAlong(*node, {{0, 0}, {4, 2}, {8, 0}}, 2).With(Easing::Linear).Start();
    Vec3 last;
    for (int frame = 1; frame <= 20; ++frame) {
        StepFrame(0.1);
        // 20 frames of about 0.455 make a path of 9.1, a little longer than the 8.94 of straight
        // lines between the points.
        EXPECT_NEAR(Length(node->Position() - last), 0.455, 0.01) << frame;    // at an even speed
        last = node->Position();
        if (frame == 10) { EXPECT_NEAR(Length(last - Vec3(4, 2)), 0, 1e-4); }
    }
    EXPECT_EQ(last, Vec3(8, 0));
}

TEST_F(TweenTest, ASequenceKeepsItsOrderWhateverTheLengthOfAFrame) {
    for (const double frame : {0.05, 0.3, 1.}) {
        lines.clear();
        node->SetLocalPosition({});
        // On the time line x goes to 4 until 0.2 and y, joined to it, runs until 0.4. Append waits
        // for the longer of them, so x jumps to 0 at 0.4. After the pause the inner sequence fills
        // 0.5 to 0.7, and Insert puts the jump to 9 at 0.45, before it, though it is added last. A
        // frame of one second passes all of this at once and has to keep the same order.
        const Tween tween = Sequence()
                                .Call([&] { Say("begin")(); })
                                .Append(MoveX(4, 0.2f))
                                .Join(MoveLocal(*node, &Vec3::y, 1, 0.4f).OnDone(Say("y")))
                                .Append(MoveX(0, 0).OnStart([&] { EXPECT_EQ(X(), 4); }))
                                .Pause(0.1f)
                                .Append(Sequence().Append(MoveX(2, 0.1f).Relative()).Call(Say("inner")).Loops(2))
                                .Insert(0.45f, MoveX(9, 0).OnStart([&] { EXPECT_EQ(X(), 0); }))
                                .OnDone(Say("end"))
                                .Start();
        // What stands at time 0 runs inside Start, before any frame.
        EXPECT_THAT(lines, ElementsAre("begin"));
        for (int i = 0; i < 0.75 / frame; ++i) StepFrame(frame);
        EXPECT_THAT(lines, ElementsAre("begin", "x 4", "y", "x 0", "x 9", "x 2", "inner", "x 2", "inner", "end"))
            << frame;
        // Each round of the inner sequence restarts from 9, so x ends at 9 + 2 and not at 13.
        EXPECT_EQ(X(), 11);
        EXPECT_FALSE(tween.IsRunning());
    }
}

TEST_F(TweenTest, APaceHoldsForMembersThatNameNone) {
    const Motion x = MoveLocal(*node, &Vec3::x, 1, 1), y = MoveLocal(*node, &Vec3::y, 1, 1).With(Easing::InQuad);
    // x names no pace and takes the sequence's, 0.5 cubed or 0.125. y keeps its own, 0.5 squared
    // or 0.25.
    Sequence().Append(x).Join(y).With(Easing::InCubic).Start();
    StepFrame(0.5);
    EXPECT_EQ(node->LocalPosition(), Vec3(0.125f, 0.25f));
}

// x after each half second. The single tween goes to 2 in one second, the sequence on to 4 in another.
TEST_F(TweenTest, Loops) {
    // Where a round that restarts meets the next, the start of the new one is shown: the single
    // tween is at 0 after one second, and at 2 only when the last round ends. Two rounds back and
    // forth end where they began, at 0.
    struct {
        LoopKind kind;
        std::vector<float> single, sequence;
    } cases[]{
        {LoopKind::Restart, {1, 0, 1, 0, 1, 2}, {1, 2, 3, 0, 1, 2, 3, 4}},
        {LoopKind::BackAndForth, {1, 2, 1, 0, 1, 2}, {1, 2, 3, 4, 3, 2, 1, 0}},
    };
    const auto play = [&](const Motion& motion, const std::vector<float>& expected) {
        lines.clear();
        node->SetLocalPosition({});
        const Tween tween = motion.Start();
        for (const float x : expected) {
            // Looked at before each step, so "end" has to come with the last step and no sooner.
            EXPECT_THAT(lines, testing::Not(testing::Contains("end")));
            StepFrame(0.5);
            EXPECT_NEAR(X(), x, 1e-5);
        }
        EXPECT_EQ(lines.back(), "end");
        EXPECT_FALSE(tween.IsRunning());
    };
    for (auto& [kind, single, sequence] : cases) {
        SCOPED_TRACE(static_cast<int>(kind));
        play(MoveX(2, 1).Loops(3, kind).OnDone(Say("end")), single);
        play(Sequence().Append(MoveX(2, 1)).Append(MoveX(4, 1)).Loops(2, kind).OnDone(Say("end")), sequence);
    }
    const Tween endless = MoveX(2, 1).Loops(Motion::Endless, LoopKind::BackAndForth).Start();
    // An odd number of rounds leaves a back-and-forth motion at its far end.
    for (int i = 0; i < 101; ++i) StepFrame(1);
    EXPECT_EQ(X(), 2);
    EXPECT_TRUE(endless.IsRunning());
}

TEST_F(TweenTest, EndsEarly) {
    const auto start = [&] {
        lines.clear();
        node->SetLocalPosition({});
        const Tween tween =
            Sequence().Append(MoveX(4, 1)).Call(Say("call")).Append(MoveX(6, 1)).OnDone(Say("end")).Start();
        StepFrame(0.5);
        return tween;
    };
    // Stops where it is, at 2, and runs no callback. Complete, further down, jumps to the end and
    // runs those still due, in their order.
    start().Kill();
    StepFrame(5);
    EXPECT_EQ(X(), 2);
    EXPECT_THAT(lines, IsEmpty());

    const Tween tween = start();
    tween.Complete();
    EXPECT_EQ(X(), 6);
    EXPECT_THAT(lines, ElementsAre("x 4", "call", "x 6", "end"));
    tween.Complete();
    EXPECT_EQ(lines.size(), 4u);

    // Letting go of the returned Tween doesn't stop it: CompleteTweens still finds it through the
    // node.
    start();
    // A motion without an end must not keep CompleteTweens from returning.
    MoveX(1, 1).Loops(Motion::Endless).Start();
    CompleteTweens(*node);
    EXPECT_EQ(lines.back(), "end");
    start();
    KillTweens(*node);
    { const OwnedTween owned = start(); }
    // Long enough for both sequences to speak if they were alive. One was killed through its node,
    // the other when its OwnedTween left the scope.
    StepFrame(5);
    EXPECT_THAT(lines, IsEmpty());
}

TEST_F(TweenTest, CallbacksMayDoAnything) {
    Tween tween;
    const auto play = [&](std::function<void()> middle) {
        // Ends what the round before left running, so that it can't add lines to this one.
        KillTweens(*node);
        lines.clear();
        tween = Sequence().Append(MoveX(1, 1)).Call(std::move(middle)).Append(MoveX(2, 1)).OnDone(Say("end")).Start();
        // Leads exactly to the call in the middle, when `tween` already holds the sequence the
        // callback acts on.
        StepFrame(1);
        StepFrame(0.5);
    };
    play([&] { tween.Kill(); });
    EXPECT_THAT(lines, ElementsAre("x 1"));
    play([&] { tween.Complete(); });
    EXPECT_THAT(lines, ElementsAre("x 1", "x 2", "end"));
    // A callback that throws doesn't end the sequence: the rest of it runs as planned.
    play([&] { throw std::runtime_error("one that fails"); });
    StepFrame(1);
    EXPECT_THAT(lines, ElementsAre("x 1", "x 2", "end"));
    // Half a second later the new motion is done, while the sequence still has half of its second
    // move ahead, hence no "x 2".
    play([&] { tween = MoveX(7, 0.5f).Start(); });
    EXPECT_THAT(lines, ElementsAre("x 1", "x 7"));
    play([&] { node->DestroyNow(); });
    StepFrame(1);
    EXPECT_THAT(lines, ElementsAre("x 1"));
    EXPECT_FALSE(tween.IsRunning());
}

TEST_F(TweenTest, LivesAsLongAsItsNode) {
    const Ref<Node> other = Node::Make("Other"), parent = Node::Make("Parent");
    const auto start = [&](Node& first, Node& second) {
        return Sequence()
            .Append(MoveLocal(first, {1, 0}, 1).OnDone(Say("first")))
            .Append(MoveLocal(second, {1, 0}, 1).OnStart(Say("second")).OnDone(Say("second")))
            .Call(Say("end"))
            .Start();
    };
    node->SetActive(false);
    start(*node, *other);
    StepFrame(0.5);
    // Half a second before its part begins. That part then runs none of its callbacks, not even
    // the one for its start, but the sequence goes on to "end".
    other->Destroy();
    StepFrame(1);
    StepFrame(1);
    EXPECT_THAT(lines, ElementsAre("first", "end"));    // `node` is hidden, `other` destroyed

    lines.clear();
    // Destroying the parent now takes `node` along, and the sequence stops at once, without
    // waiting for a frame.
    node->SetParent(parent.Get());
    const Tween tween = start(*node, *parent);
    StepFrame(0.5);
    parent->Destroy();
    EXPECT_FALSE(tween.IsRunning());
    StepFrame(5);
    EXPECT_THAT(lines, IsEmpty());
}

TEST_F(TweenTest, WithoutLengthItEndsInsideStart) {
    MoveX(3, 0).OnUpdate(Say("update")).Start();
    EXPECT_EQ(X(), 3);
    EXPECT_THAT(lines, ElementsAre("update", "x 3"));

    std::vector<std::string> errors;
    const Subscription onError =
        console.Written.Subscribe([&](const ConsoleLine& line) { errors.push_back(line.text); });
    // Endless rounds without length would keep Start from returning. It refuses instead: x stays
    // at 3 and one line goes to the console.
    EXPECT_FALSE(Sequence().Append(MoveX(4, 0)).Loops(Motion::Endless).Start().IsRunning());
    EXPECT_EQ(X(), 3);
    EXPECT_EQ(errors.size(), 1u);
}

TEST_F(TweenTest, GoesByGameTimeFromTheFrameAfterItsStart) {
    const DelayedCall later(0.5, [&] { MoveX(1, 1).Start(); });
    // The move starts within this frame and gets none of its time. At half speed the next 0.5
    // seconds then count as 0.25.
    StepFrame(0.5);
    EXPECT_EQ(X(), 0);
    engine::clock.SetTimeScale(0.5);
    StepFrame(0.5);
    EXPECT_EQ(X(), 0.25f);
    engine::clock.SetTimeScale(0);
    StepFrame(0.5);
    EXPECT_EQ(X(), 0.25f);
}

TEST_F(TweenTest, DelayedCallsGoByRealTime) {
    engine::clock.SetTimeScale(0);
    DelayedCall nextFrame(0, Say("next"));
    DelayedCall once(0.5, [&] {
        Say("once")();
        throw std::runtime_error("one that fails");
    });
    DelayedCall again;
    // Assigned to a variable declared before, so the callback can cancel its own repetition. It
    // runs at 0.2, 0.4 and 0.6, with "once" at 0.5 in between, and throwing doesn't stop the
    // repeats.
    again = DelayedCall(
        0.2,
        [&, left = 3]() mutable {
            Say("again")();
            if (--left == 0) again.Cancel();
            throw std::runtime_error("one that fails");
        },
        true);
    DelayedCall never(0.1, Say("never"));
    never.Cancel();
    { const DelayedCall gone(0.1, Say("gone")); }
    // By now `never` is cancelled and `gone` destroyed with its scope. Neither may be heard in the
    // two seconds that follow.
    EXPECT_TRUE(once.IsActive());
    StepFrame(0);
    EXPECT_THAT(lines, ElementsAre("next"));
    for (int i = 0; i < 20; ++i) StepFrame(0.1);
    EXPECT_THAT(lines, ElementsAre("next", "again", "again", "once", "again"));
    EXPECT_FALSE(once.IsActive() || again.IsActive());
}

}    // namespace
