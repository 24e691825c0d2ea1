/*
 * Moves a content rectangle behind its window by finger, wheel and momentum. The shared state is
 * the start, the content's upper left corner in its parent's frame, where y points up. OnDrag sets
 * the start straight from the finger, and OnWheel only notes a distance in _ahead. OnLateUpdate
 * then measures the drag's speed, works off that distance, or glides and springs back. These moves
 * go through MoveTo, which raises Moved, and Stop drops both speed and distance.
 */
#include "engine/ui/scroll_area.h"

#include <algorithm>
#include <cmath>

#include "engine/base/clock.h"
#include "engine/render/camera.h"
#include "engine/scene/fields.h"

namespace engine {
namespace {

constexpr float slowest = 5;          // units a second; what is slower stands
constexpr float aimable = 100;        // units a second: a button moves less than its height until the finger is there
constexpr float speedLeft = 0.13f;    // after a second of gliding
constexpr float springRate = 12;      // of the way back, a second
constexpr float notchLength = 90;     // units, but so much of a small window at most, as nobody may miss a line:
constexpr float notchPart = 0.75f;
constexpr float wheelRate = 18;    // of the way that the wheel asks for, a second

}    // namespace

Vec2 ScrollArea::Start() const { return content->Corner() + Vec2{0, content->Height()}; }
void ScrollArea::MoveStart(Vec2 start) { content->MoveCornerTo(start - Vec2{0, content->Height()}); }

// Scrolling down raises the start, so on both axes one is never above zero, as Within's clamp
// needs. With a window from 0 to 400 and a content 1000 high, zero.y is 1000 and one.y is 400. A
// content of 300 gives 400 for both, which holds it at the top.
ScrollArea::Ends ScrollArea::FindEnds() const {
    const Rect window = Window();
    const Vec2 size = ContentSize();
    return {{window.x, window.y + std::max(size.y, window.height)},
            {window.x - std::max(0.f, size.x - window.width), window.Top()}};
}

Vec2 ScrollArea::Within(Vec2 start) const {
    const auto [zero, one] = FindEnds();
    return {horizontal ? std::clamp(start.x, one.x, zero.x) : start.x,
            vertical ? std::clamp(start.y, one.y, zero.y) : start.y};
}

// An axis that is switched off keeps its place whatever the caller asks, and Moved is raised only
// for a real change.
void ScrollArea::MoveTo(Vec2 start) {
    const Vec2 before = Start();
    if (!horizontal) start.x = before.x;
    if (!vertical) start.y = before.y;
    if (start == before) return;
    MoveStart(start);
    Moved.Raise();
}

// Both values shift together, so the next drag event does not pull the content back and the jump
// does not count as speed.
void ScrollArea::KeepHold(Vec2 moved) {
    _grip = _grip + moved;
    _last = _last + moved;
}

float ScrollArea::PositionOf(float Vec2::* side) const {
    const auto [zero, one] = FindEnds();
    // Equal ends mean that everything fits. This also avoids dividing by zero.
    if (zero.*side == one.*side) return side == &Vec2::x ? 0 : 1;
    return (Start().*side - zero.*side) / (one.*side - zero.*side);
}

void ScrollArea::SetPositionOf(float Vec2::* side, float position) {
    const auto [zero, one] = FindEnds();
    Vec2 start = Start();
    start.*side = Lerp(zero.*side, one.*side, position);
    Stop();
    MoveTo(start);
}

// A drag in progress goes on, as _dragging is left alone.
void ScrollArea::Stop() { _speed = _ahead = {}; }

// --- the finger

Vec2 ScrollArea::ToContentFrame(Vec2 screen) const {
    const Node& around = *content->GetNode().Parent();
    return around.World().Inverse().Point(camera.ToWorld(screen)).XY();
}

bool ScrollArea::OnDragAwait(const PointerEvent&) {
    if (!content) return false;
    const Vec2 start = Start();
    // Taken before Stop clears it. The way back from beyond an end counts as speed too: 10 units
    // beyond give 120, which is more than aimable.
    const float speed = Length(_speed) + Length(start - Within(start)) * springRate;
    Stop();
    return speed > aimable;
}

void ScrollArea::OnDragBegin(const PointerEvent& event) {
    if (!content) return;
    Stop();    // it may have been sent somewhere since the press
    _dragging = true;
    // Kept for the whole drag, so the content stays under the finger at the point where it was
    // taken.
    _grip = Start() - ToContentFrame(event.position);
    _last = Start();
}

void ScrollArea::OnDrag(const PointerEvent& event) {
    if (!_dragging || !content) return;
    const Vec2 wanted = ToContentFrame(event.position) + _grip, inside = Within(wanted), window = Window().Size();
    // Beyond an end it follows less and less.
    const auto resist = [](float beyond, float room) {
        // In a window of 400, a pull of 100 beyond the end shows as 100 * 400 / 600, about 67.
        // However far the finger goes, it stays below half the window.
        return beyond * room / (std::abs(beyond) * 2 + std::max(room, 1.f));
    };
    MoveTo(inside + Vec2{resist(wanted.x - inside.x, window.x), resist(wanted.y - inside.y, window.y)});
}

void ScrollArea::OnDragEnd(const PointerEvent& event) {
    _dragging = false;
    // Otherwise the speed stays, and OnLateUpdate glides on with it.
    if (event.isCancelled) Stop();
}

// --- the wheel

bool ScrollArea::OnWheel(const WheelEvent& event) {
    if (!content) return false;
    const auto [zero, one] = FindEnds();
    const bool goesSideways = horizontal && zero.x - one.x > 0.5f, goesUp = vertical && zero.y - one.y > 0.5f;
    // Where only sideways scrolling has room, Onwards stands in for the sideways notches. Where
    // both have room, each axis takes its own.
    const Vec2 notches{!goesSideways ? 0 : goesUp ? event.notches.x : event.Onwards(), goesUp ? event.notches.y : 0};
    if (notches == Vec2()) return false;
    const Vec2 start = Start(), window = Window().Size() * notchPart;
    const Vec2 way{notches.x * std::min(notchLength, window.x), notches.y * std::min(notchLength, window.y)};
    // A new notch adds to what is left of the earlier ones, but the sum ends at the content's
    // ends. It is worked out before Stop, which clears _ahead.
    const Vec2 ahead = Within(start + _ahead - way) - start;
    Stop();
    _ahead = ahead;
    return true;
}

void ScrollArea::FollowWheel(float seconds) {
    const Vec2 start = Start(), ahead = Within(start + _ahead) - start;
    // At 60 frames a second 0.3 of the rest goes each frame: of 90 units first 27, then 18.9. The
    // last half unit goes at once, so that it comes to an end.
    const Vec2 way = Length(ahead) < 0.5f ? ahead : ahead * std::min(1.f, seconds * wheelRate);
    _ahead = ahead - way;
    MoveTo(start + way);
}

// --- each frame

void ScrollArea::OnLateUpdate(float) {
    const float seconds = static_cast<float>(clock.UnscaledDelta());
    // Without time passed there is no speed to measure, and the division below would fail.
    if (!content || seconds <= 0) return;
    const Vec2 start = Start();
    if (_dragging) {
        // Blended over several frames, a sixth of the new speed at 60 a second, so that one uneven
        // frame does not decide the glide.
        _speed = Lerp(_speed, (start - _last) * (1 / seconds), std::min(1.f, seconds * 10));
        _last = start;
        return ShowBar();
    }
    if (_ahead != Vec2()) {
        FollowWheel(seconds);
        return ShowBar();
    }
    const Vec2 inside = Within(start);
    const auto glide = [&](float& speed, float from, float end) {
        // Within returns an inside start unchanged, so a difference means that it is beyond. A
        // glide may overstep the end in one frame, and the next one starts the way back.
        if (from != end) {    // beyond the end
            speed = 0;
            const float next = Lerp(from, end, std::min(1.f, seconds * springRate));
            return std::abs(next - end) < 0.5f ? end : next;
        }
        // The power makes the slowing independent of the frame rate: 1000 units a second become
        // 130 after one second.
        speed = std::abs(speed) < slowest ? 0 : speed * std::pow(speedLeft, seconds);
        return from + speed * seconds;
    };
    MoveTo({glide(_speed.x, start.x, inside.x), glide(_speed.y, start.y, inside.y)});
    ShowBar();
}

void ScrollArea::OnDisabled() {
    _dragging = false;
    Stop();
}

void ScrollArea::ShowBar() {
    if (!bar) return;
    const float length = ContentSize().y, shown = length > 0 ? std::min(1.f, Window().height / length) : 1;
    // The thumb covers the part that is seen. A window of 400 on a content of 1000 gives 0.4, so
    // at the top it reaches from 0.6 to 1. The clamp keeps it on its track while the content is
    // pulled beyond an end.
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
}

}    // namespace engine
