/*
 * Scales a node down evenly when it is larger than its parent, and back up to at most 1 when there
 * is room again.
 */
#include "shell/ui/ShrinkToFit.h"

#include <algorithm>

#include "engine/scene/node.h"
#include "engine/ui/rectangle.h"

namespace Tessaro {

void ShrinkToFit::Fit() {
    const engine::Rectangle& rectangle = engine::Rectangle::Of(GetNode());
    const engine::Vec2 size = rectangle.Area().Size(), room = rectangle.ParentSize();
    if (std::min({size.x, size.y, room.x, room.y}) <= 0) return;    // before the first layout
    // 300 by 50 in a room of 150 by 100 gives min(1, 0.5, 2) = 0.5.
    const float scale = std::min({1.f, room.x / size.x, room.y / size.y});
    if (scale != GetNode().LocalScale().x) GetNode().SetLocalScale({scale, scale, 1});
}

}    // namespace Tessaro
