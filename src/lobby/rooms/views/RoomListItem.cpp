#include "lobby/rooms/views/RoomListItem.h"

#include <algorithm>

#include "engine/scene/fields.h"

namespace Tessaro {

void RoomListItem::Describe(engine::Fields& fields) {
    ScrollableView::Describe(fields);
    fields.Link("title", title);
    fields.Link("emblem", emblem);
    fields.Link("group", group);
}

void RoomListItem::OnLateUpdate(float) {
    constexpr float goneAtScale = 0.68f;
    group->SetOpacity(std::clamp((Scale().x - goneAtScale) / (NeighbourScale - goneAtScale), 0.f, 1.f));
}

}    // namespace Tessaro
