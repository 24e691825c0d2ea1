#include "engine/ui/scroll_area.h"

#include <algorithm>
#include <cmath>

#include "engine/base/clock.h"
#include "engine/render/camera.h"
#include "engine/scene/fields.h"

namespace engine {
namespace {

constexpr float slowest = 5;         // units a second; what is slower stands
constexpr float speedLeft = 0.13f;   // after a second of gliding
constexpr float springRate = 12;     // of the way back, a second

}  // namespace

ScrollArea::Ends ScrollArea::FindEnds() const {
    const Rect window = content->ParentArea();
    const Vec2 beyond = content->Area().Size() - window.Size();
    return {{window.x, window.y - std::min(0.f, beyond.y)}, {window.x - std::max(0.f, beyond.x), window.y - beyond.y}};
}

Vec2 ScrollArea::Within(Vec2 corner) const {
    const auto [zero, one] = FindEnds();
    return {std::clamp(corner.x, one.x, zero.x), std::clamp(corner.y, one.y, zero.y)};
}

void ScrollArea::MoveTo(Vec2 corner) {
    const Vec2 before = content->Corner();
    if (!horizontal) corner.x = before.x;
    if (!vertical) corner.y = before.y;
    if (corner == before) return;
    content->MoveCornerTo(corner);
    Moved.Raise();
}

float ScrollArea::PositionOf(float Vec2::*side) const {
    const auto [zero, one] = FindEnds();
    if (zero.*side == one.*side) return side == &Vec2::x ? 0 : 1;
    return (content->Corner().*side - zero.*side) / (one.*side - zero.*side);
}

void ScrollArea::SetPositionOf(float Vec2::*side, float position) {
    const auto [zero, one] = FindEnds();
    Vec2 corner = content->Corner();
    corner.*side = Lerp(zero.*side, one.*side, position);
    Stop();
    MoveTo(corner);
}

void ScrollArea::Stop() { _speed = {}; }

// --- the finger

Vec2 ScrollArea::ToContentFrame(Vec2 screen) const {
    const Node& around = *content->GetNode().Parent();
    return around.World().Inverse().Point(camera.ToWorld(screen)).XY();
}

void ScrollArea::OnDragAwait(const PointerEvent&) { Stop(); }

void ScrollArea::OnDragBegin(const PointerEvent& event) {
    if (!content) return;
    _dragging = true;
    _grip = content->Corner() - ToContentFrame(event.position);
    _last = content->Corner();
}

void ScrollArea::OnDrag(const PointerEvent& event) {
    if (!_dragging || !content) return;
    const Vec2 wanted = ToContentFrame(event.position) + _grip, inside = Within(wanted), window = content->ParentSize();
    // Beyond an end it follows less and less.
    const auto resist = [](float beyond, float room) { return beyond * room / (std::abs(beyond) * 2 + std::max(room, 1.f)); };
    MoveTo(inside + Vec2{resist(wanted.x - inside.x, window.x), resist(wanted.y - inside.y, window.y)});
}

void ScrollArea::OnDragEnd(const PointerEvent&) { _dragging = false; }

void ScrollArea::OnLateUpdate(float) {
    const float seconds = static_cast<float>(clock.UnscaledDelta());
    if (!content || seconds <= 0) return;
    const Vec2 corner = content->Corner();
    if (_dragging) {
        _speed = Lerp(_speed, (corner - _last) * (1 / seconds), std::min(1.f, seconds * 10));
        _last = corner;
        return ShowBar();
    }
    const Vec2 inside = Within(corner);
    const auto glide = [&](float& speed, float from, float end) {
        if (from != end) {    // beyond the end
            speed = 0;
            const float next = Lerp(from, end, std::min(1.f, seconds * springRate));
            return std::abs(next - end) < 0.5f ? end : next;
        }
        speed = std::abs(speed) < slowest ? 0 : speed * std::pow(speedLeft, seconds);
        return from + speed * seconds;
    };
    MoveTo({glide(_speed.x, corner.x, inside.x), glide(_speed.y, corner.y, inside.y)});
    ShowBar();
}

void ScrollArea::OnDisabled() {
    _dragging = false;
    Stop();
}

void ScrollArea::ShowBar() {
    if (!bar) return;
    const float shown = content->Height() > 0 ? std::min(1.f, content->ParentSize().y / content->Height()) : 1;
    const float from = (1 - shown) * std::clamp(VerticalPosition(), 0.f, 1.f);
    bar->SetAnchorMin({bar->AnchorMin().x, from});
    bar->SetAnchorMax({bar->AnchorMax().x, from + shown});
    bar->GetNode().SetActive(shown < 1);
}

void ScrollArea::Describe(Fields& fields) {
    fields.Link("content", content);
    fields.Link("bar", bar, Need::Optional);
    fields.Value("horizontal", horizontal, Need::Optional);
    fields.Value("vertical", vertical, Need::Optional);
    fields.Value("barSpacing", barSpacing, Need::Optional);
}

}  // namespace engine
