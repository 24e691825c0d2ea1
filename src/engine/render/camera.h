#pragma once
#include "engine/base/math.h"

namespace engine {

// The one camera of the client: it looks straight at the world's middle. Screen points are pixels from the lower left.
class Camera {
public:
    // Every screen up to 2:1 shows a world 13.33 units wide; wider ones keep the height of 2:1 and show more at the
    // sides.
    static constexpr float WorldWidth = 40.f / 3;

    void FitScreen(Vec2 pixels);
    float HalfHeight() const { return _halfHeight; }
    void SetHalfHeight(float units) { _halfHeight = units; }
    Vec2 ScreenSize() const { return _pixels; }
    float Aspect() const { return _pixels.x / _pixels.y; }
    Rect Visible() const;    // part of the world

    Vec2 ToWorld(Vec2 screen) const;
    Vec2 ToScreen(Vec2 world) const;
    float PixelsPerUnit() const { return _pixels.y / (2 * _halfHeight); }

private:
    Vec2 _pixels{1920, 1080};
    float _halfHeight = 3.75f;
};

inline Camera camera;

}    // namespace engine
