#include "lobby/models/InviteFromTableQueue.h"
#include "lobby/models/RoomModel.h"
#include "lobby/models/SettingsModel.h"
#include "server_link/messaging/ResponseCommandTables.h"
#include "server_link/messaging/ServerCommands.h"
#include "server_link/responses/LobbyResponses.h"
#include "server_link/responses/PlayerPicture.h"
#include "server_link/responses/ResponseCommandFor.h"
#include "shell/logging/Logger.h"
#include "social/models/IFriendsManager.h"
#include "social/models/TournamentLobbyModel.h"

namespace Tessaro {
namespace {

struct GetRoomsResponseCommand : ResponseCommandFor<GetRoomsResponse, RoomModelList> {
    void ExecuteCommand(const GetRoomsResponse& response) override {
        if (!response.Rooms) return;
        auto& list = Get<RoomModelList>();
        for (const auto& [users, roomId] : *response.Rooms)
            for (const auto& room : list.GetRooms())
                if (room->Id == roomId) {
                    room->Users = users;
                    break;
                }
        list.TotalCcu = response.TotalUsers;
        list.UpdateRoom();
    }
};

struct JoinRoomResponseCommand : ResponseCommandFor<JoinRoomResponse, CurrentRoomModel> {
    void ExecuteCommand(const JoinRoomResponse& response) override {
        Get<CurrentRoomModel>().ConfirmPendingRoom(response.ErrorCode);
    }
};

class TableListResponseCommand : public ResponseCommandFor<TableListResponse, CurrentRoomModel, IFacebookService> {
    void ExecuteCommand(const TableListResponse& response) override {
        if (response.ErrorCode != Success) return;
        auto& room = Get<CurrentRoomModel>();
        room.Users = response.UserCount;
        room.Tables.clear();
        if (!response.TableList) return;
        std::vector<std::shared_ptr<TableModel>> tables;
        for (const TableListResponse::Table& table : *response.TableList) tables.push_back(ToModel(table));
        room.SetTables(tables);
    }

    std::shared_ptr<TableModel> ToModel(const TableListResponse::Table& table) const {
        const auto model = std::make_shared<TableModel>();
        model->Id = table.TableId;
        model->GameCost = table.Bet;
        model->Bet = table.Safe;
        model->IsPairs = table.IsPairs;
        model->MaxPlayerCount = static_cast<int>(table.Players.size());
        for (const auto& player : table.Players) {
            auto& seat = model->Users.emplace_back();
            if (player)
                seat = TableSeatPlayerModel{player->UserId, player->UserName,
                                            PlayerPicture(Get<IFacebookService>(), player->UserId),
                                            player->StatusVisibility, static_cast<LoyaltyType>(player->Status)};
        }
        return model;
    }
};

struct InviteFromTableResponseCommand
    : ResponseCommandFor<InviteFromTableResponse, InviteFromTableQueue, TournamentLobbyModel, IFacebookService,
                         SettingsModel, IFriendsManager> {
    void ExecuteCommand(const InviteFromTableResponse& response) override {
        if (response.ErrorCode != Success || !Get<SettingsModel>().IsInvitationActive ||
            Get<TournamentLobbyModel>().IsActive())
            return;
        const auto& table = response.TableInfo;
        if (!table || !response.InvitingUser || !response.TablePlayers) return;
        const std::int64_t inviter = response.InvitingUser->Uid;
        if (Get<IFriendsManager>().IsBlockedUser(std::to_string(inviter)))
            return Logger::Info("Table Invitation prevented because user is blocked!");
        auto& queue = Get<InviteFromTableQueue>();
        if (queue.IsInvitedFromTableBefore(table->TableId) || !Get<IFriendsManager>().Hears(inviter)) return;
        const auto model = std::make_shared<InviteFromTableModel>();
        model->TableId = table->TableId;
        model->InviterUid = inviter;
        model->IsPairs = table->IsDouble;
        model->GameCost = table->BetChip;
        model->Jackpot = table->SafeChip;
        for (const auto& player : *response.TablePlayers)
            if (player)
                model->WaitingPlayers.push_back({.Uid = player->UserId,
                                                 .Name = player->UserName,
                                                 .Chips = player->Chips,
                                                 .Level = player->Level,
                                                 .Image = PlayerPicture(Get<IFacebookService>(), player->UserId)});
        queue.Add(model);
    }
};

}    // namespace

void RegisterLobbyAnswers(ResponseCommandTables& table) {
    table.Menu[ServerCommands::GetRooms] = MakeResponseCommand<GetRoomsResponseCommand>;
    table.Menu[ServerCommands::JoinRoom] = MakeResponseCommand<JoinRoomResponseCommand>;
    table.Menu[ServerCommands::TableList] = MakeResponseCommand<TableListResponseCommand>;
    table.Menu[ServerCommands::InvitePlayer] = MakeResponseCommand<InviteFromTableResponseCommand>;
}

}    // namespace Tessaro
