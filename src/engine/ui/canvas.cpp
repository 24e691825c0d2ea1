/*
 * Fits root canvases to the camera's view and works out the draw order that each canvas passes
 * down. Every canvas is in a list from creation to destruction, which FitCanvases goes through
 * when the visible area changes. Whether a canvas is a root is looked up afresh each time, so it
 * follows changes of the parents.
 */
#include "engine/ui/canvas.h"

#include "engine/render/camera.h"
#include "engine/scene/fields.h"
#include "engine/ui/graphic.h"
#include "engine/ui/rectangle.h"

namespace engine {
namespace {

std::vector<Canvas*> canvases;

// Starts at the parent, so a canvas never finds itself.
Canvas* Above(const Canvas& canvas) {
    const Node* parent = canvas.GetNode().Parent();
    return parent ? parent->GetInParents<Canvas>() : nullptr;
}

}    // namespace

bool Canvas::IsRoot() const { return !Above(*this); }

DrawOrder Canvas::GetOrder() const {
    const Canvas* above = Above(*this);
    const DrawOrder outer = above ? above->GetOrder() : DrawOrder{Layer::UI, 0};
    // Below a canvas at UI and 5, an order of 3 alone gives UI and 3; a layer alone gives that
    // layer and 0, not 5.
    return layer || order ? DrawOrder{layer.value_or(outer.layer), order.value_or(0)} : outer;
}

void Canvas::SetOrder(DrawOrder value) {
    layer = value.layer;
    order = value.order;
    drawList.Invalidate();
}

void Canvas::SetTakesHits(bool value) {
    hits = value;
    drawList.Invalidate();
}

// The pointer leads to a member that the next call overwrites. Null means that the order from
// above applies.
const DrawOrder* Canvas::Order() const {
    if (!OverridesOrder()) return nullptr;
    _order = GetOrder();
    return &_order;
}

void Canvas::FitScreen() {
    if (!IsRoot()) return;
    Rectangle& rectangle = Rectangle::Of(GetNode());
    Node& node = GetNode();
    const float aspect = camera.Aspect();
    // An aspect of 16:9 gives 1280 by 720, one of 2.5 gives 1600 by 640. At exactly 2 both
    // formulas give 1280 by 640, so the size doesn't jump.
    const Vec2 size = aspect <= 2 ? Vec2{1280, 1280 / aspect} : Vec2{640 * aspect, 640};
    const Rect visible = camera.Visible();
    node.SetLocalScale(Vec3(1, 1, 1) * (visible.height / size.y));
    rectangle.SetPivot({0.5f, 0.5f});
    rectangle.SetSize(size);
    node.SetPosition(visible.Center());
}

void Canvas::Describe(Fields& fields) {
    fields.Value("layer", layer, Need::Optional);
    fields.Value("order", order, Need::Optional);
    fields.Value("hits", hits, Need::Optional);
}

// Graphics below count in other units once a root canvas was added or removed.
void Canvas::TellGraphics() const {
    if (!IsRoot()) return;
    for (Graphic* graphic : GetNode().GetAllInChildren<Graphic>()) graphic->CanvasChanged();
}

void Canvas::OnCreated() {
    canvases.push_back(this);
    FitScreen();
    TellGraphics();
}

void Canvas::OnDestroyed() {
    // The list holds plain pointers, so the canvas must leave it before it is gone.
    std::erase(canvases, this);
    if (!GetNode().IsDestroyed()) TellGraphics();
}
void Canvas::OnParentChanged() { FitScreen(); }

void FitCanvases() {
    static Rect seen;
    const Rect visible = camera.Visible();
    // A canvas created in between has already fitted itself in OnCreated.
    if (visible == seen) return;
    seen = visible;
    for (Canvas* canvas : canvases) canvas->FitScreen();
}

}    // namespace engine
