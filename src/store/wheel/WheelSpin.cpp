#include "store/wheel/WheelSpin.h"

#include <cmath>
#include <iterator>
#include <utility>

namespace Tessaro {
namespace {

constexpr float EightTurns = 2880;
constexpr float PointerRestsUntil = 10, PointerRestsForLast = 3;

struct TiltPoint {
    float angle, tilt;
};
constexpr TiltPoint PointerTilts[] = {{0, -10},  {2, 5},    {4, 0},    {10, 0},   {12, -10}, {14, -30},
                                      {16, -50}, {18, -58}, {20, -60}, {22, -30}, {24, -10}};

float TiltAt(float angle) {
    return angle < PointerRestsUntil ? 0 : WheelSpin::CalcIndicatorZValue(std::fmod(angle, WheelSpin::SlotAngle));
}

bool IsEdge(float tilt) { return tilt > -50 && tilt < -20; }

}    // namespace

WheelSpin::WheelSpin(int winningIndex) : _finalAngle(static_cast<float>(winningIndex) * SlotAngle + EightTurns) {}

WheelSpin::Pointer WheelSpin::SpeedUpTo(float angle) {
    const float tilt = TiltAt(angle);
    return {tilt, IsEdge(tilt)};
}

WheelSpin::Pointer WheelSpin::SlowDownTo(float angle) {
    if (angle > _finalAngle - PointerRestsForLast) return {};
    const float tilt = TiltAt(angle);
    const bool wasAtEdge = std::exchange(_isAtEdge, IsEdge(tilt));
    return {tilt, _isAtEdge && !wasAtEdge};
}

float WheelSpin::CalcIndicatorZValue(float angleInSlot) {
    for (std::size_t i = 1; i < std::size(PointerTilts); ++i) {
        const TiltPoint from = PointerTilts[i - 1], to = PointerTilts[i];
        if (angleInSlot <= to.angle)
            return std::lerp(from.tilt, to.tilt, (angleInSlot - from.angle) / (to.angle - from.angle));
    }
    return 0;
}

}    // namespace Tessaro
