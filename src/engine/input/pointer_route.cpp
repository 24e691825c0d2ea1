#include "engine/input/pointer_route.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/render/camera.h"
#include "engine/render/draw_list.h"

namespace engine {
namespace {

constexpr float dragDistance = 10.f / 1080;    // of the screen's height
constexpr double echoPause = 0.3;              // seconds
constexpr float echoDistance = 0.05f;          // of the screen's height

bool IsThere(const Node* node) {
    if (!node || !node->IsActiveInScene()) return false;
    for (; node; node = node->Parent())
        if (node->IsDestroyed()) return false;
    return true;
}

template <class Handler> Handler* Hearing(const Component& component) {
    return component.IsActive() && !component.IsDestroyed() ? dynamic_cast<Handler*>(const_cast<Component*>(&component))
                                                            : nullptr;
}

template <class Handler> Node* FindHearer(Node* node) {
    for (; node; node = node->Parent())
        for (const auto& component : node->Components())
            if (Hearing<Handler>(*component)) return node;
    return nullptr;
}

template <class Handler>
void Tell(const Ref<Node>& to, void (Handler::*hear)(const PointerEvent&), const PointerEvent& event) {
    const Node* node = to.Get();
    if (!IsThere(node)) return;
    // Who hears it may change them. They aren't held: links to what ends here must read none at once.
    std::vector<Component*> components;
    for (const auto& component : node->Components()) components.push_back(component.get());
    for (const Component* component : components) try {
            if (auto* handler = Hearing<Handler>(*component)) (handler->*hear)(event);
        } catch (...) { ReportException(); }
}

}    // namespace

void PointerRoute::FindHit() {
    const Vec2 world = camera.ToWorld(_position);
    const Component* hit = _isPresent && camera.Visible().Contains(world) ? drawList.HitAt(world) : nullptr;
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
        if (Length(_position - _pressPosition) < dragDistance * camera.ScreenSize().y) return;
        if (_released != _dragged) Tell(std::exchange(_released, {}), &PointerUpHandler::OnPointerUp, Event());
        if (_clicked != _dragged) _clicked = {};
        _isDragging = true;
        Tell(_dragged, &DragBeginHandler::OnDragBegin, Event());
    }
    Tell(_dragged, &DragHandler::OnDrag, Event());
}

bool PointerRoute::IsEcho(Vec2 position) const {
    return _hasLastHit && !IsThere(_lastHit.Get()) && clock.UnscaledTime() - _lastRelease < echoPause &&
           Length(position - _pressPosition) < echoDistance * camera.ScreenSize().y;
}

void PointerRoute::Press() {
    _isHeld = true;
    _pressPosition = _position;
    Node* hit = Hit();
    _lastHit = hit;
    _hasLastHit = hit;
    const Ref<Node> pressed = FindHearer<PointerDownHandler>(hit);
    _released = FindHearer<PointerUpHandler>(hit);
    _clicked = FindHearer<PointerClickHandler>(hit);
    _dragged = FindHearer<DragHandler>(hit);
    Tell(_dragged, &DragAwaitHandler::OnDragAwait, Event());
    Tell(pressed, &PointerDownHandler::OnPointerDown, Event());
}

void PointerRoute::Release() {
    FindHit();
    const bool isClick = _clicked && _clicked == Ref<Node>(FindHearer<PointerClickHandler>(Hit()));
    Tell(_released, &PointerUpHandler::OnPointerUp, Event());
    if (isClick) Tell(_clicked, &PointerClickHandler::OnPointerClick, Event());
    if (_isDragging) Tell(_dragged, &DragEndHandler::OnDragEnd, Event());
    _isHeld = _isDragging = false;
    _released = _clicked = _dragged = {};
    _lastRelease = clock.UnscaledTime();
}

void PointerRoute::Leave() {
    _isPresent = false;
    FindHit();
}

}    // namespace engine
