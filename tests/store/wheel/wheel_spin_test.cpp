#include <gtest/gtest.h>

#include <utility>

#include "store/wheel/WheelSpin.h"

namespace tests {
namespace {

using Tessaro::WheelSpin;

TEST(WheelSpinTest, ThePointerFollowsTheSlotsEdges) {
    const std::pair<float, float> tiltAt[] = {{9.9f, 0}, {11, -5},    {13, -20}, {20, -60},
                                              {24, -10}, {25, -2.5f}, {31, 0}};
    WheelSpin spin;
    for (const auto& [angle, tilt] : tiltAt) EXPECT_FLOAT_EQ(spin.SpeedUpTo(angle).Tilt, tilt) << angle;
    EXPECT_EQ(WheelSpin(0).FinalAngle(), 2880);
    EXPECT_EQ(WheelSpin(14).FinalAngle(), 3216);
}

TEST(WheelSpinTest, TicksAtTheEdgesWhileFasterAndOnceForEachWhileSlower) {
    WheelSpin spin(0);
    const std::pair<float, bool> whileFaster[] = {{9, false}, {14, true}, {15, true}, {18, false}, {30, false}};
    for (const auto& [angle, ticks] : whileFaster) EXPECT_EQ(spin.SpeedUpTo(angle).Ticks, ticks) << angle;
    const std::pair<float, bool> whileSlower[] = {{2174, true},  {2175, false}, {2178, false}, {2182, true},
                                                  {2190, false}, {2198, true},  {2878, false}};
    for (const auto& [angle, ticks] : whileSlower) EXPECT_EQ(spin.SlowDownTo(angle).Ticks, ticks) << angle;
    EXPECT_EQ(spin.SlowDownTo(2878).Tilt, 0);
}

}    // namespace
}    // namespace tests
