#pragma once
#include "engine/base/math.h"
#include "engine/base/ref.h"
#include "engine/scene/node.h"

namespace engine {

struct PointerEvent {
    Vec2 position;      // screen pixels from the lower left
    Vec2 delta;         // since the last event
    Vec2 pressPosition;
    Ref<Node> pressed;  // heard the press; none when nobody did
    bool dragging = false;
};

// A component hears those events whose interface it has; the hit node or its nearest ancestor with one gets them. Enter and
// exit go to the hit node and all its ancestors.
struct PointerDownHandler { virtual ~PointerDownHandler() = default; virtual void OnPointerDown(const PointerEvent& event) = 0; };
struct PointerUpHandler { virtual ~PointerUpHandler() = default; virtual void OnPointerUp(const PointerEvent& event) = 0; };
struct PointerClickHandler { virtual ~PointerClickHandler() = default; virtual void OnPointerClick(const PointerEvent& event) = 0; };
struct PointerEnterHandler { virtual ~PointerEnterHandler() = default; virtual void OnPointerEnter(const PointerEvent& event) = 0; };
struct PointerExitHandler { virtual ~PointerExitHandler() = default; virtual void OnPointerExit(const PointerEvent& event) = 0; };
struct DragBeginHandler { virtual ~DragBeginHandler() = default; virtual void OnDragBegin(const PointerEvent& event) = 0; };
struct DragHandler { virtual ~DragHandler() = default; virtual void OnDrag(const PointerEvent& event) = 0; };
struct DragEndHandler { virtual ~DragEndHandler() = default; virtual void OnDragEnd(const PointerEvent& event) = 0; };

}  // namespace engine
