/*
 * Shrinks a node evenly until it fits its parent.
 */
#include "shell/ui/ScaleFitter.h"

#include <algorithm>

#include "engine/scene/node.h"
#include "engine/ui/rectangle.h"

namespace Tessaro {

void ScaleFitter::Fit() {
    const engine::Rectangle& rectangle = engine::Rectangle::Of(GetNode());
    const engine::Vec2 size = rectangle.Area().Size(), room = rectangle.ParentSize();
    // A size of zero would end up as a divisor below.
    if (std::min({size.x, size.y, room.x, room.y}) <= 0) return;
    // 200 by 100 in a room of 100 by 100 gives min(1, 0.5, 1) = 0.5.
    const float scale = std::min({1.f, room.x / size.x, room.y / size.y});
    if (GetNode().LocalScale().x != scale) GetNode().SetLocalScale({scale, scale, 1});
}

}    // namespace Tessaro
