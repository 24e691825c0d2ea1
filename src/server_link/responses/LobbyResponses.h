#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "server_link/responses/AuthenticateResponse.h"
#include "server_link/responses/TableInfo.h"
#include "table/model/TablePlayer.h"

// Rooms, their tables, and invitations to one.
namespace Tessaro {

struct GetRoomsResponse : IResponse {
    struct UserCount {
        std::int64_t Users = 0;
        int RoomId = 0;
        void Describe(engine::JsonFields& fields);
    };

    int TotalUsers = 0;
    std::optional<std::vector<UserCount>> Rooms;
    void Describe(engine::JsonFields& fields);
};

struct JoinRoomResponse : IResponse {};

struct TableListResponse : IResponse {
    struct Player {
        std::string UserId, UserName;
        std::int64_t Chips = 0, Diamonds = 0;
        int Level = 0;
        bool StatusVisibility = false;
        int Status = 0;    // a LoyaltyType
        void Describe(engine::JsonFields& fields);
    };
    struct Table {
        std::int64_t TableId = 0;
        std::int64_t Bet = 0;     // of one game
        std::int64_t Safe = 0;    // in the pot
        Tessaro::TableState TableState = Tessaro::TableState::OPEN;
        std::int64_t Dealer = 0;
        int RemainingSeconds = 0;
        bool IsPairs = false;
        std::vector<std::optional<Player>> Players;    // by seat
        void Describe(engine::JsonFields& fields);
    };

    int UserCount = 0;    // in the room
    std::optional<std::vector<Table>> TableList;
    void Describe(engine::JsonFields& fields);
};

struct InviteFromTableResponse : IResponse {
    std::optional<Tessaro::TableInfo> TableInfo;
    std::optional<AuthenticateResponse::UserData> InvitingUser;
    std::optional<std::vector<TablePlayerPtr>> TablePlayers;    // who sits there
    void Describe(engine::JsonFields& fields);
};

void RegisterLobbyAnswers(ResponseCommandTables& table);

}    // namespace Tessaro
