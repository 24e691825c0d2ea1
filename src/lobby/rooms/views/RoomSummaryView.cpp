#include "lobby/rooms/views/RoomSummaryView.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void RoomSummaryView::Describe(engine::Fields& fields) {
    fields.Link("headerText", headerText);
    fields.Link("roomNameText", roomNameText);
    fields.Link("playerCountText", playerCountText);
    fields.Link("emblem", emblem);
}

void RoomSummaryView::Fill(const RoomContent& room) {
    headerText->SetText(room.Header);
    roomNameText->SetText(room.RoomName);
    playerCountText->SetText(room.PlayerCount);
    emblem->SetPlace(room.Place);
}

}    // namespace Tessaro
