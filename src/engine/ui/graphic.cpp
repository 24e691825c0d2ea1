#include "engine/ui/graphic.h"

#include "engine/scene/fields.h"
#include "engine/ui/canvas.h"

namespace engine {

Rectangle& Graphic::GetRectangle() const {
    if (!_rectangle) _rectangle = &Rectangle::Of(GetNode());
    return *_rectangle;
}

bool Graphic::Hits(Vec2 world) const { return visible && hittable && GetRectangle().ContainsWorldPoint(world); }

void Graphic::SetOrder(DrawOrder order) {
    _order = order;
    drawList.Invalidate();
}

bool Graphic::IsInCanvas() const {
    if (!_isInCanvas) _isInCanvas = GetNode().GetInParents<Canvas>() != nullptr;
    return *_isInCanvas;
}

float Graphic::UnitsPerWorldUnit() const { return IsInCanvas() ? Canvas::UnitsPerWorldUnit : 1; }

void Graphic::ContentChanged() const {
    if (GetRectangle().FitsWidth() || GetRectangle().FitsHeight()) GetRectangle().MarkForLayout();
}

void Graphic::Describe(Fields& fields) {
    fields.Value("color", color, Need::Optional);
    fields.Value("visible", visible, Need::Optional);
    fields.Value("hits", hittable, Need::Optional);
    fields.Value("layer", _order.layer, Need::Optional);
    fields.Value("order", _order.order, Need::Optional);
}

void Graphic::OnCreated() { GetRectangle(); }

void Graphic::CanvasChanged() {
    _isInCanvas.reset();
    if (_rectangle) ContentChanged();    // units count differently
}

}    // namespace engine
