#pragma once
#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace engine {

// Makes its node a rectangle within the one above it, measured in interface units. It holds between two anchors of the parent
// (0 to 1) and is placed by its pivot. It sets the node's local position; sizes are resolved in the layout phase, or at
// once by LayoutNow.
class Rectangle : public Component {
public:
    Vec2 AnchorMin() const { return _anchorMin; }
    Vec2 AnchorMax() const { return _anchorMax; }
    Vec2 Pivot() const { return _pivot; }
    Vec2 AnchoredPosition() const { return _position; }    // of the pivot, from the anchors
    Vec2 SizeDelta() const { return _size; }               // the size, less what lies between the anchors
    void SetAnchorMin(Vec2 value);
    void SetAnchorMax(Vec2 value);
    void SetPivot(Vec2 value);
    void SetAnchoredPosition(Vec2 value);
    void SetSizeDelta(Vec2 value);
    void SetSize(Vec2 size);             // whatever the anchors are
    void SetWidth(float width);
    void SetHeight(float height);

    // Distance of each edge from the anchor it belongs to.
    Vec2 OffsetMin() const;              // left, bottom
    Vec2 OffsetMax() const;              // right, top
    void SetOffsetMin(Vec2 value);
    void SetOffsetMax(Vec2 value);

    float Width() const { return Area().width; }     // resolved
    float Height() const { return Area().height; }
    Rect Area() const;                   // in its own frame: the pivot is the origin
    Vec2 ParentSize() const;
    Rect WorldArea() const;              // the upright box around it
    bool ContainsScreenPoint(Vec2 screen) const;

    void MarkForLayout();                // something that layout depends on changed
    void LayoutNow();                    // this one and what is below it

    void Describe(Fields& fields) override;
    void OnParentChanged() override;

private:
    Vec2 _anchorMin{0.5f, 0.5f}, _anchorMax{0.5f, 0.5f}, _pivot{0.5f, 0.5f}, _position, _size{100, 100};
    mutable Vec2 _resolved;
};

// A frame's layout phase: what was marked, parents first.
void RunLayout();

}  // namespace engine
