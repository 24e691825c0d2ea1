/*
 * Works out a start, a control and an end point; equal input gives equal points.
 */
#include "store/animations/RandomPathDrawer.h"

namespace Tessaro {

std::vector<engine::Vec3> RandomPathDrawer::GetPaths() const {
    const engine::Vec2 from = _currentPos, to = _targetPos, half = (to - from) * 0.5f;
    // From (0, 0) to (10, 6) with a maxCurve of 2 the control point is (5, 4).
    const engine::Vec2 control =
        std::abs(half.y) > std::abs(half.x)
            ? engine::Vec2(from.x > to.x ? to.x - _maxCurve : to.x + _maxCurve, from.y + half.y)
            : engine::Vec2(from.x + half.x, from.y < to.y ? to.y - _maxCurve : to.y + _maxCurve);
    return {{from, 0}, {control, 0}, {to, 0}};
}

}    // namespace Tessaro
