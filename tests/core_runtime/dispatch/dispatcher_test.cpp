#include <gmock/gmock.h>

#include "core_runtime/dispatch/MainThreadDispatcher.h"
#include "core_runtime/dispatch/ManualThreadDispatcher.h"
#include "core_runtime/dispatch/SingleThreadDispatcher.h"
#include "core_runtime/dispatch/Timers.h"
#include "core_runtime/results/Preconditions.h"
#include "engine/async/pool.h"
#include "engine/base/clock.h"
#include "engine/base/console.h"
#include "engine/frame.h"
#include "engine/scene/scenes.h"

namespace Vantor::Core::Util {
namespace {

using engine::StepFrame;
using engine::TimeSpan;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

class Dispatchers : public testing::Test {
protected:
    Dispatchers() {
        engine::clock.TakeInHand();
        ErrorHandling::Preconditions::EnablePreconditionFailCallback([this](const std::string& text) {
            const std::lock_guard lock(_mutex);
            _failures.push_back(text);
        });
    }
    ~Dispatchers() override {
        ErrorHandling::Preconditions::DisablePreconditionFailCallback();
        engine::scenes.Clear();
        engine::clock.Release();
    }

    std::vector<std::string> TakeFailures() {
        const std::lock_guard lock(_mutex);
        return std::exchange(_failures, {});
    }
    std::function<void()> Note(std::string text) {
        return [this, text] {
            const std::lock_guard lock(_mutex);
            notes.push_back(text);
        };
    }
    static void OnThread(const std::function<void()>& action) { std::thread(action).join(); }

