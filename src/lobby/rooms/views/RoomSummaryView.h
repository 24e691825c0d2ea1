#pragma once
#include "engine/ui/text.h"
#include "lobby/rooms/RoomContent.h"
#include "lobby/rooms/views/RoomEmblem.h"

namespace Tessaro {

// The room at the head of the popups that create and filter tables.
class RoomSummaryView : public engine::Component {
public:
    void Fill(const RoomContent& room);
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Text> headerText, roomNameText, playerCountText;
    engine::Ref<RoomEmblem> emblem;
};

}    // namespace Tessaro
