#include "lobby/models/RoomModel.h"

#include <utility>

#include "shell/logging/Logger.h"

namespace Tessaro {

void CurrentRoomModel::ConfirmPendingRoom(int result) {
    if (result == 0 && PendingRoom) {
        Id = PendingRoom->Id;
        Name = PendingRoom->Name;
        Users = PendingRoom->Users;
        MinCost = PendingRoom->MinCost;
        MaxCost = PendingRoom->MaxCost;
    }
    Logger::Info("ConfirmPendingRoom: Id: {0}, Name: {1}", Id, Name);
    PendingRoom.reset();
    JoinRoomResulted.Raise(result);
}

void CurrentRoomModel::SetTables(const std::vector<std::shared_ptr<TableModel>>& tables) {
    Tables.insert(Tables.end(), tables.begin(), tables.end());
    OnTableUpdated.Raise();
}

void CurrentRoomModel::Clear() {
    Id = -1;
    PendingRoom.reset();
    Users = MinCost = MaxCost = 0;
    Name.clear();
    Tables.clear();
}

void RoomModelList::SetRooms(Rooms rooms) {
    _rooms.clear();
    if (!rooms.empty()) _rooms[MenuItemType::ClassicRooms] = std::move(rooms);
}

const RoomModelList::Rooms& RoomModelList::GetRooms(MenuItemType type) const {
    static const Rooms none;
    const auto rooms = _rooms.find(type);
    return rooms == _rooms.end() ? none : rooms->second;
}

}    // namespace Tessaro
