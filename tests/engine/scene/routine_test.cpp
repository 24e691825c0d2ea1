/*
 * Drives coroutines frame by frame and checks when they go on, and when they are stopped and
 * freed. Phases lets a test run code inside a frame's phases, and RoutineTest gives it a node with
 * such a component and a clock under the test's control. Routines and tasks report into the shared
 * lines, so the order of the entries is the order in which they ran.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/base/clock.h"
#include "engine/frame.h"
#include "engine/scene/scenes.h"

using namespace engine;
using testing::ElementsAre;

namespace {

// Runs a function in each of the frame's phases that belong to components.
class Phases : public Component {
public:
    std::function<void()> update, lateUpdate, destroyed;
    void OnUpdate(float) override {
        if (update) update();
    }
    void OnLateUpdate(float) override {
        if (lateUpdate) lateUpdate();
    }
    void OnDestroyed() override {
        if (destroyed) destroyed();
    }
};

class RoutineTest : public testing::Test {
protected:
    RoutineTest() {
        engine::clock.TakeInHand();
        node = Node::Make("Node").Get();
        component = node->Add<Phases>();
    }
    ~RoutineTest() override {
        scenes.Clear();
        engine::clock.Release();
    }

    Node* node;
    Phases* component;
    std::vector<std::string> lines;
};

// Says when its coroutine was freed.
struct Farewell {
    std::vector<std::string>& lines;
    ~Farewell() { lines.push_back("freed"); }
};

TEST_F(RoutineTest, EachWaitEndsInItsOwnFrame) {
    bool open = false;
    TaskSource<> answer;
    const auto steps = [&](const char* name, auto wait) -> Routine {
        const auto again = wait;
        co_await wait;
        lines.push_back(name);
        co_await again;
        lines.push_back(std::string(name) + "!");
    };
    // Started in the update phase: all wait for the next frame but conditions, which are checked in this one.
    component->update = [&, begun = false]() mutable {
        if (std::exchange(begun, true)) return;
        component->StartRoutine(steps("frame", NextFrame{}));
        component->StartRoutine(steps("zero", Seconds{0}));
        component->StartRoutine(steps("game", Seconds{0.2}));
        component->StartRoutine(steps("real", RealSeconds{0.2}));
        component->StartRoutine(steps("end", EndOfFrame{}));
        // open becomes true after this start, but the condition is checked later in the same
        // frame, so "until" is already among the first frame's lines.
        component->StartRoutine(steps("until", Until{[&] { return open; }}));
        component->StartRoutine(steps("task", answer.Task()));
        open = true;
    };
    const auto step = [&] {
        lines.clear();
        StepFrame(0.1);
        return lines;
    };
    // A step of 0.1 is now 0.05 of game time: the 0.2 of "real" are over in the third step, those
    // of "game" in the fifth.
    engine::clock.SetTimeScale(0.5);
    EXPECT_THAT(step(), ElementsAre("until", "end"));
    EXPECT_THAT(step(), ElementsAre("frame", "zero", "until!", "end!"));
    EXPECT_THAT(step(), ElementsAre("frame!", "zero!", "real"));
    // A failed task ends the wait like a finished one: the routine goes on and gets no exception.
    // Awaiting it again, when it is long done, still takes until the next frame.
    answer.SetError(std::make_exception_ptr(std::runtime_error("refused")));
    answer.Task().Error();
    EXPECT_THAT(step(), ElementsAre("task"));
    EXPECT_THAT(step(), ElementsAre("game", "real!", "task!"));
}

TEST_F(RoutineTest, MayEndItselfFromDeepInside) {
    // Hiding ends routines for good, so showing the node again in the same step must not bring
    // them back.
    const std::pair<const char*, std::function<void()>> ends[] = {
        {"stop", [&] { component->StopRoutines(); }},
        {"hide", [&] { node->SetActive(false); }},
        {"hide and show", [&] { node->SetActive(false), node->SetActive(true); }},
        {"destroy", [&] { node->DestroyNow(); }},
        {"destroy late", [&] { node->Destroy(); }},
        {"clear the scene", [&] { scenes.Load("Empty"); }},
    };
    scenes.Register("Empty", [] {});
    for (const auto& [name, end] : ends)
        for (const bool inFirstStretch : {false, true}) {
            SCOPED_TRACE(name);
            lines.clear();
            node = Node::Make("Node").Get();
            component = node->Add<Phases>();
            const auto inner = [&, end = end]() -> Routine {
                const Farewell farewell{lines};
                // Without this wait, end() runs inside the call of StartRoutine, which takes a
                // routine up to its first wait at once.
                if (!inFirstStretch) co_await NextFrame{};
                end();
                // A coroutine can't be freed while it runs, so it goes on to its next co_await and
                // is dropped there, along with the outer one.
                lines.push_back("runs on to its next wait");
                co_await NextFrame{};
                lines.push_back("too late");
            };
            const auto outer = [&]() -> Routine {
                co_await inner();
                lines.push_back("too late");
            };
            // Nodes of cases such as "stop" live on into later rounds and still get updates. begun
            // then keeps them from using outer, which is gone with its round.
            component->update = [&, component = component, begun = false]() mutable {
                if (!std::exchange(begun, true)) component->StartRoutine(outer());
            };
            for (int frame = 0; frame < 3; ++frame) StepFrame(0.1);
            EXPECT_THAT(lines, ElementsAre("runs on to its next wait", "freed"));
        }
}

TEST_F(RoutineTest, AnInnerOneGoesOnInTheSameStep) {
    const auto quick = [&]() -> Routine {
        lines.push_back("quick");
        co_return;
    };
    const auto slow = [&]() -> Routine {
        co_await NextFrame{};
        lines.push_back("slow");
        throw std::runtime_error("broken");
    };
    const auto outer = [&]() -> Routine {
        co_await quick();
        lines.push_back("waits");
        try {
            co_await slow();
        } catch (const std::runtime_error& error) { lines.push_back(error.what()); }
        co_await Seconds{3};
        throw std::logic_error("by hand");
    };
    Routine routine = outer();
    // quick() has no wait and is run through within this step, up to the first wait of slow().
    EXPECT_TRUE(routine.Advance());
    EXPECT_THAT(lines, ElementsAre("quick", "waits"));
    EXPECT_EQ(routine.Waiting().kind, Routine::Wait::Kind::Frame);
    // The exception of slow() is caught in outer() during the same step, which then runs on to the
    // three seconds.
    EXPECT_TRUE(routine.Advance());
    EXPECT_THAT(lines, ElementsAre("quick", "waits", "slow", "broken"));
    EXPECT_EQ(routine.Waiting().seconds, 3);
    EXPECT_THROW(routine.Advance(), std::logic_error);
    EXPECT_TRUE(routine.IsDone());
    EXPECT_FALSE(routine.Advance());
}

TEST_F(RoutineTest, BelongsToItsNodeNotToTheComponentsFlag) {
    int steps = 0;
    const auto count = [&]() -> Routine {
        while (true) {
            ++steps;
            co_await NextFrame{};
        }
    };
    const auto stepsOfAFrame = [&] {
        steps = 0;
        StepFrame(0.1);
        return steps;
    };
    const RoutineId first = component->StartRoutine(count());
    const RoutineId second = component->StartRoutine(count());
    EXPECT_EQ(steps, 2);
    component->SetEnabled(false);
    EXPECT_EQ(stepsOfAFrame(), 2);
    component->StopRoutine(first);
    // Stopping a routine twice, or with an empty id, changes nothing: the second routine still
    // counts.
    component->StopRoutine(first);
    component->StopRoutine({});
    EXPECT_EQ(stepsOfAFrame(), 1);
    node->SetActive(false);
    // A hidden node starts no routine, and the number 0 says so. Showing it again brings back none
    // of the old ones.
    EXPECT_EQ(component->StartRoutine(count()).number, 0u);
    node->SetActive(true);
    EXPECT_EQ(stepsOfAFrame(), 0);
    EXPECT_NE(first.number, second.number);

    // An exception ends only its own routine.
    component->StartRoutine([]() -> Routine {
        // The closure is a temporary that dies with the statement, while the coroutine lives on.
        // That works because it captures nothing.
        co_await NextFrame{};
        throw std::runtime_error("one of two");
    }());
    component->StartRoutine(count());
    stepsOfAFrame();
    EXPECT_EQ(stepsOfAFrame(), 1);
}

TEST_F(RoutineTest, AConditionAsATask) {
    bool open = false;
    const CancellationSource cancellation;
    const Task<> first = scenes.WaitUntil([&] { return open; });
    const Task<> cancelled = scenes.WaitUntil([&] { return open; }, cancellation.Token());
    const Task<> broken = scenes.WaitUntil([]() -> bool { throw std::runtime_error("broken"); });
    StepFrame(0.1);
    EXPECT_FALSE(first.IsDone());
    EXPECT_THROW(broken.Result(), std::runtime_error);
    open = true;
    // Both tasks could now end through their condition, but the one with the token has to end as
    // cancelled. The other isn't done before a frame checks it.
    cancellation.Cancel();
    EXPECT_FALSE(first.IsDone());
    StepFrame(0.1);
    EXPECT_TRUE(first.IsCompleted());
    EXPECT_EQ(cancelled.Status(), TaskStatus::Cancelled);
}

// Coroutines of a component end with it, also one that is running while it ends.
class Loader : public Component {
public:
    explicit Loader(std::vector<std::string>& lines) : _lines(lines) {}
    Task<> Load(Task<> answer, bool endsMeanwhile) {
        const Farewell farewell{_lines};
        co_await answer;
        if (endsMeanwhile) GetNode().DestroyNow();
        // The coroutine may just have destroyed its own node and is still running. It must then be
        // freed at a wait, even if what it waits for is already there.
        co_await Task<>(answer);
        co_await scenes.WaitUntil([] { return true; });
        _lines.push_back("loaded");
    }

private:
    std::vector<std::string>& _lines;
};

TEST_F(RoutineTest, TasksEndWithTheirComponent) {
    for (const bool endsMeanwhile : {false, true}) {
        lines.clear();
        Loader* loader = Node::Make("Loader")->Add<Loader>(lines);
        TaskSource<> answer;
        const Task<> loading = loader->Load(answer.Task(), endsMeanwhile);
        // Destroy() takes effect with the frame, so the coroutine is freed while it waits for the
        // answer. SetResult() below must then not wake it.
        if (!endsMeanwhile) loader->Destroy(), StepFrame(0.1);
        answer.SetResult();
        StepFrame(0.1);
        // The task of a freed coroutine stays open, neither completed nor cancelled.
        EXPECT_FALSE(loading.IsDone());
        EXPECT_THAT(lines, ElementsAre("freed"));
    }
}

}    // namespace
