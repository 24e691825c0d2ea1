/*
 * Leads the player from the menu to a table in steps, each set off by an event. The completed
 * transition to the menu calls JoinRoom(), and the room's table update calls JoinTable().
 * _onNextStep holds the subscription for whichever event is awaited.
 */
#include "dev_scenarios/TableWatcher.h"

#include <algorithm>

#include "lobby/models/RoomModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/utils/Constants.h"

namespace dev_scenarios {

using namespace Tessaro;

TableWatcher::TableWatcher(Observer& client) : _client(&client) {
    _onNextStep = client.Get<ITransitionManager>()->OnTransitionCompleted.Subscribe([this](auto, ContextType now) {
        if (now == ContextType::Menu) JoinRoom();
    });
}

void TableWatcher::JoinRoom() {
    const auto& rooms = _client->Get<RoomModelList>()->GetRooms(MenuItemType::ClassicRooms);
    // With no rooms yet, the subscription to transitions stays, so the next arrival at the menu
    // tries again.
    if (rooms.empty()) return;
    const auto room = _client->Get<CurrentRoomModel>();
    room->PendingRoom = rooms.front();
    room->Source = "main";    // back from the table, the home screen shows and no lobby
    // Subscribed before the request goes out, so that a quick answer isn't missed.
    _onNextStep = room->OnTableUpdated.Subscribe([this] { JoinTable(); });
    _client->Get<IRequestService>()->SendJoinRoom(rooms.front()->Id);
}

void TableWatcher::JoinTable() {
    // Only the first update counts; later ones would send further join requests.
    _onNextStep.Cancel();
    const auto countPlayers = [](const std::shared_ptr<TableModel>& table) {
        return std::ranges::count_if(table->Users, [](const auto& seat) { return seat.has_value(); });
    };
    const auto& tables = _client->Get<CurrentRoomModel>()->Tables;
    // Among equals the first wins: with 2, 4 and 4 players it is the second table. An empty list
    // gives end(), and nothing is sent.
    const auto table = std::ranges::max_element(tables, {}, countPlayers);
    if (table != tables.end())
        _client->Get<IRequestService>()->SendJoinTable(Constants::TablePlayer::SpectatorPosition, (*table)->Id);
}

}    // namespace dev_scenarios
