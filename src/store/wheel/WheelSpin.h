#pragma once

namespace Tessaro {

// The arithmetic of one spin: where the disc ends, and what the pointer does on the way. Angles are in degrees.
class WheelSpin {
public:
    static constexpr float SlotAngle = 24, TopSpeedAngle = 2160;
    static constexpr float SpeedUpSeconds = 7.2f, SlowDownSeconds = 3.6f;

    struct Pointer {
        float Tilt = 0;
        bool Ticks = false;
    };

    explicit WheelSpin(int winningIndex = 0);
    float FinalAngle() const { return _finalAngle; }
    // Both also tick for an edge that went by since the last call.
    Pointer SpeedUpTo(float angle);     // ticks as long as a slot's edge bends it
    Pointer SlowDownTo(float angle);    // ticks once for each edge
    static float CalcIndicatorZValue(float angleInSlot);

private:
    bool MeetsEdgeUntil(float angle);

    float _finalAngle, _angle = 0;
    bool _isAtEdge = false;
};

}    // namespace Tessaro
