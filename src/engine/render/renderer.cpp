/*
 * What renderers share: a new order makes the draw list stale, and the bounds are worked out from
 * the node's world matrix at each call.
 */
#include "engine/render/renderer.h"

#include <algorithm>

#include "engine/scene/fields.h"

namespace engine {

void Renderer::SetOrder(DrawOrder value) {
    if (value == order) return;
    order = value;
    drawList.Invalidate();
}

Rect Renderer::Bounds() const {
    const Rect area = Area();
    const Matrix& toWorld = GetNode().World();
    Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
    // It takes four corners, because in a turned node any of them may be the leftmost or the
    // lowest.
    for (const Vec2 corner :
         {Vec2{area.x, area.y}, Vec2{area.Right(), area.y}, Vec2{area.Right(), area.Top()}, Vec2{area.x, area.Top()}}) {
        const Vec3 point = toWorld.Point(corner);
        low = {std::min(low.x, point.x), std::min(low.y, point.y)};
        high = {std::max(high.x, point.x), std::max(high.y, point.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void Renderer::Describe(Fields& fields) {
    fields.Value("color", color, Need::Optional);
    fields.Value("layer", order.layer, Need::Optional);
    fields.Value("order", order.order, Need::Optional);
}

}    // namespace engine
