#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/event.h"
#include "lobby/models/TableModel.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

struct RoomModel {
    std::int64_t MinChips = 0;
    std::int64_t MaxCost = 0;    // what a game at its tables may cost
    std::string Name;
    int Id = 0;
    std::int64_t Users = 0;
    std::int64_t MinCost = 0;
};

// The room that the player is in, -1 for none, and its tables.
class CurrentRoomModel : public RoomModel, public IClearable {
public:
    CurrentRoomModel() { Clear(); }

    engine::Event<int> JoinRoomResulted;    // 0: joined
    engine::Event<> OnTableUpdated;
    std::shared_ptr<RoomModel> PendingRoom;    // asked for, not answered yet
    std::vector<std::shared_ptr<TableModel>> Tables;
    std::string Source = "lobby";    // or "main": entered from the home screen, to create a table

    void ConfirmPendingRoom(int result);
    void SetTables(const std::vector<std::shared_ptr<TableModel>>& tables);    // adds to those that are there
    bool IsInLobby() const { return Id != -1 && Source == "lobby"; }
    void Clear() override;
};

enum class MenuItemType { Tournament = 0, ClassicRooms = 1, CrossPromoPallaro = 2 };

// All rooms, and the number of players online.
class RoomModelList {
public:
    using Rooms = std::vector<std::shared_ptr<RoomModel>>;

    engine::Event<> OnRoomsUpdated;
    MenuItemType SelectedItemType = MenuItemType::Tournament;
    std::int64_t TotalCcu = 0;

    void SetRooms(Rooms rooms);    // as classic rooms
    const Rooms& GetRooms() const { return GetRooms(SelectedItemType); }
    const Rooms& GetRooms(MenuItemType type) const;
    void UpdateRoom() { OnRoomsUpdated.Raise(); }

private:
    std::map<MenuItemType, Rooms> _rooms;
};

}    // namespace Tessaro
