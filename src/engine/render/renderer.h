#pragma once
#include "engine/render/draw_list.h"
#include "engine/scene/component.h"

namespace engine {

// Base of what stands in the world by itself, in layers of its own: sprites and effects.
class Renderer : public Component, public Drawable {
public:
    Color GetColor() const { return color; }
    void SetColor(Color value) { color = value; }
    float Alpha() const { return color.a; }
    void SetAlpha(float alpha) { color.a = alpha; }

    DrawOrder GetOrder() const { return order; }
    void SetOrder(DrawOrder value) override;
    void SetLayer(Layer layer) { SetOrder({layer, order.order}); }
    const DrawOrder* OwnOrder() const override { return &order; }

    virtual Rect Area() const = 0;    // in the node's frame
    Rect Bounds() const;              // the upright box around it, in units of the world

    bool IsVisible() const override { return color.a > 0; }
    void Describe(Fields& fields) override;

protected:
    Color color;
    DrawOrder order;
};

}    // namespace engine
