#include "engine/base/math.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Quaternion, GivesItsAnglesBackAndTurns) {
    const Vec3 cases[] = {{0, 0, 0},       {0, 0, 90},  {0, 0, 270},  {10, 20, 30},
                          {300, 200, 100}, {90, 40, 0}, {270, 40, 0}, {0, 180, 0}};
    for (const Vec3 angles : cases) {
        const Quaternion turn = Quaternion::FromAngles(angles);
        const Vec3 back = turn.ToAngles();
        // Other angles may stand for the same turn.
        const Vec3 v{1, 2, 3}, difference = Quaternion::FromAngles(back).Turn(v) - turn.Turn(v);
        EXPECT_LT(Length(difference), 1e-4) << angles.x << ' ' << angles.y << ' ' << angles.z;
        for (const float angle : {back.x, back.y, back.z}) EXPECT_TRUE(angle >= 0 && angle < 360);
        EXPECT_LT(Length(turn.Inverse().Turn(turn.Turn(v)) - v), 1e-4);
    }
    EXPECT_NEAR(Quaternion::FromAngles({0, 0, -90}).ToAngles().z, 270, 1e-3);
    EXPECT_LT(Length(Quaternion::FromAngles({0, 0, 90}).Turn({1, 0, 0}) - Vec3(0, 1, 0)), 1e-6);
    // About z first, then x, then y.
    EXPECT_LT(Length(Quaternion::FromAngles({90, 90, 90}).Turn({1, 0, 0}) - Vec3(1, 0, 0)), 1e-6);
}

}    // namespace
}    // namespace engine
