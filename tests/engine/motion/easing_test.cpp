/*
 * Checks the easing formulas, curves read from text, and Pace, which holds either of the two and
 * is asked for its value at a share of the way.
 */
#include "engine/motion/easing.h"

#include <gtest/gtest.h>

#include "engine/scene/fields.h"

using namespace engine;

namespace {

TEST(Easing, FollowsItsFormula) {
    // Rounded to four places, hence the tolerance: InCubic at 0.75 is 0.421875. The two ends are
    // compared exactly.
    struct {
        Easing easing;
        float quarter, half, threeQuarters;
    } cases[]{{Easing::Linear, 0.25f, 0.5f, 0.75f},          {Easing::InSine, 0.0761f, 0.2929f, 0.6173f},
              {Easing::InQuad, 0.0625f, 0.25f, 0.5625f},     {Easing::OutQuad, 0.4375f, 0.75f, 0.9375f},
              {Easing::InCubic, 0.0156f, 0.125f, 0.4219f},   {Easing::OutCubic, 0.5781f, 0.875f, 0.9844f},
              {Easing::OutBounce, 0.4727f, 0.7656f, 0.9727f}};
    for (const auto& [easing, quarter, half, threeQuarters] : cases) {
        EXPECT_NEAR(Ease(easing, 0.25f), quarter, 1e-4) << EnumName(easing);
        EXPECT_NEAR(Ease(easing, 0.5f), half, 1e-4) << EnumName(easing);
        EXPECT_NEAR(Ease(easing, 0.75f), threeQuarters, 1e-4) << EnumName(easing);
        EXPECT_EQ(Ease(easing, 0), 0);
        EXPECT_EQ(Ease(easing, 1), 1);
    }
}

TEST(Curve, IsSmoothBetweenItsKeysAndNeverBeyondThem) {
    Curve curve;
    FromField("0 0, 0.5 1.2, 1.5 1, 2 0.5", curve);
    EXPECT_EQ(curve.Length(), 2);
    EXPECT_EQ(curve.Keys()[1].value, 1.2f);
    EXPECT_EQ(curve.At(-1), 0);
    EXPECT_EQ(curve.At(0.5f), 1.2f);
    EXPECT_EQ(curve.At(3), 0.5f);
    EXPECT_NEAR(curve.At(0.25f), 0.6f, 1e-5);
    // The steepest stretch climbs 1.2 in 0.5, on average 0.024 a step, so a limit of 0.05 allows
    // for a smooth bend but not for a jump.
    for (float time = 0; time < 2; time += 0.01f) {
        EXPECT_LE(curve.At(time), 1.2f);
        EXPECT_LT(std::abs(curve.At(time + 0.01f) - curve.At(time)), 0.05f) << time;
    }
}

TEST(Pace, ReadsAnEasingOrACurve) {
    Pace pace;
    EXPECT_EQ(pace.At(0.5f), 0.75f);    // the default easing
    FromField("InQuad", pace);
    EXPECT_EQ(pace.At(0.5f), 0.25f);
    // The share is stretched over the curve's length: 0.5 of 4 is time 2, where the value is 1.
    FromField("0 0, 4 2", pace);
    EXPECT_EQ(pace.At(0.5f), 1);
    for (const char* wrong : {"", "Fast", "0 0, 0 1"}) EXPECT_THROW(FromField(wrong, pace), FieldError) << wrong;
}

}    // namespace
