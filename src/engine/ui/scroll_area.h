#pragma once
#include "engine/base/event.h"
#include "engine/input/pointer.h"
#include "engine/ui/rectangle.h"

namespace engine {

// A window onto a larger rectangle below it, which a finger pulls along: it follows, glides on when let go, and springs
// back at the ends. The mouse's wheel moves it too, but not beyond them. Its node needs something that can be hit, and
// a mask.
class ScrollArea : public Component,
                   public DragAwaitHandler,
                   public DragBeginHandler,
                   public DragHandler,
                   public DragEndHandler,
                   public WheelHandler {
public:
    Rectangle* Content() const { return content.Get(); }
    bool IsHorizontal() const { return horizontal; }
    void SetHorizontal(bool on) { horizontal = on; }
    void SetVertical(bool on) { vertical = on; }

    // 0 to 1; where everything fits the content stands at the left and at the top.
    float VerticalPosition() const { return PositionOf(&Vec2::y); }    // 1 is the upper end
    void SetHorizontalPosition(float position) { SetPositionOf(&Vec2::x, position); }
    void SetVerticalPosition(float position) { SetPositionOf(&Vec2::y, position); }

    virtual void Stop();    // where it is
    bool IsDragging() const { return _dragging; }
    Event<> Moved;

    bool OnDragAwait(const PointerEvent& event) override;
    void OnDragBegin(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnDragEnd(const PointerEvent& event) override;
    bool OnWheel(const WheelEvent& event) override;
    void OnLateUpdate(float seconds) override;
    void OnDisabled() override;
    void Describe(Fields& fields) override;

protected:
    // Where the content begins: its upper left corner, in the frame of the rectangle above it.
    virtual Vec2 Start() const;
    virtual void MoveStart(Vec2 start);
    virtual Vec2 ContentSize() const { return content->Area().Size(); }

    Rect Window() const { return content->ParentArea(); }
    void MoveTo(Vec2 start);
    void KeepHold(Vec2 moved);    // of the same thing, when the start was moved by more than the finger
    void LetGo() { _dragging = false; }
    Vec2 Speed() const { return _speed; }
    bool IsVertical() const { return vertical; }
    void ShowBar();

private:
    struct Ends {
        Vec2 zero, one;
    };    // the start at positions 0 and 1
    Ends FindEnds() const;
    Vec2 Within(Vec2 start) const;
    void FollowWheel(float seconds);
    Vec2 ToContentFrame(Vec2 screen) const;
    float PositionOf(float Vec2::* side) const;
    void SetPositionOf(float Vec2::* side, float position);

    Ref<Rectangle> content;
    Ref<Rectangle> bar;    // the thumb of an upright one; its parent is as long as the area
    bool horizontal = false;
    bool vertical = true;

    bool _dragging = false;
    Vec2 _grip;     // from the finger to the start
    Vec2 _speed;    // units a second
    Vec2 _last;     // the start in the frame before
    Vec2 _ahead;    // how far the wheel still moves the start
};

}    // namespace engine
