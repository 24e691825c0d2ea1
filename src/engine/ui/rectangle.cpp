/*
 * Works out where rectangles lie and sizes those that fit their contents. Placement runs
 * downwards: ResolveIn derives the area from the parent's area, the anchors, the pivot and the
 * size, then passes it on to the rectangles below. Sizes that contents ask for run upwards:
 * changed rectangles are gathered in `marked`, and LayOutMarked takes the deepest first, tells
 * components of new sizes, arranges groups and fits sides. An area is in the node's own
 * coordinates, with the pivot at 0, 0.
 */
#include "engine/ui/rectangle.h"

#include <algorithm>
#include <cmath>

#include "engine/base/console.h"
#include "engine/base/text.h"
#include "engine/render/camera.h"
#include "engine/scene/fields.h"
#include "engine/ui/graphic.h"
#include "engine/ui/layout_groups.h"

namespace engine {
namespace {

std::vector<Ref<Rectangle>> marked;

int DepthOf(const Node& node) { return node.Parent() ? DepthOf(*node.Parent()) + 1 : 0; }

// Skips nodes without a rectangle: what is below them lies in the same area.
template <class Action> void ForEachBelow(const Node& node, const Action& action) {
    for (const auto& child : node.Children())
        if (auto* rectangle = child->Get<Rectangle>()) action(*rectangle);
        else ForEachBelow(*child, action);
}

}    // namespace

const EnumNames& NamesOf(Place) {
    static const EnumNames names = MakeEnumNames<Place>({{Place::Center, "Center"},
                                                         {Place::Left, "Left"},
                                                         {Place::Right, "Right"},
                                                         {Place::Top, "Top"},
                                                         {Place::Bottom, "Bottom"},
                                                         {Place::TopLeft, "TopLeft"},
                                                         {Place::TopRight, "TopRight"},
                                                         {Place::BottomLeft, "BottomLeft"},
                                                         {Place::BottomRight, "BottomRight"}});
    return names;
}

Vec2 PointOf(Place place) {
    // Indexed by the value of Place, so the order must match the enum; y runs up.
    constexpr Vec2 points[]{{.5f, .5f}, {0, .5f}, {1, .5f}, {.5f, 1}, {.5f, 0}, {0, 1}, {1, 1}, {0, 0}, {1, 0}};
    return points[static_cast<int>(place)];
}

const EnumNames& NamesOf(Filling) {
    static const EnumNames names = MakeEnumNames<Filling>(
        {{Filling::None, "None"}, {Filling::Width, "Width"}, {Filling::Height, "Height"}, {Filling::Both, "Both"}});
    return names;
}

void FromField(std::string_view text, Margins& value) {
    float given[4];
    const auto parts = Split(text, " ", /*skipEmpty=*/true);
    if (parts.size() != 1 && parts.size() != 2 && parts.size() != 4)
        throw FieldError("margins are one, two (sides, ends) or four (left, top, right, bottom) numbers");
    for (std::size_t i = 0; i < parts.size(); ++i) FromField(parts[i], given[i]);
    // Missing numbers repeat: "10 20" gives left 10, top 20, right 10 and bottom 20.
    const auto side = [&](std::size_t place) { return given[place % parts.size()]; };
    value = {side(0), side(1), side(2), side(3)};
}

void FromField(std::string_view text, Rectangle::Side& value) {
    FromField(text, value.length);
    value.fits = false;
}

void FromField(std::string_view text, Rectangle::Sides& value) {
    Vec2 size;
    FromField(text, size);
    value = {{size.x, /*fits=*/false}, {size.y, /*fits=*/false}};
}

Rectangle& Rectangle::Of(Node& node) {
    if (auto* rectangle = node.Get<Rectangle>()) return *rectangle;
    return *node.Add<Rectangle>();
}

// --- what is set

Vec2 Rectangle::AnchoredPosition() const {
    const Vec2 local = GetNode().LocalPosition().XY();
    // A node without a parent keeps its own position.
    if (!_isResolved) return _position && GetNode().Parent() ? *_position : local;
    // While the node is where it was last put, the stored value is exact; a subtraction here could
    // add rounding with repeated resolves.
    return local == _placed ? *_position : local - _anchor;    // something else may have moved the node
}

// Before the first resolve there is no anchor to count from, so the value waits for ResolveIn to
// move the node.
void Rectangle::SetAnchoredPosition(Vec2 value) {
    _position = value;
    if (!_isResolved) return;
    _placed = _anchor + value;
    GetNode().SetLocalPosition({_placed, GetNode().LocalPosition().z});
}

void Rectangle::SetAnchorMin(Vec2 value) { SetAnchors(value, _anchorMax); }
void Rectangle::SetAnchorMax(Vec2 value) { SetAnchors(_anchorMin, value); }

void Rectangle::SetAnchors(Vec2 min, Vec2 max) {
    if (min == _anchorMin && max == _anchorMax) return;
    _anchorMin = min;
    _anchorMax = max;
    // A side that stretches with its anchors can't take its length from the contents as well.
    if (Follows(&Vec2::x)) _sides.width.fits = false;
    if (Follows(&Vec2::y)) _sides.height.fits = false;
    if (_isResolved) Resolve();
}

void Rectangle::SetPivot(Vec2 value) { Set(_pivot, value); }
void Rectangle::SetSizeDelta(Vec2 value) { Set(_sides, {{value.x, /*fits=*/false}, {value.y, /*fits=*/false}}); }

// The size is kept as the difference from the stretch between the anchors: 150 in a parent of 200
// with anchors 0 and 1 is stored as -50.
void Rectangle::SetSize(Vec2 size) { SetSizeDelta(size - ParentSize() * (_anchorMax - _anchorMin)); }

void Rectangle::SetWidth(float width) {
    Set(_sides.width, {width - ParentSize().x * (_anchorMax.x - _anchorMin.x), /*fits=*/false});
}

void Rectangle::SetHeight(float height) {
    Set(_sides.height, {height - ParentSize().y * (_anchorMax.y - _anchorMin.y), /*fits=*/false});
}

void Rectangle::FitToContents() {
    if (!_isResolved) Resolve();
    _sides.width.fits = _sides.height.fits = true;
    MarkForLayout();
}

// The distance of the lower left corner from the parent's point at the lower anchor; OffsetMax is
// that of the upper right corner from the upper anchor.
Vec2 Rectangle::OffsetMin() const { return AnchoredPosition() - SizeDelta() * _pivot; }
Vec2 Rectangle::OffsetMax() const { return OffsetMin() + SizeDelta(); }
void Rectangle::SetOffsetMin(Vec2 value) { SetOffsets(value, OffsetMax()); }
void Rectangle::SetOffsetMax(Vec2 value) { SetOffsets(OffsetMin(), value); }

void Rectangle::SetOffsets(Vec2 min, Vec2 max) {
    const Vec2 position = min + (max - min) * _pivot;
    SetSizeDelta(max - min);
    SetAnchoredPosition(position);
}

Vec2 Rectangle::Corner() const { return Area().Position() + GetNode().LocalPosition().XY(); }
void Rectangle::MoveCornerTo(Vec2 corner) { SetAnchoredPosition(corner - Area().Position() - _anchor); }

// --- where it lies

Rect Rectangle::ParentArea() const {
    // The nearest rectangle above counts, past nodes without one, as in ForEachBelow. With none, a
    // default Rect stands in.
    const Node* parent = GetNode().Parent();
    const Rectangle* above = parent ? parent->GetInParents<Rectangle>() : nullptr;
    return above ? above->Area() : Rect();
}

void Rectangle::Resolve() { ResolveIn(ParentArea()); }

void Rectangle::ResolveIn(const Rect& parent) {
    // Read while `_anchor` is still the old one and put back once the new one is known, so the
    // distance from the anchor survives a change of the parent. It must also come before
    // `_isResolved` is set, since an unresolved position is read differently.
    const Vec2 position = AnchoredPosition();
    const bool isFirst = !std::exchange(_isResolved, true);
    const Rect before = _area;
    const Vec2 between = _anchorMax - _anchorMin;
    const Vec2 size = parent.Size() * between + SizeDelta();
    // In a parent from -100 to 100 with anchors 0 and 1, pivot 0.5 and size delta -20, the size is
    // 180, the anchor 0, and the area runs from -90 to 90.
    _anchor = parent.Position() + parent.Size() * (_anchorMin + between * _pivot);
    _area = {0, 0, std::max(0.f, size.x), std::max(0.f, size.y)};
    _area.x -= _area.width * _pivot.x;
    _area.y -= _area.height * _pivot.y;
    SetAnchoredPosition(position);

    // The rectangles below depend on the area alone, so a mere move of the node ends here.
    if (_area == before && !isFirst) return;
    ForEachBelow(GetNode(), [&](Rectangle& child) { child.ResolveIn(_area); });
    if (_area.Size() == before.Size()) return;
    // Its own components and group must hear of the new size, and the parent's group must make
    // room for it.
    MarkForLayout();
    if (const Node* node = GetNode().Parent())
        if (auto* group = node->Get<LayoutGroup>()) group->MarkForLayout();
}

const Rect& Rectangle::Area() const {
    if (!_isResolved) const_cast<Rectangle*>(this)->Resolve();
    return _area;
}

Rect Rectangle::WorldArea() const {
    const Rect area = Area();
    const Matrix& world = GetNode().World();
    // The upright box around a turned rectangle: 4 by 2 turned a quarter to the left has `right`
    // (0, 4) and `up` (-2, 0), so the box starts 2 to the left of the corner and is 2 wide and 4
    // high.
    const Vec2 corner = world.Point(area.Position()).XY();
    const Vec2 right = world.Direction({area.width, 0}).XY(), up = world.Direction({0, area.height}).XY();
    return {corner.x + std::min(0.f, right.x) + std::min(0.f, up.x),
            corner.y + std::min(0.f, right.y) + std::min(0.f, up.y), std::abs(right.x) + std::abs(up.x),
            std::abs(right.y) + std::abs(up.y)};
}

std::optional<Vec2> Rectangle::FromWorld(Vec2 point) const { return GetNode().World().Under(point); }

bool Rectangle::ContainsWorldPoint(Vec2 point) const {
    const auto own = FromWorld(point);
    return own && Area().Contains(*own);
}

bool Rectangle::ContainsScreenPoint(Vec2 screen) const { return ContainsWorldPoint(camera.ToWorld(screen)); }

// --- the layout phase

void Rectangle::MarkForLayout() {
    if (std::exchange(_isMarked, true)) return;
    marked.push_back(this);
}

void Rectangle::LayoutNow() {
    // The rectangles found are marked even if nothing changed; marked ones elsewhere stay for
    // RunLayout.
    for (Rectangle* rectangle : GetNode().GetAllInChildren<Rectangle>()) rectangle->MarkForLayout();
    LayOutMarked(&GetNode());
}

// Sizes that were set have reached the children already. Those that contents ask for go to the parents, so the deepest
// come first; whatever that changes is marked again.
void Rectangle::LayOutMarked(const Node* inside) {
    for (int round = 0; round < 100; ++round) {
        // First in each round, so that groups whose children changed take part in it.
        MarkChangedGroups();
        std::vector<std::pair<int, Rectangle*>> now;
        std::erase_if(marked, [&](const Ref<Rectangle>& link) {
            Rectangle* rectangle = link.Get();
            if (!rectangle) return true;
            if (inside && !rectangle->GetNode().IsInside(*inside)) return false;
            // Cleared before LayOut, so that a change during it can mark the rectangle for the
            // next round.
            rectangle->_isMarked = false;
            // A hidden one is marked again when it is shown.
            if (inside || rectangle->GetNode().IsActiveInScene())
                now.emplace_back(DepthOf(rectangle->GetNode()), rectangle);
            return true;
        });
        if (now.empty()) return;
        // A label at depth 5 goes before its row at depth 4, which can then use the label's new
        // size; equal depths keep the order of marking.
        std::stable_sort(now.begin(), now.end(), [](const auto& a, const auto& b) { return a.first > b.first; });
        for (const auto& [depth, rectangle] : now)
            if (!rectangle->IsDestroyed()) rectangle->LayOut();
    }
    // Reached after 100 rounds, as when two sizes keep changing each other; what is still marked
    // stays for the next call.
    console.Warning("the layout doesn't come to rest");
}

void Rectangle::LayOut() {
    const Node& node = GetNode();
    // A hidden rectangle isn't told and keeps its old `_toldSize`, so it hears of the change once
    // it is shown and laid out.
    if (_area.Size() != _toldSize && node.IsActiveInScene()) {
        _toldSize = _area.Size();
        std::vector<Component*> told;    // raw pointers: links to a component destroyed here must read null at once
        for (const auto& component : node.Components()) told.push_back(component.get());
        for (Component* component : told) try {
                if (!component->IsDestroyed()) component->OnSizeChanged();
            } catch (...) { ReportException(); }
    }
    auto* group = node.Get<LayoutGroup>();
    if (group && !group->IsEnabled()) group = nullptr;
    if (group) group->Arrange();
    if (!FitsWidth() && !FitsHeight()) return;

    std::optional<Vec2> size;
    if (group) size = group->ContentSize();
    else
        for (const auto& component : node.Components())    // the last one counts: it is drawn in front
            if (const auto* graphic = dynamic_cast<Graphic*>(component.get())) size = graphic->ContentSize();
    if (!size) return;
    Sides sides = _sides;
    if (FitsWidth()) sides.width.length = size->x;
    if (FitsHeight()) sides.height.length = size->y;
    Set(_sides, sides);
}

void RunLayout() { Rectangle::LayOutMarked(nullptr); }

// --- hooks

void Rectangle::Describe(Fields& fields) {
    if (_isResolved) _position = AnchoredPosition();
    fields.Value("at", _at, Need::Optional);
    fields.Value("fill", _fill, Need::Optional);
    // Short forms come first and the exact fields after them, so anchors or a pivot given outright
    // overrule `at` and `fill`, and `fill` overrules the anchors from `at` along its side.
    if (_at) _anchorMin = _anchorMax = _pivot = PointOf(*_at);
    if (_fill == Filling::Width || _fill == Filling::Both) _anchorMin.x = 0, _anchorMax.x = 1;
    if (_fill == Filling::Height || _fill == Filling::Both) _anchorMin.y = 0, _anchorMax.y = 1;
    fields.Value("anchorMin", _anchorMin, Need::Optional);
    fields.Value("anchorMax", _anchorMax, Need::Optional);
    fields.Value("pivot", _pivot, Need::Optional);
    fields.Value("position", _position, Need::Optional);
    fields.Value("size", _sides, Need::Optional);
    fields.Value("width", _sides.width, Need::Optional);
    fields.Value("height", _sides.height, Need::Optional);
    fields.Value("margins", _margins, Need::Optional);
    const auto follow = [&](float Vec2::* side, Side& length, float before, float after) {
        if (!Follows(side)) return;
        length.fits = false;
        if (!_margins) return;
        // Margins 10 and 20 with pivot 0.5 give a length of -30 and a position of 10 - 15 = -5,
        // which leaves 10 free at one end and 20 at the other.
        length.length = -before - after;
        if (!_position) _position.emplace();
        (*_position).*side = before + length.length * _pivot.*side;
    };
    const Margins margins = _margins.value_or(Margins());
    follow(&Vec2::x, _sides.width, margins.left, margins.right);
    follow(&Vec2::y, _sides.height, margins.bottom, margins.top);
    // Used up: left set, they would overwrite later changes to the anchors the next time this
    // runs.
    _at.reset();
    _fill.reset();
    _margins.reset();
}

void Rectangle::OnCreated() { Resolve(); }

void Rectangle::OnEnabled() {
    Resolve();
    MarkForLayout();
}

void Rectangle::OnParentChanged() {
    if (_isResolved) Resolve();
}

}    // namespace engine
