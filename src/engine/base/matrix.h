#pragma once
#include <optional>

#include "engine/base/math.h"

namespace engine {

// Where a node stands: three axes and an origin.
struct Matrix {
    Vec3 x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1}, origin;

    static Matrix From(Vec3 position, const Quaternion& rotation, Vec3 scale);
    Vec3 Point(Vec3 p) const { return x * p.x + y * p.y + z * p.z + origin; }
    Vec3 Direction(Vec3 v) const { return x * v.x + y * v.y + z * v.z; }
    Matrix Inverse() const;    // an axis of length 0 stays 0
    // The point in the node's own plane that is seen at `point`; null when the plane is seen edge-on.
    std::optional<Vec2> Under(Vec2 point) const;
    friend Matrix operator*(const Matrix& outer, const Matrix& inner);
};

}    // namespace engine
