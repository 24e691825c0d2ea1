#pragma once
#include <vector>

#include "engine/ui/rectangle.h"

namespace engine {

// Arranges the rectangles directly below its node, in their order. Hidden ones take no room. One whose anchors stretch
// it along the row or column takes no part (a background); one stretched only across fills the room there.
class LayoutGroup : public Component {
public:
    const Margins& GetMargins() const { return margins; }
    void SetMargins(const Margins& value);    // may be negative
    void Arrange();
    // What it takes to hold them, with the margins; as last arranged.
    Vec2 ContentSize() const { return _contentSize; }
    void MarkForLayout();

    void Describe(Fields& fields) override;
    void OnEnabled() override;
    void OnDisabled() override;

protected:
    explicit LayoutGroup(Place align) : align(align) {}
    template <class T> void Set(T& field, const T& value) {
        if (field == value) return;
        field = value;
        MarkForLayout();
    }

    Margins margins;
    Place align;    // where they stand when there is room to spare

private:
    virtual bool TakesPart(const Rectangle& child) const = 0;
    virtual Vec2 Put(const std::vector<Rectangle*>& children, const Rect& room) = 0;    // gives the size that they take
    std::vector<Rectangle*> FindChildren() const;
    friend void MarkChangedGroups();

    std::vector<Rectangle*> _arranged;
    Vec2 _contentSize;
};

class LineLayout : public LayoutGroup {
public:
    void Describe(Fields& fields) override;

protected:
    LineLayout(float Vec2::* along, float Vec2::* across, Place align)
        : LayoutGroup(align), _along(along), _across(across) {}

private:
    bool TakesPart(const Rectangle& child) const override;
    Vec2 Put(const std::vector<Rectangle*>& children, const Rect& room) override;

    float gap = 0;
    float Vec2::* _along;
    float Vec2::* _across;
};

class RowLayout : public LineLayout {    // from the left
public:
    RowLayout() : LineLayout(&Vec2::x, &Vec2::y, Place::Left) {}
};

class ColumnLayout : public LineLayout {    // from the top
public:
    ColumnLayout() : LineLayout(&Vec2::y, &Vec2::x, Place::Top) {}
};

// Cells of one size, as many to a row as the width allows.
class GridLayout : public LayoutGroup {
public:
    GridLayout() : LayoutGroup(Place::TopLeft) {}
    void SetCell(Vec2 size);
    void Describe(Fields& fields) override;

private:
    bool TakesPart(const Rectangle& child) const override;
    Vec2 Put(const std::vector<Rectangle*>& children, const Rect& room) override;

    Vec2 cell;
    Vec2 gap;
};

void MarkChangedGroups();    // those that got, lost or reordered children

}    // namespace engine
