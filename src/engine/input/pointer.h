#pragma once
#include <cmath>

#include "engine/base/math.h"
#include "engine/scene/node.h"

namespace engine {

struct PointerEvent {
    Vec2 position;               // screen pixels from the lower left
    bool isCancelled = false;    // of an up or a drag end: nobody let go, the window lost the focus. No click follows
};

// A component hears the events whose interfaces it implements. An event goes to the hit node, or else to its nearest
// ancestor with such a component; enter and exit go to all ancestors. The nodes found at the press also get its drags,
// drag end and up, wherever the pointer goes, and the click if the pointer is still over them.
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

// A drag begins after a few pixels. If it goes to another node than the press did, as to the list around a button, the
// pressed one gets its up at once, and no click.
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

// Hears of each press that may become its drag, whichever node gets the press: a gliding list stops there. Returns true
// if it moved too fast for a finger to aim at: then no node gets that press or a click. A mouse's press counts all the
// same, as the pointer was there already.
struct DragAwaitHandler {
    virtual ~DragAwaitHandler() = default;
    virtual bool OnDragAwait(const PointerEvent& event) = 0;
};

// The mouse's wheel, or two fingers on a touchpad, which send small parts of a notch.
struct WheelEvent {
    Vec2 notches;    // to the right, and away from the player

    // For what moves along one axis: positive is to the right or towards the player, so that an ordinary wheel turns
    // pages too.
    float Onwards() const { return std::abs(notches.x) > std::abs(notches.y) ? notches.x : -notches.y; }
};

// Hears the wheel while nothing is held: the hit node first, then its ancestors, until one returns true.
struct WheelHandler {
    virtual ~WheelHandler() = default;
    virtual bool OnWheel(const WheelEvent& event) = 0;    // false: there is nothing to scroll that way
};

}    // namespace engine
