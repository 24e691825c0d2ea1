#pragma once
#include "engine/render/draw_list.h"
#include "engine/scene/component.h"
#include "engine/ui/rectangle.h"

namespace engine {

// Base of what fills a rectangle of the interface: pictures and texts. The node gets a rectangle when it has none.
class Graphic : public Component, public Drawable, public HitTarget {
public:
    Color GetColor() const { return color; }
    virtual void SetColor(Color value) { color = value; }
    float Alpha() const { return color.a; }
    void SetAlpha(float alpha) { SetColor(color.WithAlpha(alpha)); }
    bool IsVisible() const override { return visible && color.a > 0; }
    void SetVisible(bool value) { visible = value; }
    bool IsHittable() const { return hittable; }    // transparent ones too
    void SetHittable(bool value) { hittable = value; }
    bool Hits(Vec2 world) const override;
    Rectangle& GetRectangle() const;    // of the same node

    // Counts only where no canvas is above.
    const DrawOrder* OwnOrder() const override { return IsInCanvas() ? nullptr : &_order; }
    void SetOrder(DrawOrder order) override;

    void CanvasChanged();    // a canvas above was added or removed

    virtual Vec2 ContentSize() const { return {}; }    // what its rectangle takes where it has no size of its own

    void Describe(Fields& fields) override;
    void OnCreated() override;
    void OnEnabled() override { _isInCanvas.reset(); }
    void OnParentChanged() override { _isInCanvas.reset(); }

protected:
    void ContentChanged() const;    // lays out a rectangle that takes its size from the content
    bool IsInCanvas() const;
    float UnitsPerWorldUnit() const;    // of the frame: 96 below a canvas, else 1

    Color color;
    bool visible = true;
    bool hittable = true;

private:
    mutable Rectangle* _rectangle = nullptr;
    mutable std::optional<bool> _isInCanvas;    // none when that has to be found anew
    DrawOrder _order;
};

}    // namespace engine
