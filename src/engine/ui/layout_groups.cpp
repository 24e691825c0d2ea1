#include "engine/ui/layout_groups.h"

#include <algorithm>

#include "engine/scene/fields.h"
#include "engine/scene/scenes.h"

namespace engine {
namespace {

std::vector<LayoutGroup*> enabledGroups;

}    // namespace

void LayoutGroup::SetMargins(const Margins& value) { Set(margins, value); }
void LayoutGroup::MarkForLayout() { Rectangle::Of(GetNode()).MarkForLayout(); }

std::vector<Rectangle*> LayoutGroup::FindChildren() const {
    std::vector<Rectangle*> children;
    for (const auto& node : GetNode().Children()) {
        if (!node->IsActive() || node->IsDestroyed()) continue;
        if (auto* rectangle = node->Get<Rectangle>(); rectangle && TakesPart(*rectangle)) children.push_back(rectangle);
    }
    return children;
}

void LayoutGroup::Arrange() {
    _arranged = FindChildren();
    const Rect area = Rectangle::Of(GetNode()).Area();
    const Vec2 around = margins.Size();
    _contentSize = Put(_arranged, {area.x + margins.left, area.y + margins.bottom, area.width - around.x,
                                   area.height - around.y}) +
                   around;
}

void LayoutGroup::Describe(Fields& fields) {
    fields.Value("margins", margins, Need::Optional);
    fields.Value("align", align, Need::Optional);
}

void LayoutGroup::OnEnabled() {
    enabledGroups.push_back(this);
    MarkForLayout();
}

void LayoutGroup::OnDisabled() { std::erase(enabledGroups, this); }

void MarkChangedGroups() {
    static std::uint64_t seen = 0;
    if (seen == scenes.Version()) return;
    seen = scenes.Version();
    for (LayoutGroup* group : enabledGroups)
        if (group->FindChildren() != group->_arranged) group->MarkForLayout();
}

// --- a row or a column

bool LineLayout::TakesPart(const Rectangle& child) const { return !child.Follows(_along); }

Vec2 LineLayout::Put(const std::vector<Rectangle*>& children, const Rect& room) {
    Vec2 content;
    for (Rectangle* child : children) {
        if (child->Follows(_across)) _across == &Vec2::x ? child->SetWidth(room.width) : child->SetHeight(room.height);
        const Vec2 size = child->Area().Size();
        content.*_along += size.*_along + (child == children.front() ? 0 : gap);
        if (!child->Follows(_across)) content.*_across = std::max(content.*_across, size.*_across);
    }

    const bool isRow = _along == &Vec2::x;
    const Vec2 point = PointOf(align);
    const Vec2 start = room.Position() + (room.Size() - content) * point;
    float next = isRow ? start.x : start.y + content.y;
    for (Rectangle* child : children) {
        const Vec2 size = child->Area().Size();
        if (!isRow) next -= size.y;
        Vec2 corner = room.Position() + (room.Size() - size) * point;
        corner.*_along = next;
        child->MoveCornerTo(corner);
        next += isRow ? size.x + gap : -gap;
    }
    return content;
}

void LineLayout::Describe(Fields& fields) {
    LayoutGroup::Describe(fields);
    fields.Value("gap", gap, Need::Optional);
}

// --- a grid

void GridLayout::SetCell(Vec2 size) { Set(cell, size); }
bool GridLayout::TakesPart(const Rectangle& child) const {
    return !child.Follows(&Vec2::x) && !child.Follows(&Vec2::y);
}

Vec2 GridLayout::Put(const std::vector<Rectangle*>& children, const Rect& room) {
    if (children.empty()) return {};
    const Vec2 step = cell + gap;
    int columns = static_cast<int>(children.size());
    if (!Rectangle::Of(GetNode()).FitsWidth() && step.x > 0)
        columns = std::clamp(static_cast<int>((room.width + gap.x) / step.x + 0.001f), 1, columns);
    const int rows = (static_cast<int>(children.size()) + columns - 1) / columns;
    const Vec2 content = step * Vec2(columns, rows) - gap;
    const Vec2 start = room.Position() + (room.Size() - content) * PointOf(align);
    for (int i = 0; Rectangle * child : children) {
        child->SetSize(cell);
        child->MoveCornerTo({start.x + i % columns * step.x, start.y + (rows - 1 - i / columns) * step.y});
        ++i;
    }
    return content;
}

void GridLayout::Describe(Fields& fields) {
    LayoutGroup::Describe(fields);
    fields.Value("cell", cell);
    fields.Value("gap", gap, Need::Optional);
}

}    // namespace engine
