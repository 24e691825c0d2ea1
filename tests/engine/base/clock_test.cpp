/*
 * Checks the one shared clock, driven by hand and released again. Each test that takes it in hand
 * must release it, or the next would find it standing still.
 */
#include "engine/base/clock.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <atomic>
#include <thread>

namespace engine {
namespace {

TEST(Clock, MovesByHandAlone) {
    clock.TakeInHand(DateTime(2026, 3, 1, 9, 0, 0, 0, DateKind::Utc));
    clock.Advance(90.5);
    EXPECT_EQ(clock.RealTime(), 90.5);
    EXPECT_EQ(clock.UtcNow(), DateTime(2026, 3, 1, 9, 1, 30, 500));
    clock.SetUtcNow(DateTime(2020, 1, 1, 0, 0, 0, 0, DateKind::Utc));    // somebody sets the wall clock back
    clock.Advance(1);
    EXPECT_EQ(clock.RealTime(), 91.5);
    // One second after the start of 2020: setting the wall clock moves UtcNow but leaves RealTime
    // alone.
    EXPECT_EQ(clock.UnixMilliseconds(), 1577836801000);
    clock.Release();
    EXPECT_LT(clock.RealTime(), 60);
    EXPECT_GT(clock.UtcNow(), DateTime(2024, 1, 1));
}

TEST(Clock, StartsAnewWithoutGoingBelowZero) {
    // Starts at zero, so only a negative reading can change it. One thread alone writes it, so the
    // separate load and store lose nothing.
    std::atomic<double> earliest = 0;
    const std::jthread reader([&](const std::stop_token& end) {
        while (!end.stop_requested()) earliest = std::min(earliest.load(), clock.RealTime());
    });
    for (int times = 0; times < 100'000; ++times) clock.Release();
    EXPECT_EQ(earliest, 0);
}

TEST(Clock, GameTimeIsScaledAndNeverJumps) {
    clock.TakeInHand();
    clock.SetTimeScale(0.5);
    clock.NextFrame(0.5);
    clock.NextFrame(30);    // the machine was busy
    // The first frame adds 0.5 * 0.5 = 0.25. The second adds 0.5 instead of 15, while unscaled
    // time takes the full 30 seconds.
    EXPECT_EQ(clock.Time(), 0.75);
    EXPECT_EQ(clock.Delta(), 0.5);
    EXPECT_EQ(clock.UnscaledTime(), 30.5);
    clock.SetTimeScale(0);
    clock.NextFrame(1);
    EXPECT_EQ(clock.Time(), 0.75);
    EXPECT_EQ(clock.FrameCount(), 3);
    clock.Release();
    clock.NextFrame(0.5);
    // Release has also put game time back to zero and the scale back to 1.
    EXPECT_EQ(clock.Time(), 0.5);
}

}    // namespace
}    // namespace engine
