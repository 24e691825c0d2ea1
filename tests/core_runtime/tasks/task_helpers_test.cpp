#include <gmock/gmock.h>

#include "core_runtime/dispatch/SingleThreadDispatcher.h"
#include "core_runtime/tasks/FrameTaskUtil.h"
#include "core_runtime/tasks/TaskUtil.h"
#include "engine/base/clock.h"
#include "engine/base/console.h"
#include "engine/base/errors.h"
#include "engine/frame.h"
#include "engine/scene/scenes.h"

namespace Vantor::Core::Tasks {
namespace {

using namespace QueloExtensions;
using engine::Task;
using engine::TaskSource;
using engine::TaskStatus;
using engine::TimeSpan;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

const auto first = std::make_exception_ptr(std::runtime_error("first")),
           second = std::make_exception_ptr(std::runtime_error("second"));

template <class T> std::string Outcome(const Task<T>& task) {
    if (task.Status() == TaskStatus::Running) return "running";
    if (task.Status() == TaskStatus::Cancelled) return "cancelled";
    std::string text;
    for (const auto& error : task.Errors()) text += (text.empty() ? "" : " ") + engine::Describe(error).message;
    if (!text.empty()) return text;
    if constexpr (std::is_same_v<T, int> || std::is_same_v<T, bool>) return std::to_string(task.Result());
    return "done";
}

class TaskHelpers : public testing::Test {
protected:
    TaskHelpers() {
        engine::clock.TakeInHand();
        _onLine =
            engine::console.Written.Subscribe([this](const engine::ConsoleLine& line) { lines.push_back(line.text); });
    }
    ~TaskHelpers() override {
        TaskUtil::Cleanup();
        engine::scenes.Clear();
        engine::clock.Release();
    }
    std::vector<std::string> lines;

private:
    engine::Subscription _onLine;
};

TEST_F(TaskHelpers, CallbacksFollowTheOutcome) {
    TaskSource<int> failed;
    failed.SetErrors({first, second});
    struct {
        Task<int> task;
        const char *callback, *forwarded;
        int calls;
    } cases[] = {{Task<int>::From(1), "7", "7", 2},
                 {Task<int>::Cancelled(), "7", "cancelled", 1},
                 {failed.Task(), "7", "first", 1}};
    for (const auto& [task, callback, forwarded, expectedCalls] : cases) {
        int calls = 0;
        const auto count = [&calls] { return ++calls, 7; };
        EXPECT_EQ(Outcome(Callback(task, count)), callback);
        EXPECT_EQ(Outcome(CallbackOrForwardErrors(task, count)), forwarded);
        EXPECT_EQ(calls, expectedCalls);
        const TaskSource<int> target, finished;
        finished.SetResult(5);
        EXPECT_EQ(Outcome(CallbackAndForwardErrors(task, target, [] { return Task<int>::From(7); })), forwarded);
        EXPECT_EQ(Outcome(CallbackOrForwardErrors(task, finished, count)), "5");
    }
}

TEST_F(TaskHelpers, CallbacksMayReturnNothingAValueOrATask) {
    const auto task = Task<int>::From(1);
    const Task<> nothing = Callback(task, [](const Task<int>& done) { EXPECT_EQ(done.Result(), 1); });
    const Task<> inner = Callback(task, [] { return Task<>::Cancelled(); });
    const Task<int> failing = Callback(task, []() -> int { throw std::runtime_error("thrown"); });
    const Task<bool> target = CallbackOrForwardErrors(task, TaskSource<bool>(), [] {});
    EXPECT_EQ(Outcome(nothing) + " " + Outcome(inner) + " " + Outcome(failing) + " " + Outcome(target),
              "done cancelled thrown 1");
    EXPECT_THROW(MarshalResults(TaskSource<>(), TaskSource<>().Task()), std::logic_error);
}

TEST_F(TaskHelpers, LoggedFailuresCountAsSeen) {
    CallbackOrLogErrors(Task<>::Failed(first), /*logger=*/nullptr, "text", [] {}).Status();
    CallbackOrLogErrors(Task<>::Done(), /*logger=*/nullptr, "text", [] {
        throw std::runtime_error("thrown");
    }).Status();
    LogIfAnyErrors(Task<>::Failed(first), /*logger=*/nullptr, "text").Status();
    LogIfAnyErrors(Task<int>::Failed(first), /*logger=*/nullptr, "text").Status();
    EXPECT_THAT(lines, IsEmpty());
    CallbackOrForwardErrors(Task<>::Failed(first), [] {}).Status();
    EXPECT_THAT(lines, SizeIs(1));
}

TEST_F(TaskHelpers, AnUnsuccessfulResultSkipsTheCallback) {
    using Util::Result;
    const auto good = Task<Result<>>::From(Result<>::Success()),
               bad = Task<Result<>>::From(Result<>::Error(std::string("no")));
    int calls = 0;
    const auto count = [&calls] { ++calls; };
    const auto countLater = [&calls] { return ++calls, Task<>::Done(); };
    EXPECT_EQ(Outcome(CallbackOrLogIfUnsuccessful(bad, /*logger=*/nullptr, "", count)), "0");
    EXPECT_EQ(Outcome(CallbackOrLogIfUnsuccessful(bad, /*logger=*/nullptr, "", countLater)), "0");
    EXPECT_EQ(calls, 0);
    EXPECT_TRUE(bad.Result().IsErrorChecked());
    EXPECT_EQ(Outcome(CallbackOrLogIfUnsuccessful(good, /*logger=*/nullptr, "", count)), "1");
    EXPECT_EQ(Outcome(CallbackOrLogIfUnsuccessful(good, /*logger=*/nullptr, "", TaskSource<bool>(), countLater)), "1");
    EXPECT_EQ(calls, 2);
    bad.Result().ResetErrorCheck();
    EXPECT_EQ(LogIfAnyErrors(bad, /*logger=*/nullptr, "").Result(), bad.Result());
    EXPECT_TRUE(bad.Result().IsErrorChecked());
}

TEST_F(TaskHelpers, ATimeOutEndsTheWaitOnce) {
    struct {
        double limit, endsAt, forcedAt;    // 0 is never
        const char* expected;
    } cases[] = {{2, 1, 0, "1 ended done"},
                 {2, 3, 0, "2 timed out cancelled"},
                 {0, 3, 0, "3 ended done"},
                 {9, 0, 1, "1 timed out cancelled"}};
    for (const auto& [limit, endsAt, forcedAt, expected] : cases) {
        const TaskSource<> work;
        const engine::CancellationSource force;
        std::string calls;
        const double start = engine::clock.RealTime();
        const auto ended = CallbackWithTimeout(
            work.Task(),
            [&](const Task<>&, bool timedOut) {
                calls += std::to_string(std::lround(engine::clock.RealTime() - start)) +
                         (timedOut ? " timed out " : " ended ");
            },
            TimeSpan::FromSeconds(limit), /*dispatcher=*/nullptr, force.Token());
        for (int second = 1; second <= 4; ++second) {
            engine::StepFrame(1);
            engine::StepFrame(0);    // brings the end of a delay from the pool to this thread
            if (second == endsAt) work.SetResult();
            if (second == forcedAt) force.Cancel();
        }
        EXPECT_EQ(calls + Outcome(ended), expected);
    }
}

TEST_F(TaskHelpers, AValueInTimeOrNone) {
    const auto value = std::make_shared<int>(5);
    using Value = std::shared_ptr<int>;
    const engine::CancellationSource work;
    EXPECT_EQ(WithTimeout(Task<Value>::From(value), TimeSpan::Zero()).Result().Value(), value);
    EXPECT_TRUE(WithTimeout(Task<Value>::From(nullptr), TimeSpan::FromSeconds(1)).Result().IsEmpty());
    EXPECT_EQ(WithTimeoutStruct(Task<int>::From(5), TimeSpan::FromSeconds(1)).Result(), 5);
    EXPECT_EQ(Outcome(WithTimeout(Task<Value>::From(value), TimeSpan::FromSeconds(-1))), "wrong timeout: -00:00:01");
    EXPECT_FALSE(work.IsCancelled());
    EXPECT_TRUE(WithTimeout(TaskSource<Value>().Task(), TimeSpan::Zero(), work).Result().IsEmpty());
    EXPECT_TRUE(work.IsCancelled());
    const TaskSource<int> never;
    const auto late = Timeout(never.Task(), TimeSpan::FromSeconds(1)),
               failed = Timeout(Task<int>::Failed(first), TimeSpan::FromSeconds(1));
    engine::StepFrame(1);
    engine::StepFrame(0);
    EXPECT_EQ(Outcome(late), "cancelled");
    EXPECT_EQ(Outcome(failed.Result()), "first");
}

TEST_F(TaskHelpers, ADelayEndsOnItsDispatcher) {
    const auto dispatcher = std::make_shared<Util::SingleThreadDispatcher>();
    const engine::CancellationSource source;
    std::atomic<int> inside = 0;
    // Invoke runs it at once only on the dispatcher's thread.
    for (const auto& delay : {TaskUtil::Delay(TimeSpan::FromSeconds(1), dispatcher),
                              TaskUtil::Delay(TimeSpan::Max(), source.Token(), dispatcher)})
        delay.WhenDone([&] { dispatcher->Invoke([&] { ++inside; }); });
    source.Cancel();
    engine::clock.Advance(1);
    EXPECT_EQ(inside, 2);
    dispatcher->Dispose();
    const auto after = TaskUtil::Delay(TimeSpan::FromSeconds(1), dispatcher);
    engine::clock.Advance(1);
    EXPECT_TRUE(after.IsCompleted());
}

TEST_F(TaskHelpers, TheFirstOrAllOfSeveral) {
    const TaskSource<int> a, b;
    const std::vector both{a.Task(), b.Task()};
    const auto any = TaskUtil::WhenAny(both);
    const auto all = TaskUtil::WhenAll(both);
    b.SetResult(2);
    EXPECT_EQ(any.Result(), b.Task());
    EXPECT_FALSE(all.IsDone());
    a.SetResult(1);
    EXPECT_THAT(all.Result(), ElementsAre(1, 2));
    EXPECT_THROW((void)TaskUtil::WhenAny(std::vector<Task<>>()), std::invalid_argument);
    EXPECT_TRUE(TaskUtil::WhenAll(std::vector<Task<int>>()).IsCompleted());
    const auto failed = Task<>::Failed(first), alsoFailed = Task<>::Failed(second), cancelled = Task<>::Cancelled();
    EXPECT_EQ(Outcome(TaskUtil::WhenAll({cancelled, failed, alsoFailed})), "first second");
    EXPECT_EQ(Outcome(TaskUtil::WhenAll({cancelled, Task<>::Done()})), "cancelled");
}

TEST_F(TaskHelpers, ALockRunsOneAfterAnother) {
    TaskLock lock;
    std::vector<std::string> steps;
    const auto work = [&](std::string name, const TaskSource<int>& source) {
        auto task = lock.Lock([&steps, name, source] { return steps.push_back(name), source.Task(); });
        task.WhenDone([&steps, name] { steps.push_back(name + " told"); });
        return task;
    };
    const TaskSource<int> a, c;
    std::optional<TaskSource<int>> b;
    b.emplace();
    const auto first = work("a", a), second = work("b", *b), third = work("c", c);
    const auto broken = lock.Lock([]() -> Task<> { throw std::runtime_error("thrown"); });
    EXPECT_THAT(steps, ElementsAre("a"));
    a.SetError(std::make_exception_ptr(std::runtime_error("failed")));
    EXPECT_THAT(steps, ElementsAre("a", "a told", "b"));
    b.reset();    // dropped without an outcome
    EXPECT_THAT(steps, ElementsAre("a", "a told", "b", "c"));
    c.SetResult(3);
    EXPECT_EQ(Outcome(first) + " " + Outcome(second) + " " + Outcome(third) + " " + Outcome(broken),
              "failed running 3 thrown");
    EXPECT_TRUE(lock.Lock([] { return Task<>::Done(); }).IsCompleted());
}

TEST_F(TaskHelpers, ALockIsSharedByThreads) {
    TaskLock lock;
    int count = 0;    // only safe when one runs at a time
    std::vector<std::thread> threads;
    std::atomic<int> ended = 0;
    for (int i = 0; i < 4; ++i)
        threads.emplace_back([&] {
            for (int j = 0; j < 500; ++j)
                lock.Lock([&] { return engine::StartOnPool([&] { ++count; }); }).WhenDone([&] { ++ended; });
        });
    for (auto& thread : threads) thread.join();
    while (ended < 2000) std::this_thread::yield();
    EXPECT_EQ(count, 2000);
}

TEST_F(TaskHelpers, ExclusiveWorkIsCountedByItsId) {
    std::vector<TaskSource<>> sources(TaskUtil::MaxExclusiveTasks);
    std::vector<Task<>> tasks;
    const auto run = [&](int id, const TaskSource<>& source) {
        return TaskUtil::RunExclusively([source] { return source.Task(); }, std::to_string(id));
    };
    for (int i = 0; i < TaskUtil::MaxExclusiveTasks; ++i) tasks.push_back(run(i, sources[i]));
    const TaskSource<> more;
    more.SetResult();
    const auto behind = run(0, more);
    EXPECT_FALSE(behind.IsDone());
    EXPECT_EQ(Outcome(run(-1, more)), "Too many exclusive tasks are created 256");
    sources[0].SetResult();
    EXPECT_TRUE(behind.IsCompleted());
    EXPECT_EQ(Outcome(run(-1, more)), "done");
}

engine::Routine ThreeSteps(std::vector<int>& steps, bool breaks) {
    for (int i = 1; i <= 3; ++i) {
        steps.push_back(i);
        if (i == 3 && breaks) throw std::runtime_error("third");
        co_await engine::NextFrame();
    }
}

TEST_F(TaskHelpers, FrameRoutinesRunAsTasks) {
    std::vector<int> steps, brokenSteps, cancelledSteps;
    const engine::CancellationSource source;
    const auto whole = FrameTaskUtil::RunFrameRoutine(ThreeSteps(steps, /*breaks=*/false));
    const auto broken = FrameTaskUtil::RunFrameRoutine(ThreeSteps(brokenSteps, /*breaks=*/true));
    const auto cancelled = FrameTaskUtil::RunFrameRoutine(ThreeSteps(cancelledSteps, /*breaks=*/false), source.Token());
    engine::StepFrame(0.1);
    source.Cancel();
    for (int i = 0; i < 3; ++i) engine::StepFrame(0.1);
    EXPECT_EQ(Outcome(whole) + " " + Outcome(broken) + " " + Outcome(cancelled), "done third cancelled");
    EXPECT_THAT(cancelledSteps, ElementsAre(1, 2));

    std::vector<Task<>> tasks;
    const TaskSource<> never;
    for (int i = 0; i < FrameTaskUtil::MaxFrameRoutines; ++i)
        FrameTaskUtil::ToFrameRoutine(never.Task(), TimeSpan::FromSeconds(2));
    EXPECT_EQ(Outcome(FrameTaskUtil::RunFrameRoutine(ThreeSteps(steps, /*breaks=*/false))),
              "Too many frame routines are created.");
    engine::StepFrame(2);
    EXPECT_EQ(Outcome(FrameTaskUtil::RunFrameRoutine(ThreeSteps(steps, /*breaks=*/false))),
              "Too many frame routines are created.");
    engine::StepFrame(0.1);
    EXPECT_EQ(Outcome(FrameTaskUtil::RunFrameRoutine(ThreeSteps(steps, /*breaks=*/false))), "running");
}

engine::Routine WaitLong(std::vector<int>& steps) {
    {
        const auto isOver = std::make_unique<bool>(false);
        const bool* flag = isOver.get();
        co_await engine::Until([&flag] { return *flag; });
    }
    steps.push_back(1);
    FrameTaskUtil::PumpFrameRoutines();    // leaves out the routine that calls it
    co_await engine::Seconds{100};
    steps.push_back(2);
}

TEST_F(TaskHelpers, APumpTakesFrameRoutinesOneStepOn) {
    std::vector<int> steps;
    const auto task = FrameTaskUtil::RunFrameRoutine(WaitLong(steps));
    FrameTaskUtil::PumpFrameRoutines();
    EXPECT_THAT(steps, ElementsAre(1));
    FrameTaskUtil::PumpFrameRoutines();
    EXPECT_EQ(Outcome(task), "done");
    engine::StepFrame(0.1);
    EXPECT_THAT(steps, ElementsAre(1, 2));
}

TEST_F(TaskHelpers, FrameRoutinesThatAreGivenUpHoldNothing) {
    std::vector<int> steps;
    const engine::CancellationSource early, never;
    for (int i = 0; i < FrameTaskUtil::MaxFrameRoutines; ++i)
        engine::ReportIfFails(FrameTaskUtil::RunFrameRoutine(WaitLong(steps), early.Token()));
    early.Cancel();
    const auto task = FrameTaskUtil::RunFrameRoutine(WaitLong(steps), never.Token());
    EXPECT_EQ(Outcome(task), "running");
    const auto held = std::make_shared<int>();
    task.WhenDone([held] {});
    FrameTaskUtil::Cleanup();
    EXPECT_EQ(held.use_count(), 1);
}

}    // namespace
}    // namespace Vantor::Core::Tasks
