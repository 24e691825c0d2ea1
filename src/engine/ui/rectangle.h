#pragma once
#include <optional>
#include <string_view>

#include "engine/base/enum_names.h"
#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace engine {

// A point of a rectangle.
enum class Place { Center, Left, Right, Top, Bottom, TopLeft, TopRight, BottomLeft, BottomRight };
const EnumNames& NamesOf(Place);
Vec2 PointOf(Place place);    // 0 to 1, from the lower left

// Which sides of the parent rectangle it fills.
enum class Filling { None, Width, Height, Both };
const EnumNames& NamesOf(Filling);

struct Margins {
    float left = 0, top = 0, right = 0, bottom = 0;
    Vec2 Size() const { return {left + right, top + bottom}; }
    friend bool operator==(const Margins&, const Margins&) = default;
};
void FromField(std::string_view text, Margins& value);    // "left top right bottom", "sides ends" or one for all

// Makes its node a rectangle within the one above it, measured in interface units (in units of the world where no
// canvas is above). It holds between two anchors of the parent (0 to 1) and is placed by its pivot: it sets the node's
// local position. What is set shows at once, here and below. Only what the contents decide waits for the layout phase,
// or for LayoutNow: a side without a size of its own is as long as its text, picture or layout group asks for.
class Rectangle : public Component {
public:
    // A length beyond what lies between the anchors. Until one is given the contents decide.
    struct Side {
        float length = 0;
        bool fits = true;
        friend bool operator==(const Side&, const Side&) = default;
    };
    struct Sides {
        Side width, height;
        friend bool operator==(const Sides&, const Sides&) = default;
    };

    static Rectangle& Of(Node& node);    // its rectangle; it gets one when it has none

    Vec2 AnchorMin() const { return _anchorMin; }
    Vec2 AnchorMax() const { return _anchorMax; }
    Vec2 Pivot() const { return _pivot; }
    Vec2 AnchoredPosition() const;    // of the pivot, from the anchors
    // The size, less what lies between the anchors.
    Vec2 SizeDelta() const { return {_sides.width.length, _sides.height.length}; }
    void SetAnchorMin(Vec2 value);
    void SetAnchorMax(Vec2 value);
    void SetAnchors(Vec2 min, Vec2 max);
    void SetPivot(Vec2 value);
    void SetAnchoredPosition(Vec2 value);
    void SetSizeDelta(Vec2 value);
    void SetSize(Vec2 size);    // whatever the anchors are
    void SetWidth(float width);
    void SetHeight(float height);
    void FitToContents();
    bool FitsWidth() const { return _sides.width.fits; }
    bool FitsHeight() const { return _sides.height.fits; }
    // Whether it stretches with the parent.
    bool Follows(float Vec2::* side) const { return _anchorMin.*side != _anchorMax.*side; }

    // Distance of each edge from the anchor it belongs to.
    Vec2 OffsetMin() const;    // left, bottom
    Vec2 OffsetMax() const;    // right, top
    void SetOffsetMin(Vec2 value);
    void SetOffsetMax(Vec2 value);
    Vec2 Corner() const;    // the lower left one, in the parent's frame
    void MoveCornerTo(Vec2 corner);

    float Width() const { return Area().width; }
    float Height() const { return Area().height; }
    const Rect& Area() const;    // in its own frame: the pivot is the origin
    Rect ParentArea() const;     // that of the rectangle above, in its frame; empty without one
    Vec2 ParentSize() const { return ParentArea().Size(); }
    Rect WorldArea() const;                             // the upright box around it
    std::optional<Vec2> FromWorld(Vec2 point) const;    // in its own frame; none while it is scaled to nothing
    bool ContainsWorldPoint(Vec2 point) const;
    bool ContainsScreenPoint(Vec2 screen) const;

    void MarkForLayout();    // something that layout depends on changed
    void LayoutNow();        // this one and what is below it

    void Describe(Fields& fields) override;
    void OnCreated() override;
    void OnEnabled() override;
    void OnParentChanged() override;

private:
    template <class T> void Set(T& field, const T& value) {
        if (field == value) return;
        field = value;
        if (_isResolved) Resolve();
    }
    void SetOffsets(Vec2 min, Vec2 max);
    void Resolve();
    void ResolveIn(const Rect& parent);
    void LayOut();
    static void LayOutMarked(const Node* inside);
    friend void RunLayout();

    Vec2 _anchorMin{0.5f, 0.5f}, _anchorMax{0.5f, 0.5f}, _pivot{0.5f, 0.5f};
    std::optional<Vec2> _position;    // until it is set, the node's position holds
    Sides _sides;

    // What a view file says in short, until it is taken over.
    std::optional<Place> _at;
    std::optional<Filling> _fill;
    std::optional<Margins> _margins;

    bool _isResolved = false;
    Vec2 _anchor, _placed;    // in the parent's frame: where the position counts from, and where the node was put
    Rect _area;
    Vec2 _toldSize;    // at the last OnSizeChanged
    bool _isMarked = false;
};

void FromField(std::string_view text, Rectangle::Side& value);
void FromField(std::string_view text, Rectangle::Sides& value);    // "width height"

// A frame's layout phase. Costs next to nothing when nothing changed.
void RunLayout();

}    // namespace engine
