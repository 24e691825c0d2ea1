/*
 * Tests the thread pool with its timers, delays and waits, and the cancellation that cuts them
 * short. The fixture takes the clock in hand, so time stands still until Advance moves it, and
 * Advance also waits for the pool calls that fall due. The PoolThreads tests leave the clock alone
 * and therefore wait for real, with generous limits. The last test needs no clock and looks at
 * cancellation by itself.
 */
#include "engine/async/pool.h"

#include <gmock/gmock.h>

#include <atomic>
#include <latch>

#include "engine/async/pool_patience.h"
#include "engine/base/clock.h"
#include "tests/support/wait.h"

namespace engine {
namespace {

using testing::ElementsAre;

class Pool : public testing::Test {
protected:
    Pool() { clock.TakeInHand(); }
    ~Pool() override { clock.Release(); }

    TimeSpan Seconds(double seconds) { return TimeSpan::FromSeconds(seconds); }
};

TEST_F(Pool, TimersFireWhenTheClockPassesTheirMoments) {
    std::vector<double> calls;    // calls run one at a time while a test steps the clock
    const auto note = [&] { calls.push_back(clock.RealTime()); };
    PoolTimer once(Seconds(2), note);
    PoolTimer often(Seconds(0), Seconds(1.5), note);
    PoolTimer stopped(Seconds(1), note);
    PoolTimer never(TimeSpan::Max(), note);
    stopped.Stop();
    clock.Advance(1.4);
    EXPECT_THAT(calls, ElementsAre(0));
    // Goes from 1.4 to 3.1. The repeating timer is due at 0, 1.5 and 3 and the single one at 2, so
    // the calls come in order of time, and each reads its own moment from the clock instead of the
    // 3.1 at the end.
    clock.Advance(1.7);
    EXPECT_THAT(calls, ElementsAre(0, 1.5, 2, 3));
    EXPECT_DOUBLE_EQ(clock.RealTime(), 3.1);
    // Assigning an empty timer ends the old one, so the next 100 seconds add nothing to the four
    // calls.
    often = {};
    clock.Advance(100);
    EXPECT_EQ(calls.size(), 4u);
}

TEST_F(Pool, ATimerMayBeOverdueWhenTheClockIsTakenInHand) {
    clock.Release();
    PoolTimer timer(TimeSpan(1), Seconds(100), [] {});
    clock.TakeInHand();
    EXPECT_NO_THROW(clock.Advance(0));
}

TEST_F(Pool, WhatOneCallStartsIsSeenByTheSameAdvance) {
    Task<> last = Task<>::Done();
    const auto waitOften = [](TimeSpan each, int times) -> Task<> {
        while (times-- > 0) co_await Delay(each);
    };
    // Each of the five delays begins when the one before has ended, partly in the middle of an
    // Advance. Going to 4.9 must therefore run four of them in turn, and the last 0.1 ends the
    // fifth.
    RunOnPool([&] { last = waitOften(Seconds(1), 5); });
    clock.Advance(4.9);
    EXPECT_FALSE(last.IsDone());
    clock.Advance(0.1);
    EXPECT_TRUE(last.IsCompleted());
}

TEST_F(Pool, ADelayEndsWithItsToken) {
    CancellationSource source;
    const Task<> delays[] = {Delay(Seconds(1), source.Token()), Delay(Seconds(3), source.Token()),
                             Delay(TimeSpan::Max(), source.Token())};
    clock.Advance(2);
    // At 2 seconds the first delay is over and keeps its outcome. The other two are cut off, and a
    // delay begun with a cancelled token is cancelled from the start.
    source.Cancel();
    EXPECT_EQ(delays[0].Status(), TaskStatus::Completed);
    EXPECT_EQ(delays[1].Status(), TaskStatus::Cancelled);
    EXPECT_EQ(delays[2].Status(), TaskStatus::Cancelled);
    EXPECT_EQ(Delay(Seconds(1), source.Token()).Status(), TaskStatus::Cancelled);
}

TEST_F(Pool, AWaitOnAPoolThreadGoesByTheClock) {
    TaskSource<> answer;
    std::atomic<int> inTime = 0, tooLate = 0;
    const auto wait = [&](double limit) {
        // `limit` is captured by value because the call runs on the pool after `wait` has
        // returned.
        RunOnPool([&, limit] { ++(Wait(answer.Task(), Seconds(limit)) ? inTime : tooLate); });
    };
    // Fifteen calls wait for up to 5 seconds and five for 1. Advancing by 2 lets just the five run
    // out; the answer then frees the fifteen, and Advance(0) gives them time to count themselves.
    for (int i = 0; i < 20; ++i) wait(i < 15 ? 5 : 1);    // more than the pool has threads: new ones take over
    clock.Advance(2);
    EXPECT_EQ(tooLate, 5);
    EXPECT_EQ(inTime, 0);
    answer.SetResult();
    clock.Advance(0);
    EXPECT_EQ(inTime, 15);
    EXPECT_FALSE(Wait(TaskSource<>().Task(), Seconds(0.01)));    // the main thread waits by the system's clock
}

TEST_F(Pool, ACallThatWaitsForTheMainThreadDoesNotHangTheClock) {
    std::latch frame(1);
    std::atomic<bool> isDone = false;
    PoolTimer timer(Seconds(1), [&] {
        mainThread.Post([&] { frame.count_down(); });
        frame.wait();
        isDone = true;
    });
    // The timer's call waits for something the main thread must run, but that thread is inside
    // Advance. With the patience cut to 50 milliseconds Advance soon gives up on the call and
    // returns, still at the right time. The old value is put back for later tests.
    const auto patience = poolPatience.exchange(std::chrono::milliseconds(50));
    clock.Advance(2);
    poolPatience = patience;
    EXPECT_EQ(clock.RealTime(), 2);
    EXPECT_FALSE(isDone);
    EXPECT_TRUE(tests::WaitUntil([&] { return isDone.load(); }));
}

TEST(PoolThreads, TimersGoByTheSystemsTimeOutsideOfTests) {
    const auto calls = std::make_shared<std::atomic<int>>(0);    // a call under way may outlast the test
    PoolTimer timer(TimeSpan::FromMilliseconds(1), TimeSpan::FromMilliseconds(1), [calls] { ++*calls; });
    EXPECT_TRUE(tests::WaitUntil([&] { return *calls >= 3; }));
    timer.Stop();
    EXPECT_TRUE(Wait(Delay(TimeSpan::FromMilliseconds(1)), TimeSpan::FromSeconds(20)));
}

TEST(PoolThreads, WorkGivesATask) {
    EXPECT_TRUE(Wait(StartOnPool([] {}), TimeSpan::FromSeconds(20)));
    const Task<int> failing = StartOnPool([]() -> int { throw std::runtime_error("work"); });
    // Wait tells whether the task has ended, not whether it went well, so it is true for a failure
    // too.
    ASSERT_TRUE(Wait(failing, TimeSpan::FromSeconds(20)));
    EXPECT_THROW(failing.Result(), std::runtime_error);

    std::atomic<bool> onPool = false;
    WhenDoneOnPool(Task<>::Done(), [&] { onPool = !mainThread.IsCurrent(); });
    EXPECT_TRUE(tests::WaitUntil([&] { return onPool.load(); }));
}

TEST(Cancellation, RunsEachActionOnce) {
    CancellationSource source;
    const CancellationToken token = source.Token();
    std::vector<int> order;
    const Subscription first = token.WhenCancelled([&] {
        // Cancelling again from within an action must not start the actions over, and its
        // exception must not keep the third from running. The second was unsubscribed, and the one
        // added after the cancellation runs at once, hence 1, 3, 4.
        order.push_back(1);
        source.Cancel();
        throw std::runtime_error("an action");
    });
    Subscription ended = token.WhenCancelled([&] { order.push_back(2); });
    const Subscription last = token.WhenCancelled([&] { order.push_back(3); });
    ended.Cancel();
    EXPECT_FALSE(token.IsCancelled());
    source.Cancel();
    const Subscription late = token.WhenCancelled([&] { order.push_back(4); });
    EXPECT_THAT(order, ElementsAre(1, 3, 4));
    EXPECT_TRUE(token.IsCancelled());
    EXPECT_FALSE(CancellationToken().IsCancelled());

    std::atomic<int> calls = 0;
    for (int round = 0; round < 200; ++round) {
        CancellationSource raced;
        std::thread canceller([&] { raced.Cancel(); });
        const Subscription action = raced.Token().WhenCancelled([&] { ++calls; });
        // The action may be added before, during or after the cancellation, and must run exactly
        // once in each case. Joining first matters: `action` ends with the round, and its
        // subscription has to last until the other thread is through.
        canceller.join();
    }
    EXPECT_EQ(calls, 200);
}

}    // namespace
}    // namespace engine
