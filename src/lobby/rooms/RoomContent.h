#pragma once
#include <string>

namespace Tessaro {

struct RoomModel;
class RoomModelList;

// How the lobby's popups name the room that they are about.
struct RoomContent {
    std::string Header, RoomName, PlayerCount;
    int Place = 0;    // in the list of rooms, which decides the emblem

    static RoomContent Of(const RoomModel& room, const RoomModelList& list);
};

std::string RoomTitle(const RoomModel& room);

}    // namespace Tessaro