    std::vector<std::string> notes;

private:
    std::mutex _mutex;
    std::vector<std::string> _failures;
};

TEST_F(Dispatchers, TheMainThreadRunsWhatOthersPostedEarlyInTheNextFrame) {
    const auto dispatcher = std::make_shared<MainThreadDispatcher>();
    dispatcher->Invoke(Note("here"));
    EXPECT_THAT(notes, ElementsAre("here"));
    std::vector<std::string> lines;
    const auto onLine =
        engine::console.Written.Subscribe([&](const engine::ConsoleLine& line) { lines.push_back(line.text); });
    OnThread([&] {
        dispatcher->Invoke([] { throw std::runtime_error("broken"); });
        dispatcher->Invoke([&] {
            dispatcher->Invoke(Note("inside"));
            OnThread([&] { dispatcher->Invoke(Note("next frame")); });
            Note("posted")();
        });
    });
    EXPECT_THAT(notes, ElementsAre("here"));
    StepFrame(0.1);
    EXPECT_THAT(notes, ElementsAre("here", "inside", "posted"));
    EXPECT_THAT(lines, ElementsAre(testing::HasSubstr("broken")));
    StepFrame(0.1);
    EXPECT_THAT(notes, ElementsAre("here", "inside", "posted", "next frame"));
}

TEST_F(Dispatchers, TheMainThreadsTimersCountGameTimeAndItsHeartTicksOnceAFrame) {
    const auto dispatcher = std::make_shared<MainThreadDispatcher>();
    EXPECT_EQ(dispatcher->GenerateHeartBeat(), dispatcher->GenerateHeartBeat());
    const auto onTick = dispatcher->GenerateHeartBeat()->HeartBeat.Subscribe(Note("tick"));
    const MainThreadHeartBeat other(*dispatcher);
    std::unique_ptr<ITimer> timer, cancelled, again;
    OnThread([&] {
        timer = dispatcher->StartTimer(TimeSpan::FromSeconds(1), Note("timer"));
        cancelled = dispatcher->StartTimer(TimeSpan::FromSeconds(1), Note("cancelled"));
        again = dispatcher->StartTimer(TimeSpan::FromSeconds(1), Note("again"));
        auto ended = dispatcher->StartTimer(TimeSpan::FromSeconds(1), Note("ended"));
    });
    StepFrame(0.5);    // the timers begin in this frame
    OnThread([&] { cancelled->Cancel(); });
    again->RestartWithTime(1.5f);
    engine::clock.SetTimeScale(0);
    StepFrame(2);
    engine::clock.SetTimeScale(1);
    StepFrame(1);
    StepFrame(0.5);
    EXPECT_THAT(notes, ElementsAre("tick", "tick", "tick", "timer", "tick", "again"));
}

TEST_F(Dispatchers, ATimerThatEndsBeforeItsStartArrivesNeverFires) {
    const auto dispatcher = std::make_shared<MainThreadDispatcher>();
    std::unique_ptr<ITimer> timer;
    OnThread([&] { timer = dispatcher->StartTimer(TimeSpan::FromSeconds(1), Note("never")); });
    timer.reset();
    for (int i = 0; i < 3; ++i) StepFrame(1);
    EXPECT_THAT(notes, IsEmpty());
}

TEST_F(Dispatchers, AHeartbeatMayEndAtItsFirstTick) {
    const auto dispatcher = std::make_shared<MainThreadDispatcher>();
    std::unique_ptr<MainThreadHeartBeat> heartBeat;
    OnThread([&] { heartBeat = std::make_unique<MainThreadHeartBeat>(*dispatcher); });
    const auto onTick = heartBeat->HeartBeat.Subscribe([&] { Note("tick")(), heartBeat->Dispose(); });
    for (int i = 0; i < 3; ++i) StepFrame(1);
    EXPECT_THAT(notes, ElementsAre("tick"));
}

TEST_F(Dispatchers, TheMainThreadsOneLeavesTheSceneAloneWhenItEndsElsewhere) {
    auto dispatcher = std::make_shared<MainThreadDispatcher>();
    const auto driver = dispatcher->Driver();
    OnThread([&] { dispatcher.reset(); });
    EXPECT_TRUE(driver);
    StepFrame(0);
    EXPECT_FALSE(driver);
}

TEST_F(Dispatchers, ADisposedOneRefusesEverything) {
    const auto single = std::make_shared<SingleThreadDispatcher>();
    const std::shared_ptr<ThreadDispatcherBase> all[] = {std::make_shared<MainThreadDispatcher>(), single,
                                                         std::make_shared<ImmediateThreadDispatcher>(),
                                                         std::make_shared<ManualThreadDispatcher>(true)};
    for (const auto& dispatcher : all) {
        OnThread([&] {
            if (dispatcher == all[0]) dispatcher->Invoke(Note("never"));
        });
        const auto heartBeat = dispatcher->GenerateHeartBeat();
        engine::clock.Advance(0);    // the first tick of the pool is over
        dispatcher->Dispose();
        dispatcher->Dispose();
        TakeFailures();
        dispatcher->Invoke(Note("never"));
        EXPECT_EQ(dispatcher->StartTimer(TimeSpan::Zero(), Note("never")), nullptr);
        EXPECT_EQ(dispatcher->GenerateHeartBeat(), nullptr);
        EXPECT_THAT(TakeFailures(), testing::AllOf(SizeIs(3), testing::Each(testing::HasSubstr("disposed"))));
        StepFrame(1);
        EXPECT_THAT(TakeFailures(), IsEmpty());
    }
    EXPECT_THAT(notes, IsEmpty());
}

TEST_F(Dispatchers, ASingleThreadTakesOneAfterAnotherUpToItsLimit) {
    const auto dispatcher = std::make_shared<SingleThreadDispatcher>(3);
    const engine::TaskSource<> go;
    dispatcher->Invoke([&] {
        engine::Wait(go.Task(), TimeSpan::Max());
        dispatcher->Invoke(Note("inside"));
        dispatcher->WaitToFinish();
        Note("first")();
        throw std::runtime_error("ignored");
    });
    dispatcher->Invoke(Note("second"));
    dispatcher->Invoke(Note("third"));
    EXPECT_THAT(TakeFailures(), IsEmpty());
    dispatcher->Invoke(Note("dropped"));
    EXPECT_THAT(TakeFailures(), SizeIs(1));
    EXPECT_EQ(dispatcher->Count(), 1);
    go.SetResult();
    dispatcher->WaitToFinish();
    EXPECT_THAT(notes, ElementsAre("inside", "first", "second", "third"));
    dispatcher->Invoke(Note("more"));
    dispatcher->Invoke([&] { dispatcher->Dispose(); });
    dispatcher->WaitToFinish();
    EXPECT_TRUE(dispatcher->IsDisposed());
    EXPECT_THAT(notes, ElementsAre("inside", "first", "second", "third", "more"));
}

TEST_F(Dispatchers, ManyThreadsShareASingleThread) {
    const auto dispatcher = std::make_shared<SingleThreadDispatcher>(4000);
    int count = 0;    // only safe when one runs at a time
    std::vector<std::thread> threads;
    for (int i = 0; i < 4; ++i)
        threads.emplace_back([&] {
            for (int j = 0; j < 1000; ++j) dispatcher->Invoke([&] { ++count; });
        });
    for (auto& thread : threads) thread.join();
    dispatcher->Dispose();
    EXPECT_EQ(count, 4000);
}

TEST_F(Dispatchers, TimersAndHeartbeatsOfThePoolHandOverToTheDispatcher) {
    const auto dispatcher = std::make_shared<ManualThreadDispatcher>(false);
    const auto timer = dispatcher->StartTimer(TimeSpan::FromSeconds(1), Note("timer"));
    const auto heartBeat = dispatcher->GenerateHeartBeat();
    const auto onTick = heartBeat->HeartBeat.Subscribe(Note("tick"));
    engine::clock.Advance(0.95);    // one tick waits, the others didn't pile up behind it
    dispatcher->ProcessQueue();
    EXPECT_THAT(notes, ElementsAre("tick"));
    timer->RestartWithTime(1.f);
    engine::clock.Advance(0.1);
    dispatcher->Invoke([&] { dispatcher->Invoke(Note("queued meanwhile")); });
    dispatcher->ProcessQueue();
    EXPECT_THAT(notes, ElementsAre("tick", "tick", "queued meanwhile"));
    heartBeat->Dispose();
    engine::clock.Advance(5);
    dispatcher->ProcessQueue();
    EXPECT_FALSE(dispatcher->HasQueuedActions());
    EXPECT_THAT(notes, ElementsAre("tick", "tick", "queued meanwhile", "timer"));
}

TEST_F(Dispatchers, AMockTimerIsMovedByHand) {
    MockTimer timer(TimeSpan::FromSeconds(1), Note("fired"));
    const auto half = TimeSpan::FromSeconds(0.5);
    timer.FakeUpdateDelay(half);
    timer.FakeUpdateDelay(half);
    EXPECT_THAT(notes, IsEmpty());
    timer.FakeUpdateDelay(half);
    timer.FakeUpdateDelay(half);
    EXPECT_THAT(notes, SizeIs(2));
    timer.Cancel();
    timer.FakeUpdateDelay(half);
    EXPECT_THAT(TakeFailures(), ElementsAre(testing::HasSubstr("timerStopped")));
    EXPECT_THAT(notes, SizeIs(2));
}

}    // namespace
}    // namespace Vantor::Core::Util
