#pragma once
#include <optional>

#include "engine/render/draw_list.h"
#include "engine/scene/component.h"

namespace engine {

// Draws all below its node together, at its own place in the order. A root canvas fills the screen: 1280 interface
// units wide up to 2:1, 96 to one unit of the world; wider screens keep 640 in height. Any node may get one, and lose
// it again: below another canvas it changes nothing until it has an order of its own.
class Canvas : public Component, public CanvasScope {
public:
    static constexpr float UnitsPerWorldUnit = 96;

    bool IsRoot() const;    // no canvas above it

    DrawOrder GetOrder() const;
    void SetOrder(DrawOrder value);    // overrides that of the canvas above
    bool OverridesOrder() const { return layer || order || IsRoot(); }
    void SetTakesHits(bool value);

    const DrawOrder* Order() const override;
    bool TakesHits() const override { return hits; }
    void Describe(Fields& fields) override;
    void OnCreated() override;
    void OnDestroyed() override;
    void OnParentChanged() override;

private:
    friend void FitCanvases();
    void FitScreen();
    void TellGraphics() const;

    std::optional<Layer> layer;    // else that of the canvas above
    std::optional<int> order;
    bool hits = true;
    mutable DrawOrder _order;
};

void FitCanvases();    // to the screen, when that changed

}    // namespace engine
