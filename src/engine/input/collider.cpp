/*
 * Finds the collider under a point by walking the draw list and testing each candidate in its
 * node's own frame.
 */
#include "engine/input/collider.h"

#include <algorithm>

#include "engine/render/renderer.h"
#include "engine/scene/fields.h"
#include "engine/ui/rectangle.h"

namespace engine {

Rect BoxCollider::Box() const {
    // A given size is centred on the node's origin: 4 by 2 starts at -2, -1, and an offset of 1, 0
    // moves that to -1, -1.
    const Rect box = size ? Rect{size->x / -2, size->y / -2, size->x, size->y} : ShownArea(GetNode());
    return {box.x + offset.x, box.y + offset.y, box.width, box.height};
}

bool BoxCollider::Contains(Vec2 world) const {
    // Under may yield no point, and then nothing is hit.
    const auto own = GetNode().World().Under(world);
    return own && Box().Contains(*own);
}

void BoxCollider::Describe(Fields& fields) {
    fields.Value("size", size, Need::Optional);
    fields.Value("offset", offset, Need::Optional);
    fields.Value("physics", physics, Need::Optional);
}

BoxCollider* ColliderAt(Vec2 world, std::initializer_list<std::string_view> physicsLayers) {
    const auto& entries = drawList.Entries();
    // Backwards, since what is drawn last lies on top.
    for (auto entry = entries.rbegin(); entry != entries.rend(); ++entry) {
        auto* collider = entry->hitTarget ? dynamic_cast<BoxCollider*>(entry->component) : nullptr;
        if (!collider ||
            std::find(physicsLayers.begin(), physicsLayers.end(), collider->PhysicsLayer()) == physicsLayers.end())
            continue;
        if (collider->Contains(world)) return collider;
    }
    return nullptr;
}

Rect ShownArea(const Node& node) {
    // The rectangle wins when a node has both.
    if (const auto* rectangle = node.Get<Rectangle>()) return rectangle->Area();
    if (const auto* renderer = node.Get<Renderer>()) return renderer->Area();
    return {};
}

}    // namespace engine
