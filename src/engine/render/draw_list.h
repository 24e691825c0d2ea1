#pragma once
#include <cstdint>
#include <vector>

#include "engine/base/enum_names.h"
#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace engine {

class Painter;

// Drawing layers, back to front.
enum class Layer { Default, Table, Tile, UI, MiddleUI, TopUI };
const EnumNames& NamesOf(Layer);

struct DrawOrder {
    Layer layer = Layer::Default;
    int order = 0;
    friend auto operator<=>(const DrawOrder&, const DrawOrder&) = default;
};

// The interfaces through which components take part in drawing and hits. One order holds for all: layer, then order
// number, then place in the scene, later on top. What stands in a canvas stays together at the canvas's place. A hit
// target that draws nothing counts as part of the sprite that it stands on or below.
class Drawable {
public:
    virtual ~Drawable() = default;
    virtual void Draw(Painter& painter) = 0;
    virtual bool IsVisible() const { return true; }
    // Sprites and effects have an order of their own, pictures and texts only outside of a canvas; else null.
    virtual const DrawOrder* OwnOrder() const { return nullptr; }
    virtual void SetOrder(DrawOrder) {}    // counts for these only
};

class HitTarget {
public:
    virtual ~HitTarget() = default;
    virtual bool Hits(Vec2 world) const = 0;    // false also while it takes no hits
};

// A node's canvas: it and all below it are drawn at its order.
class CanvasScope {
public:
    virtual ~CanvasScope() = default;
    virtual const DrawOrder* Order() const = 0;    // none: part of the canvas above
    virtual bool TakesHits() const = 0;
};

class OpacityScope {
public:
    virtual ~OpacityScope() = default;
    virtual float Opacity() const = 0;    // for the whole subtree
    virtual bool TakesHits() const { return true; }
};

class ClipScope {
public:
    virtual ~ClipScope() = default;
    virtual Rect WorldClip() const = 0;    // hides what lies outside, and hits there don't count
};

// All that can be drawn or hit, back to front. Kept from frame to frame; built anew when the scene or an order changed.
class DrawList {
public:
    struct Scope {    // all that surrounds an entry; many share one
        std::vector<const OpacityScope*> opacities;
        std::vector<const ClipScope*> clips;
        const CanvasScope* canvas = nullptr;    // the nearest
    };
    struct Entry {
        Component* component;
        Drawable* drawable;    // drawable or hitTarget may be null
        HitTarget* hitTarget;
        std::uint32_t scope;
    };

    const std::vector<Entry>& Entries();
    const Scope& ScopeOf(const Entry& entry) const { return _scopes[entry.scope]; }
    void Invalidate() { _version = 0; }    // an order, a canvas or a scope changed

    void Draw(Painter& painter);
    Component* HitAt(Vec2 world);    // the topmost, or null

private:
    class Builder;
    std::vector<Entry> _entries;
    std::vector<Scope> _scopes;
    std::uint64_t _version = 0;    // of the scene that the entries were made from; 0 is none
};

inline DrawList drawList;

}    // namespace engine
