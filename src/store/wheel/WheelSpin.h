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
    static Pointer SpeedUpTo(float angle);    // ticks as long as a slot's edge bends it
    Pointer SlowDownTo(float angle);          // ticks once for each edge
    static float CalcIndicatorZValue(float angleInSlot);

private:
    float _finalAngle;
    bool _isAtEdge = false;
};

}    // namespace Tessaro
