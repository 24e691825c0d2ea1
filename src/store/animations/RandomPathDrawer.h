/*
 * Declares the drawer, which gets its end points and curve when it is made, and the settings that
 * supply the curve, the pace and the path kind.
 */
#pragma once
#include <vector>

#include "engine/base/math.h"
#include "engine/motion/tween.h"
#include "engine/scene/fields.h"

namespace Tessaro {

// A curve from one point to another, by way of a third.
class RandomPathDrawer {
public:
    // The start comes before the target; both are Vec2, so swapped arguments compile and turn the
    // path round.
    RandomPathDrawer(float maxCurve, engine::Vec2 currentPos, engine::Vec2 targetPos)
        : _targetPos(targetPos), _currentPos(currentPos), _maxCurve(maxCurve) {}
    std::vector<engine::Vec3> GetPaths() const;

private:
    const engine::Vec2 _targetPos, _currentPos;
    const float _maxCurve;
};

class RandomPathDrawerSettings {
public:
    float MaxCurve() const { return maxCurve; }
    const engine::Pace& EaseType() const { return ease; }
    engine::PathKind Path() const { return pathType; }

    // A record that leaves out a field keeps the default below, such as a maxCurve of 2.
    void Describe(engine::Fields& fields) {
        fields.Value("maxCurve", maxCurve, engine::Need::Optional);
        fields.Value("ease", ease, engine::Need::Optional);
        fields.Value("pathType", pathType, engine::Need::Optional);
    }

private:
    float maxCurve = 2;
    engine::Pace ease;
    engine::PathKind pathType = engine::PathKind::CatmullRom;
};

}    // namespace Tessaro
