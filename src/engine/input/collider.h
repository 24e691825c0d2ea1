#pragma once
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>

#include "engine/render/draw_list.h"
#include "engine/scene/component.h"

namespace engine {

// A box that can be pressed, whether its node draws anything or not. ColliderAt finds it by its physics layer.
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

// The topmost enabled collider at a point, on one of these physics layers, or null.
BoxCollider* ColliderAt(Vec2 world, std::initializer_list<std::string_view> physicsLayers);

// What a node shows, in its own frame: its rectangle or its sprite. Empty without either.
Rect ShownArea(const Node& node);

}    // namespace engine
