#pragma once
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>

#include "engine/render/draw_list.h"
#include "engine/scene/component.h"

namespace engine {

// A box that can be pressed, drawn or not; switched off it can't. One on a physics layer is also found by place.
class BoxCollider : public Component, public HitTarget {
public:
    Rect Box() const;    // in the node's frame; as large as what the node shows unless it was given a size
    void SetSize(Vec2 value) { size = value; }
    const std::string& PhysicsLayer() const { return physics; }

    bool Contains(Vec2 world) const;
    bool Hits(Vec2 world) const override { return Contains(world); }
    void Describe(Fields& fields) override;

private:
    std::optional<Vec2> size;
    Vec2 offset;
    std::string physics;
};

// The topmost one there that is switched on and on one of the layers; none.
BoxCollider* ColliderAt(Vec2 world, std::initializer_list<std::string_view> physicsLayers);

// What a node shows, in its own frame: its rectangle or its sprite. Empty without either.
Rect ShownArea(const Node& node);

}    // namespace engine
