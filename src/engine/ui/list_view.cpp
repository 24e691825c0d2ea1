/*
 * Shows the items in view in a few reused rows and moves those, while the content stays put. The
 * scroll position is one number, `_offset`, counted from the beginning of the content. MoveStart
 * and Change lead to Update, which picks the items in view, fills and measures their rows and
 * places them. Filling, clearing and measuring can alter what is in view; they set `_again`, and
 * Update goes another round.
 */
#include "engine/ui/list_view.h"

#include <algorithm>
#include <cmath>

#include "engine/base/clock.h"
#include "engine/motion/easing.h"
#include "engine/scene/fields.h"

namespace engine {
namespace {

constexpr float tolerance = 0.01f;    // units; what is closer has arrived
constexpr float snapSpeed = 250;      // units a second; what is slower goes to a row
const ListScroll toMiddle{.seconds = 0.2f, .rowPoint = 0.5f, .windowPoint = 0.5f};

}    // namespace

// --- the items

void ListView::SetCalls(std::function<void(Node&, int)> fill, std::function<void(Node&)> clear) {
    _fill = std::move(fill);
    _clear = std::move(clear);
}

// New items enter with length 0, not measured yet. With `at` 2, one removed and three added, the
// row of item 5 goes on as item 7 and is filled again for its new index. Rows of removed items get
// -1, which lies before the first item in view, so ShowRows releases them.
void ListView::Change(int at, int removed, int added) {
    at = std::clamp(at, 0, _count);
    removed = std::clamp(removed, 0, _count - at);
    added = std::max(0, added);
    _lengths.erase(_lengths.begin() + at, _lengths.begin() + at + removed);
    _lengths.insert(_lengths.begin() + at, added, 0.f);
    _count += added - removed;
    for (Live& live : _rows) {
        if (live.item < at) continue;
        if (live.item < at + removed) {
            live.item = -1;
        } else if (added != removed) {
            live.item += added - removed;
            live.isFilled = false;
        }
    }
    if (!Content()) return;
    // Set before Update, which scales the offset by End() / _end: the factor is then 1, and a
    // change of items doesn't shift the view.
    _end = End();
    if (!IsDragging()) _offset = std::clamp(_offset, 0.f, _end);
    Update();
}

// --- where they are

float ListView::LengthOf(int item) const {
    const float own = HaveOwnLengths() ? _lengths[item] : 0;
    return own > 0 ? own : std::max(1.f, row->Area().Size().*Along());
}

// Rows of one length need no walk, so a frame costs the same for any number.
float ListView::StartOf(int item) const {
    // With ends 10, length 40 and gap 5, item 3 starts at 10 + 3 * 45 = 145. `item` may be
    // `_count`, one past the last.
    if (item > 0 && !HaveOwnLengths()) return ends + static_cast<float>(item) * (LengthOf(0) + gap);
    float start = ends;
    for (int before = 0; before < item; ++before) start += LengthOf(before) + gap;
    return start;
}

// StartOf(_count) counts a gap behind the last row, which comes off again: three such rows take
// 145 - 5 + 10 = 150.
Vec2 ListView::ContentSize() const {
    Vec2 size = Window().Size();
    size.*Along() = _count == 0 ? 0 : StartOf(_count) - gap + ends;
    return size;
}

// Where the content's upper left corner would be if it moved: y runs up, so scrolling on raises
// it, and sideways it goes left.
Vec2 ListView::Start() const {
    const Rect window = Window();
    return IsVertical() ? Vec2{window.x, window.Top() + _offset} : Vec2{window.x - _offset, window.Top()};
}

void ListView::MoveStart(Vec2 start) {
    _offset = IsVertical() ? start.y - Window().Top() : Window().x - start.x;
    Update();
}

float ListView::End() const { return std::max(0.f, ContentSize().*Along() - WindowLength()); }

Node* ListView::Row(int item) const {
    for (const Live& live : _rows)
        if (live.item == item && live.row) return &live.row->GetNode();
    return nullptr;
}

int ListView::MiddleItem() const {
    const float middle = _offset + WindowLength() / 2;
    const auto distance = [&](const Live& live) {
        return std::abs(StartOf(live.item) + LengthOf(live.item) / 2 - middle);
    };
    const auto nearest = std::min_element(_rows.begin(), _rows.end(),
                                          [&](const Live& a, const Live& b) { return distance(a) < distance(b); });
    return nearest == _rows.end() ? -1 : nearest->item;
}

// --- the rows

void ListView::Update() {
    if (_isUpdating) {
        _again = true;    // a call to fill or clear moved the list, or changed the items
        return;
    }
    if (!IsActive() || !Content() || !row) return;
    _isUpdating = true;
    // The window or the rows may have another size. What stood at an end still does.
    if (_end > 0) _offset *= End() / _end;
    // Bounded, in case the calls keep changing the list; OnLateUpdate goes on in the next frame.
    // One of the calls may also destroy the list.
    for (int round = 0; round < 20 && !IsDestroyed(); ++round) {
        _again = false;
        ShowRows();
        if (!_again) break;
    }
    _isUpdating = false;
}

// With rows of 40, gap 5, ends 10, offset 300 and window 100, the guess is 290 / 45 - 1, cut to 5.
// The walk passes item 5, which ends at 275, and stops at 6; the second walk gives end 9, one past
// the last in view. Rows with their own lengths are walked from item 0.
void ListView::ShowRows() {
    int first = 0;
    if (_count > 0 && !HaveOwnLengths())
        first =
            static_cast<int>(std::clamp((_offset - ends) / (LengthOf(0) + gap) - 1, 0.f, static_cast<float>(_count)));
    float start = StartOf(first);
    for (; first < _count && start + LengthOf(first) <= _offset + tolerance; ++first) start += LengthOf(first) + gap;
    int end = first;
    for (; end < _count && start < _offset + WindowLength() - tolerance; ++end) start += LengthOf(end) + gap;

    const auto idleBefore = static_cast<std::ptrdiff_t>(_idle.size());
    for (Live& live : _rows)
        if (live.item < first || live.item >= end) Release(live);
    std::reverse(_idle.begin() + idleBefore, _idle.end());    // each place gets its row back if all items are new
    std::erase_if(_rows, [](const Live& live) { return !live.row; });
    // A call to clear may have changed the items, and then `first` and `end` are out of date.
    if (_again) return;
    // The rows left are in the order of their items, so the one for `item` is at item - first or
    // has to be inserted there.
    for (int item = first; item < end; ++item) {
        const auto place = _rows.begin() + (item - first);
        if (place != _rows.end() && place->item == item) continue;
        if (_idle.empty()) _idle.push_back(row->GetNode().Copy(&Content()->GetNode())->Get<Rectangle>());
        _rows.insert(place, {_idle.back(), item});
        _idle.pop_back();
    }
    FillRows();
    // Hidden only now, so that a row passed on to another item isn't switched off and on.
    for (const auto& idle : _idle)
        if (idle) idle->GetNode().SetActive(false);
    PlaceRows();
}

void ListView::Release(Live& live) {
    if (!live.row) return;
    _idle.push_back(std::exchange(live.row, {}));
    if (_clear) try {
            _clear(_idle.back()->GetNode());
        } catch (...) { ReportException(); }
}

void ListView::FillRows() {
    for (Live& live : _rows) {
        if (!live.row || live.item < 0) continue;
        Node& node = live.row->GetNode();
        node.SetActive(true);
        // Marked before the call: a fill that throws isn't repeated in the next frame, and a
        // Change made inside it can still ask for another fill.
        if (!std::exchange(live.isFilled, true)) {
            if (_fill) try {
                    _fill(node, live.item);
                } catch (...) { ReportException(); }
            // Measure needs the length with the new contents in this round, not after the next
            // layout phase.
            live.row->LayoutNow();
        }
        Measure(live);
    }
}

// What lies above the window's edge may be longer or shorter than was thought: what is below stays where it is.
void ListView::Measure(Live& live) {
    if (!HaveOwnLengths() || live.item < 0 || !live.row) return;
    const float length = live.row->Area().Size().*Along(), longer = length - LengthOf(live.item);
    const bool isAbove = StartOf(live.item) < _offset - tolerance;
    if (length <= 0) return;
    _lengths[live.item] = length;
    if (std::abs(longer) < tolerance) return;
    _again = true;
    if (!isAbove) return;
    // A row at 280 under offset 300 was thought 40 long and is 60: the offset becomes 320, so the
    // row after it moves from 325 to 345 and stays 25 from the window's edge.
    _offset += longer;
    // The starting point shifts too, or the eased motion would jump.
    if (_goal) _goal->from += longer;
    KeepHold(IsVertical() ? Vec2{0, longer} : Vec2{-longer, 0});
}

void ListView::PlaceRows() {
    const Rect area = Content()->Area();
    _end = End();
    int place = 0;
    for (const Live& live : _rows) {
        if (!live.row) continue;
        const float start = StartOf(live.item) - _offset;
        const Vec2 before = live.row->Corner();
        Vec2 corner = before;
        if (IsVertical()) corner.y = area.Top() - start - live.row->Height();
        else corner.x = area.x + start;
        if (Length(corner - before) > tolerance / 10) live.row->MoveCornerTo(corner);
        if (live.row->GetNode().Place() != place) live.row->GetNode().SetPlace(place);
        ++place;
    }
}

// --- scrolling

float ListView::TargetOf(int item, const ListScroll& how) const {
    // A row at 280, 40 long, brought middle to middle in a window of 100 gives 280 + 20 - 50 =
    // 250.
    const float target = StartOf(item) + LengthOf(item) * how.rowPoint - WindowLength() * how.windowPoint;
    return std::clamp(target, 0.f, End());
}

void ListView::ScrollTo(int item, ListScroll how) {
    // A goal that has arrived stays set but doesn't block a new one.
    if (item < 0 || item >= _count || (_goal && _goal->Part() < 1 && !how.replaces)) return;
    Stop();
    LetGo();
    _goal = Goal{item, std::move(how), _offset};
    if (_goal->how.seconds <= 0) StepScroll(0);
}

void ListView::Stop() {
    ScrollArea::Stop();
    _goal.reset();
}

void ListView::StepScroll(float seconds) {
    _goal->time += seconds;
    // Rows that come into view may have other lengths than was thought, and then the target is elsewhere. Whoever hears
    // of a move may stop this, or begin another.
    for (int round = 0; round < 10 && _goal && _goal->item < _count; ++round) {
        // Eased towards the target as it is known now, so once the time is up the offset keeps
        // following the item.
        const float offset = Lerp(_goal->from, TargetOf(_goal->item, _goal->how), Ease(Easing::OutQuad, _goal->Part()));
        if (std::abs(offset - _offset) < tolerance) break;
        MoveTo(Start() + (IsVertical() ? Vec2{0, offset - _offset} : Vec2{_offset - offset, 0}));
    }
    if (!_goal || _goal->Part() < 1) return;
    // Taken out first: it runs once, and may itself drop or replace the goal.
    if (const auto onDone = std::exchange(_goal->how.onDone, {})) onDone();
}

void ListView::Snap() {
    const int middle = MiddleItem();
    // TargetOf is clamped, so an end row that can't reach the middle counts as arrived.
    if (!snaps || IsDragging() || middle < 0 || Length(Speed()) > snapSpeed ||
        std::abs(TargetOf(middle, toMiddle) - _offset) < 0.5f)
        return;
    ScrollTo(middle, toMiddle);
}

// Only a drag stops it on the way to a row. After a press it would turn back to the nearer one, so the second half of a
// double press would undo the first.
bool ListView::OnDragAwait(const PointerEvent& event) { return !(snaps && _goal) && ScrollArea::OnDragAwait(event); }

bool ListView::OnWheel(const WheelEvent& event) {
    if (!snaps) return ScrollArea::OnWheel(event);
    if (_count < 2) return false;
    // Counted from the goal, so quick turns add up: on the way to item 4, one more leads to 5.
    const int shown = _goal ? _goal->item : MiddleItem();
    const int next = std::clamp(shown + _pages.Turn(event.Onwards()), 0, _count - 1);
    if (next != shown) ScrollTo(next, toMiddle);
    return true;
}

void ListView::OnLateUpdate(float seconds) {
    if (!Content() || !row) return;
    Update();
    // A standing goal takes the place of the area's own motion and of snapping, even after it has
    // arrived.
    if (_goal) {
        StepScroll(static_cast<float>(clock.UnscaledDelta()));
        ShowBar();
    } else {
        ScrollArea::OnLateUpdate(seconds);
        Snap();
    }
}

void ListView::OnCreated() {
    Content()->SetPivot({0, 1});
    row->GetNode().SetActive(false);
}

void ListView::Describe(Fields& fields) {
    ScrollArea::Describe(fields);
    fields.Link("row", row);
    fields.Value("gap", gap, Need::Optional);
    fields.Value("ends", ends, Need::Optional);
    fields.Value("snaps", snaps, Need::Optional);
}

}    // namespace engine
