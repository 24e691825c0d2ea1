#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "engine/input/wheel_pages.h"
#include "engine/ui/scroll_area.h"

namespace engine {

// How a list scrolls to an item: `rowPoint` of its row comes to `windowPoint` of the window. 0 is the upper or left
// end, 1 the other.
struct ListScroll {
    float seconds = 0;
    float rowPoint = 0, windowPoint = 0;
    bool replaces = true;    // false: does nothing while another is under way
    std::function<void()> onDone = {};
};

// Shows any number of items, one after another, in rows that exist only while they can be seen: reused copies of one
// template. The data stays with whoever fills them. The list runs up and down or sideways, as its area scrolls. Rows
// are children of the content, in the order of their items; the content itself doesn't move.
class ListView : public ScrollArea {
public:
    // `fill` is called when a row shows an item, and again when the item's index changes; `clear` before the row shows
    // another item or none.
    void SetCalls(std::function<void(Node& row, int item)> fill, std::function<void(Node& row)> clear = {});

    int Count() const { return _count; }
    void SetItems(int count) { Change(0, _count, count); }    // replaces all items
    void Append(int count = 1) { Change(_count, 0, count); }
    void Change(int at, int removed, int added);

    // Ends a drag by the player, and keeps to the item, whatever changes its size, until somebody moves the list.
    void ScrollTo(int item, ListScroll how = {});
    void Stop() override;

    Node* Row(int item) const;                                                   // none while it can't be seen
    int FirstItem() const { return _rows.empty() ? -1 : _rows.front().item; }    // that can be seen; −1 is none
    int MiddleItem() const;                     // the nearest to the middle of the window; −1 is none
    float Offset() const { return _offset; }    // how far the window is from the beginning of the content

    bool OnDragAwait(const PointerEvent& event) override;
    bool OnWheel(const WheelEvent& event) override;
    void OnCreated() override;
    void OnEnabled() override { Update(); }
    void OnLateUpdate(float seconds) override;
    void Describe(Fields& fields) override;

protected:
    Vec2 Start() const override;
    void MoveStart(Vec2 start) override;
    Vec2 ContentSize() const override;

private:
    struct Live {
        Ref<Rectangle> row;
        int item;
        bool isFilled = false;
    };
    struct Goal {
        int item;
        ListScroll how;
        float from, time = 0;
        float Part() const { return time < how.seconds ? time / how.seconds : 1; }
    };

    float Vec2::* Along() const { return IsVertical() ? &Vec2::y : &Vec2::x; }
    float WindowLength() const { return Window().Size().*Along(); }
    bool HaveOwnLengths() const { return IsVertical() ? row->FitsHeight() : row->FitsWidth(); }
    float LengthOf(int item) const;
    float StartOf(int item) const;    // from the beginning of the content
    float TargetOf(int item, const ListScroll& how) const;
    float End() const;    // the offset at which the last item ends with the window

    void Update();
    void ShowRows();
    void FillRows();
    void Measure(Live& live);
    void PlaceRows();
    void Release(Live& live);
    void StepScroll(float seconds);
    void Snap();

    Ref<Rectangle> row;    // the template
    float gap = 0;
    float ends = 0;        // room before the first row and behind the last
    bool snaps = false;    // comes to rest with a row in the middle; the wheel goes on by one

    std::function<void(Node&, int)> _fill;
    std::function<void(Node&)> _clear;
    int _count = 0;
    std::vector<float> _lengths;    // of rows that have their own; 0 until one was seen
    std::vector<Live> _rows;        // by item
    std::vector<Ref<Rectangle>> _idle;
    float _offset = 0;
    float _end = 0;    // where it was when the rows were last placed
    std::optional<Goal> _goal;
    WheelPages _pages;
    bool _isUpdating = false, _again = false;
};

}    // namespace engine
