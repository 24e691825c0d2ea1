#pragma once
#include <cmath>

#include "engine/base/math.h"
#include "engine/scene/node.h"

namespace engine {

struct PointerEvent {
    Vec2 position;               // screen pixels from the lower left
    bool isCancelled = false;    // of an up or a drag end: nobody let go, the window lost the focus. No click follows
};

// A component hears those events whose interface it has; the hit node or its nearest ancestor with one gets them. Enter
// and exit go to the hit node and all its ancestors. Who is there for a press gets what follows, wherever the pointer
// goes, until it is let go: drags, drag end and up; and the click, when the pointer is still over it.
struct PointerDownHandler {
    virtual ~PointerDownHandler() = default;
    virtual void OnPointerDown(const PointerEvent& event) = 0;
};
struct PointerUpHandler {
    virtual ~PointerUpHandler() = default;
    virtual void OnPointerUp(const PointerEvent& event) = 0;
};
struct PointerClickHandler {
    virtual ~PointerClickHandler() = default;
    virtual void OnPointerClick(const PointerEvent& event) = 0;
};
struct PointerEnterHandler {
    virtual ~PointerEnterHandler() = default;
    virtual void OnPointerEnter(const PointerEvent& event) = 0;
};
struct PointerExitHandler {
    virtual ~PointerExitHandler() = default;
    virtual void OnPointerExit(const PointerEvent& event) = 0;
};

// A drag begins after some way. Does it belong to another node than the press, as that of a button in a list, then that
// one gets its up at once, and no click.
struct DragBeginHandler {
    virtual ~DragBeginHandler() = default;
    virtual void OnDragBegin(const PointerEvent& event) = 0;
};
struct DragHandler {
    virtual ~DragHandler() = default;
    virtual void OnDrag(const PointerEvent& event) = 0;
    virtual bool LeavesDrag() const { return false; }    // to a list around it, if there is one; asked at the press
};
struct DragEndHandler {
    virtual ~DragEndHandler() = default;
    virtual void OnDragEnd(const PointerEvent& event) = 0;
};

// The press from which its drag may come, whoever hears that press: a list that still glides stops under the finger.
// True when it was too fast to aim at: then nobody else hears the press, nor gets a click.
struct DragAwaitHandler {
    virtual ~DragAwaitHandler() = default;
    virtual bool OnDragAwait(const PointerEvent& event) = 0;
};

// The mouse's wheel, or two fingers on a touchpad, which send small parts of a notch.
struct WheelEvent {
    Vec2 notches;    // to the right, and away from the player

    // For what goes one way only: to the right, or towards the player. An ordinary wheel turns pages too.
    float Onwards() const { return std::abs(notches.x) > std::abs(notches.y) ? notches.x : -notches.y; }
};

// Scrolls with the wheel while nothing is held. The nearest one to the hit node gets it that has something to scroll.
struct WheelHandler {
    virtual ~WheelHandler() = default;
    virtual bool OnWheel(const WheelEvent& event) = 0;    // false: there is nothing to scroll that way
};

}    // namespace engine
