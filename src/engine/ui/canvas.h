#pragma once
#include "engine/render/draw_list.h"
#include "engine/scene/component.h"

namespace engine {

// Draws all below its node together, at its own place in the order. A root canvas fills the screen: 1280 interface units wide
// up to 2:1, 96 to one unit of the world; wider screens keep 640 in height. Any node may get one, and lose it again.
class Canvas : public Component, public CanvasScope {
public:
    bool IsRoot() const;          // no canvas above it
    bool IsInWorld() const { return inWorld; }
    void SetInWorld(bool value);

    DrawOrder GetOrder() const { return {layer, order}; }
    void SetOrder(DrawOrder value);
    bool OverridesOrder() const { return overrides; }    // a root always does
    void SetOverridesOrder(bool value);
    void SetTakesHits(bool value) { hits = value; }

    const DrawOrder* Order() const override;
    bool TakesHits() const override { return hits; }
    void Describe(Fields& fields) override;
    void OnCreated() override;
    void OnDestroyed() override;

private:
    Layer layer = Layer::UI;
    int order = 0;
    bool overrides = true;
    bool inWorld = false;         // keeps the size it was given instead of the screen's
    bool hits = true;
    mutable DrawOrder _order;
};

}  // namespace engine
