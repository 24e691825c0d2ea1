#include "lobby/rooms/RoomContent.h"

#include <algorithm>

#include "lobby/models/RoomModel.h"
#include "shell/utils/Util.h"

namespace Tessaro {

RoomContent RoomContent::Of(const RoomModel& room, const RoomModelList& list) {
    const auto& rooms = list.GetRooms(MenuItemType::ClassicRooms);
    return {.Header = Util::Localized("classic_rooms"),
            .RoomName = RoomTitle(room),
            .PlayerCount = Util::Localized("players_count_short", room.Users),
            .Place = static_cast<int>(std::ranges::find(rooms, room.Id, &RoomModel::Id) - rooms.begin())};
}

std::string RoomTitle(const RoomModel& room) { return Util::Localized("room_{0}", room.Id, room.Name); }

}    // namespace Tessaro
