#include "engine/async/pool.h"

#include <gmock/gmock.h>

#include <atomic>
#include <latch>

#include "engine/base/clock.h"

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
    std::vector<double> calls;    // one runs at a time while the clock is in hand
    const auto note = [&] { calls.push_back(clock.RealTime()); };
    PoolTimer once(Seconds(2), note);
    PoolTimer often(Seconds(0), Seconds(1.5), note);
    PoolTimer stopped(Seconds(1), note);
    PoolTimer never(TimeSpan::Max(), note);
    stopped.Stop();
    clock.Advance(1.4);
    EXPECT_THAT(calls, ElementsAre(0));
    clock.Advance(1.7);
    EXPECT_THAT(calls, ElementsAre(0, 1.5, 2, 3));
    EXPECT_DOUBLE_EQ(clock.RealTime(), 3.1);
    often = {};
    clock.Advance(100);
    EXPECT_EQ(calls.size(), 4u);
}

TEST_F(Pool, WhatOneCallStartsIsSeenByTheSameAdvance) {
    Task<> last = Task<>::Done();
    const auto waitOften = [](TimeSpan each, int times) -> Task<> {
        while (times-- > 0) co_await Delay(each);
    };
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
    source.CancelAfter(Seconds(1.5));
    source.CancelAfter(Seconds(2));
    clock.Advance(1.9);
    EXPECT_FALSE(source.IsCancelled());
    clock.Advance(5);
    EXPECT_EQ(delays[0].Status(), TaskStatus::Completed);
    EXPECT_EQ(delays[1].Status(), TaskStatus::Cancelled);
    EXPECT_EQ(delays[2].Status(), TaskStatus::Cancelled);
    EXPECT_EQ(Delay(Seconds(1), source.Token()).Status(), TaskStatus::Cancelled);
}

}  // namespace
}  // namespace engine
