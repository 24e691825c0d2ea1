#include "engine/render/camera.h"

namespace engine {

void Camera::FitScreen(Vec2 pixels) {
    if (pixels.x <= 0 || pixels.y <= 0) return;    // a minimised window
    _pixels = pixels;
    _halfHeight = WorldWidth / std::min(Aspect(), 2.f) / 2;
}

Rect Camera::Visible() const {
    const Vec2 half{_halfHeight * Aspect(), _halfHeight};
    return {-half.x, -half.y, 2 * half.x, 2 * half.y};
}

Vec2 Camera::ToWorld(Vec2 screen) const { return (screen - _pixels * 0.5f) * (1 / PixelsPerUnit()); }
Vec2 Camera::ToScreen(Vec2 world) const { return world * PixelsPerUnit() + _pixels * 0.5f; }

}    // namespace engine
