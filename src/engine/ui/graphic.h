#pragma once
#include "engine/render/draw_list.h"
#include "engine/scene/component.h"
#include "engine/ui/rectangle.h"

namespace engine {

// Base of what fills a rectangle of the interface: pictures and texts.
class Graphic : public Component, public Drawable, public HitTarget {
public:
    Color GetColor() const { return color; }
    virtual void SetColor(Color value) { color = value; }
    float Alpha() const { return color.a; }
    void SetAlpha(float alpha) { SetColor(color.WithAlpha(alpha)); }
    bool IsVisible() const override { return visible && color.a > 0; }
    void SetVisible(bool value) { visible = value; }
    bool IsHittable() const { return hittable; }
    void SetHittable(bool value) { hittable = value; }
    bool Hits(Vec2 world) const override;
    Rectangle& GetRectangle() const;    // of the same node

    void Describe(Fields& fields) override;

protected:
    Color color;
    bool visible = true;
    bool hittable = true;

private:
    mutable Rectangle* _rectangle = nullptr;
};

}  // namespace engine
