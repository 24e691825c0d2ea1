#include "engine/base/matrix.h"

#include <cmath>

namespace engine {

namespace {

float Dot(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
Vec3 Cross(Vec3 a, Vec3 b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }

// A unit vector perpendicular to both, or to the longer one when they are parallel.
Vec3 Upright(Vec3 a, Vec3 b) {
    Vec3 upright = Cross(a, b);
    if (Length(upright) == 0) {
        const Vec3 longer = Length(a) > Length(b) ? a : b;
        upright = Cross(longer, std::abs(longer.x) < Length(longer) / 2 ? Vec3(1, 0) : Vec3(0, 1));
    }
    const float length = Length(upright);
    return length == 0 ? Vec3() : upright * (1 / length);
}

}    // namespace

Matrix Matrix::From(Vec3 position, const Quaternion& rotation, Vec3 scale) {
    return {rotation.Turn({scale.x, 0, 0}), rotation.Turn({0, scale.y, 0}), rotation.Turn({0, 0, scale.z}), position};
}

Matrix Matrix::Inverse() const {
    // An axis of length 0 gets a substitute to compute with, and its row stays 0.
    const bool hasX = Length(x) > 0, hasY = Length(y) > 0, hasZ = Length(z) > 0;
    Vec3 a = x, b = y, c = z;
    if (!hasX) a = Upright(b, c);
    if (!hasY) b = Upright(c, a);
    if (!hasZ) c = Upright(a, b);
    const float volume = Dot(a, Cross(b, c));
    const float factor = volume == 0 ? 0 : 1 / volume;
    const Vec3 rowX = Cross(b, c) * (hasX ? factor : 0);
    const Vec3 rowY = Cross(c, a) * (hasY ? factor : 0);
    const Vec3 rowZ = Cross(a, b) * (hasZ ? factor : 0);
    Matrix inverse{{rowX.x, rowY.x, rowZ.x}, {rowX.y, rowY.y, rowZ.y}, {rowX.z, rowY.z, rowZ.z}, {}};
    inverse.origin = inverse.Direction(origin) * -1;
    return inverse;
}

std::optional<Vec2> Matrix::Under(Vec2 point) const {
    const float determinant = x.x * y.y - y.x * x.y;
    if (determinant == 0) return {};
    const Vec2 way = point - origin.XY();
    return Vec2{way.x * y.y - way.y * y.x, way.y * x.x - way.x * x.y} * (1 / determinant);
}

Matrix operator*(const Matrix& outer, const Matrix& inner) {
    return {outer.Direction(inner.x), outer.Direction(inner.y), outer.Direction(inner.z), outer.Point(inner.origin)};
}

}    // namespace engine
