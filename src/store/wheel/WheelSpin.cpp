#include "store/wheel/WheelSpin.h"

#include <algorithm>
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

bool IsEdgeAt(float angle) {
    const float tilt = TiltAt(angle);
    return tilt > -50 && tilt < -20;
}

}    // namespace

WheelSpin::WheelSpin(int winningIndex) : _finalAngle(static_cast<float>(winningIndex) * SlotAngle + EightTurns) {}

WheelSpin::Pointer WheelSpin::SpeedUpTo(float angle) {
    const bool meetsEdge = MeetsEdgeUntil(angle);
    return {TiltAt(angle), meetsEdge || _isAtEdge};
}

WheelSpin::Pointer WheelSpin::SlowDownTo(float angle) {
    if (angle > _finalAngle - PointerRestsForLast) return {};
    return {TiltAt(angle), MeetsEdgeUntil(angle)};
}

// Looks at every degree on the way: between two frames a whole slot may go by.
bool WheelSpin::MeetsEdgeUntil(float angle) {
    bool meetsEdge = false;
    while (_angle < angle) {
        _angle = std::min(_angle + 1, angle);
        const bool wasAtEdge = std::exchange(_isAtEdge, IsEdgeAt(_angle));
        meetsEdge |= _isAtEdge && !wasAtEdge;
    }
    return meetsEdge;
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
