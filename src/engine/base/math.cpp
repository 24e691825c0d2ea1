#include "engine/base/math.h"

#include <cmath>
#include <numbers>

namespace engine {

float Length(Vec2 v) { return std::hypot(v.x, v.y); }
float Length(Vec3 v) { return std::hypot(v.x, v.y, v.z); }

Quaternion operator*(const Quaternion& a, const Quaternion& b) {
    return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y + a.y * b.w + a.z * b.x - a.x * b.z,
            a.w * b.z + a.z * b.w + a.x * b.y - a.y * b.x, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}

Quaternion Quaternion::FromAngles(Vec3 degrees) {
    const auto half = [](float angle) { return angle * std::numbers::pi / 360; };
    const auto sine = [&](float angle) { return static_cast<float>(std::sin(half(angle))); };
    const auto cosine = [&](float angle) { return static_cast<float>(std::cos(half(angle))); };
    const Quaternion x{sine(degrees.x), 0, 0, cosine(degrees.x)};
    const Quaternion y{0, sine(degrees.y), 0, cosine(degrees.y)};
    const Quaternion z{0, 0, sine(degrees.z), cosine(degrees.z)};
    return y * x * z;
}

Vec3 Quaternion::ToAngles() const {
    const auto degrees = [](double radians) {
        const float angle = static_cast<float>(radians * 180 / std::numbers::pi);
        const float whole = angle < 0 ? angle + 360 : angle;
        return whole < 360 ? whole : 0;    // a tiny negative angle rounds up to the full turn
    };
    const double a = x, b = y, c = z, d = w;
    const double sine = 2 * (d * a - b * c);
    // Gimbal lock: y and z turn about the same axis, so all of it counts as y.
    if (std::abs(sine) > 0.999999)
        return {degrees(std::copysign(std::numbers::pi / 2, sine)),
                degrees(std::atan2(2 * (d * b - a * c), 1 - 2 * (b * b + c * c))), 0};
    return {degrees(std::asin(sine)), degrees(std::atan2(2 * (a * c + d * b), 1 - 2 * (a * a + b * b))),
            degrees(std::atan2(2 * (a * b + d * c), 1 - 2 * (a * a + c * c)))};
}

Vec3 Quaternion::Turn(Vec3 v) const {
    const Quaternion turned = *this * Quaternion{v.x, v.y, v.z, 0} * Inverse();
    return {turned.x, turned.y, turned.z};
}

}    // namespace engine
