#pragma once
#include "engine/base/math.h"
#include "engine/scene/node.h"

namespace engine {

// A value of a node that can be animated, whichever component holds it. Throws std::logic_error when none does.
template <class T> struct NodeValue {
    T (*get)(const Node&);
    void (*set)(Node&, T);
};
extern const NodeValue<Vec3> worldPosition, localPosition, localScale, localAngles;
extern const NodeValue<Vec2> anchoredPosition, rectangleSize, anchorMax;
extern const NodeValue<float> opacity, shownPart;
extern const NodeValue<Color> tint;

}    // namespace engine
