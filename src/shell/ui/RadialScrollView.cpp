/*
 * Keeps one angle, from which Scroll works out the place, scale and highlight of the items. A drag
 * changes that angle directly, while its release, the wheel, Next and Previous set _snapAngle,
 * towards which Snap eases it frame by frame. Scroll reports a new front item, and Snap reports
 * the arrival. A change to the list has to go through SpaceOut, because the spacing depends on the
 * count and IndexAt divides by it.
 */
#include "shell/ui/RadialScrollView.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/base/clock.h"
#include "engine/base/number_text.h"
#include "engine/scene/fields.h"

namespace Tessaro {

void RadialScrollView::Describe(engine::Fields& fields) {
    fields.Value("scrollRadius", scrollRadius, engine::Need::Optional);
    fields.Value("minScale", minScale, engine::Need::Optional);
    fields.Value("maxScale", maxScale, engine::Need::Optional);
    fields.Value("rotateMultiplier", rotateMultiplier, engine::Need::Optional);
    fields.Value("velocityMultiplier", velocityMultiplier, engine::Need::Optional);
    fields.Value("snapMultiplier", snapMultiplier, engine::Need::Optional);
    fields.Links("views", _sViews, engine::Need::Optional);
    fields.Listeners("onIndexChanged", onIndexChanged);
    fields.Listeners("onScrollEnd", onScrollEnd);
    fields.Operation("Next", this, &RadialScrollView::Next);
    fields.Operation("Previous", this, &RadialScrollView::Previous);
}

// --- the items

void RadialScrollView::AddView(ScrollableView& view) {
    _sViews.emplace_back(&view);
    SpaceOut();
}

void RadialScrollView::RemoveView(ScrollableView& view) {
    std::erase(_sViews, engine::Ref<ScrollableView>(&view));
    SpaceOut();
}

void RadialScrollView::SpaceOut() {
    // Dead links go first, as they would widen the circle and leave gaps: four live items stand a
    // quarter turn apart.
    std::erase_if(_sViews, [](const auto& view) { return !view; });
    if (_sViews.empty()) return;
    _deltaAngle = 2 * std::numbers::pi_v<float> / static_cast<float>(_sViews.size());
    Scroll();
}

int RadialScrollView::IndexAt(float angle) const {
    // The inverse of AngleOf, rounded to the nearest item: angle 0 gives 1, and one _deltaAngle
    // more gives 2.
    return static_cast<int>(engine::RoundToEven((angle + _deltaAngle) / _deltaAngle));
}

void RadialScrollView::Scroll() {
    if (_sViews.empty()) return;
    // An item counts as in front within half a spacing. With three items that is 60 degrees, a
    // cosine of 0.5; those between 0 and 0.5 keep the highlight they had.
    const float highlightLimit = std::cos(_deltaAngle / 2);
    for (std::size_t i = 0; i < _sViews.size(); ++i) {
        ScrollableView* view = _sViews[i].Get();
        if (!view) continue;
        const float angle = _angle - AngleOf(static_cast<int>(i)), nearness = std::cos(angle);
        view->SetPosition({-std::sin(angle) * Radius(), 0});
        // Maps the cosine from -1..1 to 0..1: the back gets minScale, the front maxScale, and the
        // sides the middle of both.
        const float scale = minScale + (nearness + 1) / 2 * (maxScale - minScale);
        view->SetScale({scale, scale});
        if (nearness >= highlightLimit) view->HighlightEnabled(true);
        else if (nearness < 0) view->HighlightEnabled(false);
    }
    const int index = IndexAt(_angle);
    // The new index is stored before the event, so a listener that calls Scroll does not raise it
    // again.
    if (index != std::exchange(_currentRoundIndex, index)) onIndexChanged.Raise(index);
}

// --- under the finger

void RadialScrollView::OnDragBegin(const engine::PointerEvent& event) {
    StopSnapRoutineIfExist();
    _angularVelocity = 0;
    _latestTouchPosition = event.position;
}

void RadialScrollView::OnDrag(const engine::PointerEvent& event) {
    const float way = event.position.x - std::exchange(_latestTouchPosition, event.position).x;
    const float length = Radius() * static_cast<float>(_screenWidth);
    if (length <= 0) return;    // no items, or a screen that nobody has looked at yet
    // With a radius of 200, a screen 1000 wide and multiplier 1000, a drag of 100 turns by 0.5
    // radians.
    const float turn = rotateMultiplier * way / length;
    const auto seconds = static_cast<float>(engine::clock.Delta());
    _angle -= turn;
    // Has the sign of turn, opposite to the change of _angle; hence OnDragEnd subtracts it.
    _angularVelocity = seconds > 0 ? turn / seconds : 0;
    Scroll();
}

void RadialScrollView::OnDragEnd(const engine::PointerEvent&) {
    if (_sViews.empty()) return;
    const float ahead = velocityMultiplier * _angularVelocity * static_cast<float>(engine::clock.Delta());
    const int index = static_cast<int>(engine::RoundToEven((_deltaAngle + _angle - ahead) / _deltaAngle));
    // However fast the flick, it goes one item from the current one at most.
    MoveToIndex(std::clamp(index, _currentRoundIndex - 1, _currentRoundIndex + 1));
}

bool RadialScrollView::OnWheel(const engine::WheelEvent& event) {
    if (_sViews.size() < 2) return false;
    // Counts from the target and not from the item in front, so that turns of the wheel during a
    // snap add up.
    if (const int way = _pages.Turn(event.Onwards())) MoveToIndex(TargetIndex() + way);
    return true;
}

// --- to an item

void RadialScrollView::Next() {
    // Next lowers the index and Previous raises it.
    if (_sViews.size() > 1) MoveToIndex(_currentRoundIndex - 1);
}
void RadialScrollView::Previous() {
    if (_sViews.size() > 1) MoveToIndex(_currentRoundIndex + 1);
}

void RadialScrollView::MoveToIndex(int index) {
    _snapAngle = AngleOf(index);
    // Takes the first step at once, so onScrollEnd may be raised within this call if the item is
    // nearly there.
    Snap(static_cast<float>(engine::clock.Delta()));
}

void RadialScrollView::MoveToIndexWithNoAnimation(int index) {
    // A target left over would make OnUpdate pull the angle away again.
    StopSnapRoutineIfExist();
    _angle = AngleOf(index);
    Scroll();
}

void RadialScrollView::OnUpdate(float seconds) {
    if (_snapAngle) Snap(seconds);
}

void RadialScrollView::Snap(float seconds) {
    // Covers a share of the remaining way, 0.16 for a frame of 0.016 s at multiplier 10. The clamp
    // keeps a long frame from overshooting.
    _angle += (*_snapAngle - _angle) * std::clamp(seconds * snapMultiplier, 0.f, 1.f);
    const bool isThere = std::abs(_angle - *_snapAngle) <= 0.005f;
    if (isThere) {
        _angle = *_snapAngle;
        // Cleared before the events below, so a listener that calls MoveToIndex keeps its new
        // target.
        _snapAngle.reset();
    }
    Scroll();
    if (isThere) onScrollEnd.Raise(_currentRoundIndex);
}

}    // namespace Tessaro
