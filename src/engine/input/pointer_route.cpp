#include "engine/input/pointer_route.h"

#include <algorithm>
#include <cmath>

#include "engine/input/collider.h"
#include "engine/render/camera.h"
#include "engine/render/draw_list.h"
#include "engine/ui/canvas.h"

namespace engine {
namespace {

// How far a press moves before it is a drag, of the screen's height. A fingertip rolls while it taps, and a hand on the
// mouse trembles: only where no click is at stake does the mouse drag sooner.
constexpr float clickDistance = 22.f / 1080, mouseDragDistance = 10.f / 1080;

template <class Handler> Handler* Hearing(const Component& component) {
    return component.IsActive() && !component.IsDestroyed() ? dynamic_cast<Handler*>(const_cast<Component*>(&component))
                                                            : nullptr;
}

template <class... Handlers> Node* FindHearer(Node* node) {
    for (; node; node = node->Parent())
        for (const auto& component : node->Components())
            if ((Hearing<Handlers>(*component) || ...)) return node;
    return nullptr;
}

Node* FindDragged(Node* under) {
    const auto leavesDrag = [](const auto& component) {
        const auto* handler = Hearing<DragHandler>(*component);
        return handler && handler->LeavesDrag();
    };
    Node* const nearest = FindHearer<DragHandler>(under);
    for (Node* node = nearest; node; node = FindHearer<DragHandler>(node->Parent()))
        if (std::ranges::none_of(node->Components(), leavesDrag)) return node;
    return nearest;
}

template <class Handler> void ForEachHearer(const Ref<Node>& to, const auto& tell) {
    const Node* node = to.Get();
    if (!IsThere(node)) return;
    // A handler may change the list, so this copies it. Raw pointers: a shared_ptr would keep links to a destroyed
    // component from reading null.
    std::vector<Component*> components;
    for (const auto& component : node->Components()) components.push_back(component.get());
    for (const Component* component : components) try {
            if (auto* handler = Hearing<Handler>(*component)) tell(*handler);
        } catch (...) { ReportException(); }
}

template <class Handler>
void Tell(const Ref<Node>& to, void (Handler::*hear)(const PointerEvent&), const PointerEvent& event) {
    ForEachHearer<Handler>(to, [&](Handler& handler) { (handler.*hear)(event); });
}

// --- small buttons

// As large as a fingertip: a button that shows less is pressed beside it too.
constexpr float fingertip = 64 / Canvas::UnitsPerWorldUnit;

bool IsButton(const Node& node) {
    const auto& all = node.Components();
    return std::any_of(all.begin(), all.end(), [](const auto& each) { return Hearing<PointerClickHandler>(*each); });
}

Rect InWorld(const Node& node, const Rect& area) {
    const Vec2 a = node.World().Point(area.Position()).XY(), b = node.World().Point({area.Right(), area.Top()}).XY();
    return {std::min(a.x, b.x), std::min(a.y, b.y), std::abs(b.x - a.x), std::abs(b.y - a.y)};
}

bool IsOn(const Component* hit, const Node& node) { return hit && hit->GetNode().IsInside(node); }

// What the finger means at a place: what is there, or else the nearest small button beside it. Whatever can be pressed
// or pulled keeps its own area, unless the button stands on it; so does what lies over the button.
const Component* FindTouched(Vec2 world) {
    const Component* hit = drawList.HitAt(world);
    Node* under = hit ? &hit->GetNode() : nullptr;
    const Node* hearer = FindHearer<PointerClickHandler>(under);
    if (!hearer) hearer = FindHearer<PointerDownHandler>(under);
    if (!hearer) hearer = FindHearer<DragHandler>(under);

    const Component* touched = hit;
    float nearest = INFINITY;
    bool isAbove = !hit;
    for (const DrawList::Entry& entry : drawList.Entries()) {
        if (entry.component == hit) isAbove = true;
        if (!isAbove || !entry.hitTarget || entry.component == hit) continue;
        const Node& node = entry.component->GetNode();
        const auto* collider = dynamic_cast<const BoxCollider*>(entry.component);
        const Rect area = InWorld(node, collider ? collider->Box() : ShownArea(node));
        const Vec2 middle = area.Center(), away{std::abs(world.x - middle.x), std::abs(world.y - middle.y)};
        if (away.x > std::max(area.width, fingertip) / 2 || away.y > std::max(area.height, fingertip) / 2) continue;
        const Vec2 beside{std::max(0.f, away.x - area.width / 2), std::max(0.f, away.y - area.height / 2)};
        if (beside == Vec2()) continue;    // it is masked there, or lets the finger through
        // A button that lies on the one found so far.
        const bool isInner = touched != hit && node.IsInside(touched->GetNode());
        if ((Length(beside) >= nearest && !isInner) || !IsButton(node) || !IsOn(drawList.HitAt(middle), node)) continue;
        const bool standsThere = hearer && InWorld(*under, ShownArea(*under)).Contains(middle);
        if (hearer && !standsThere && !node.IsInside(*hearer)) continue;
        nearest = Length(beside);
        touched = entry.component;
    }
    return touched;
}

}    // namespace

void PointerRoute::FindHit() {
    const Vec2 world = camera.ToWorld(_position);
    const Component* hit = _isPresent && camera.Visible().Contains(world) ? FindTouched(world) : nullptr;
    std::vector<Ref<Node>> under;
    for (Node* node = hit ? &hit->GetNode() : nullptr; node; node = node->Parent()) under.emplace_back(node);
    if (under == _under) return;

    const auto before = std::exchange(_under, under);
    const auto isIn = [](const std::vector<Ref<Node>>& nodes, const Ref<Node>& node) {
        return std::find(nodes.begin(), nodes.end(), node) != nodes.end();
    };
    for (const auto& node : before)
        if (!isIn(under, node)) Tell(node, &PointerExitHandler::OnPointerExit, Event());
    for (const auto& node : under)
        if (!isIn(before, node)) Tell(node, &PointerEnterHandler::OnPointerEnter, Event());
}

void PointerRoute::Follow() {
    for (Ref<Node>* node : {&_released, &_clicked, &_dragged})
        if (!IsThere(node->Get())) *node = {};    // hidden once, it has lost the pointer
    if (_isPresent) FindHit();
}

void PointerRoute::MoveTo(Vec2 position) {
    const bool hasMoved = _isPresent && position != _position;
    _position = position;
    _isPresent = true;
    FindHit();
    if (_isHeld && _dragged && hasMoved) Drag();
}

void PointerRoute::Drag() {
    if (!_isDragging) {
        if (Length(_position - _pressPosition) < _dragDistance * camera.ScreenSize().y) return;
        if (_released != _dragged) Tell(std::exchange(_released, {}), &PointerUpHandler::OnPointerUp, Event());
        if (_clicked != _dragged) _clicked = {};
        _isDragging = true;
        Tell(_dragged, &DragBeginHandler::OnDragBegin, Event());
    }
    Tell(_dragged, &DragHandler::OnDrag, Event());
}

void PointerRoute::Press(bool isFinger) {
    _isHeld = true;
    _pressPosition = _position;
    Node* hit = Hit();
    Node* taker = FindHearer<PointerDownHandler, PointerClickHandler, DragHandler>(hit);
    _echoGuard.Press(taker ? taker : hit, _position);
    const Ref<Node> pressed = FindHearer<PointerDownHandler>(hit);
    _released = FindHearer<PointerUpHandler>(hit);
    _clicked = FindHearer<PointerClickHandler>(hit);
    _dragged = FindDragged(hit);
    // What is dragged may also lie inside of what is clicked, as a slider on a row.
    const bool mayBeClick = _clicked && _dragged && _clicked->IsInside(*_dragged);
    _dragDistance = isFinger || mayBeClick ? clickDistance : mouseDragDistance;
    bool isTooFast = false;
    ForEachHearer<DragAwaitHandler>(_dragged, [&](auto& list) { isTooFast |= list.OnDragAwait(Event()); });
    if (isFinger && isTooFast) _released = _clicked = {};
    else Tell(pressed, &PointerDownHandler::OnPointerDown, Event());
}

void PointerRoute::Release(bool isCancelled) {
    FindHit();
    const bool isClick = !isCancelled && _clicked && _clicked == Ref<Node>(FindHearer<PointerClickHandler>(Hit()));
    const PointerEvent event{_position, isCancelled};
    Tell(_released, &PointerUpHandler::OnPointerUp, event);
    if (isClick) Tell(_clicked, &PointerClickHandler::OnPointerClick, event);
    if (_isDragging) Tell(_dragged, &DragEndHandler::OnDragEnd, event);
    _echoGuard.Release(_isDragging || isCancelled);
    _isHeld = _isDragging = false;
    _released = _clicked = _dragged = {};
}

void PointerRoute::Leave() {
    _isPresent = false;
    FindHit();
}

void PointerRoute::TurnWheel(Vec2 notches) {
    if (_isHeld) return;
    bool isTaken = false;
    const auto under = _under;    // a copy: scrolling may move other nodes under the pointer
    for (auto node = under.begin(); node != under.end() && !isTaken; ++node)
        ForEachHearer<WheelHandler>(*node, [&](WheelHandler& handler) { isTaken |= handler.OnWheel({notches}); });
}

}    // namespace engine
