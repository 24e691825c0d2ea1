#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "server_link/responses/GameInfo.h"
#include "server_link/responses/IResponse.h"
#include "server_link/responses/TableInfo.h"
#include "table/model/TablePlayer.h"

// Who is at the table.
namespace Tessaro {

struct ResponseCommandTables;

// The state of the bonus chest at the table.
struct TimeBonusData {
    int BonusType = 0;                          // the stage, from 1; 0 after the last
    std::int64_t RemainingTimeToCollect = 0;    // milliseconds
    bool IsReadyToCollect = false;
    void Describe(engine::JsonFields& fields);
};

enum class JoinTableError {
    Closed = 1,
    NotEnoughChips = 3,
    AlreadyInTable = 4,
    GameFull = 5,
    NotEligible = 6,
    TableClosed = 99
};

struct JoinTable {
    static bool IsValidError(int errorCode);    // whether there is a text for this error
};

struct JoinTableResponse : IResponse {
    std::vector<TablePlayerPtr> TablePlayers, TableSpectators;
    TablePlayerPtr TableOwner;
    std::optional<Tessaro::TableInfo> TableInfo;    // absent only in a refusal
    int RoomId = 0;
    int Position = 0;    // the own seat; -1 for who only watches
    std::optional<Tessaro::TimeBonusData> TimeBonusData;
    std::optional<GameInfo> Game;    // the running one
    void Describe(engine::JsonFields& fields);
    void Check() const;
};

struct PlayerJoinTableResponse : IResponse {
    TablePlayerPtr TablePlayer;
    void Describe(engine::JsonFields& fields);
    void Check() const;
};

struct PlayerLeftTableResponse : IResponse {
    TablePlayerPtr LeftPlayer;
    TablePlayerPtr OwnerPlayer;    // from now on
    void Describe(engine::JsonFields& fields);
};

// A computer player takes a seat. Unless it is a tournament's, he is forgotten when the game ends: the next one needs
// this message again.
struct BotUserResponse : IResponse {
    int Position = 0;
    std::int64_t BotId = 0;
    void Describe(engine::JsonFields& fields);
    void Check() const;
};

struct SitTableResponse : IResponse {
    std::int64_t TableId = 0;
    int TablePosition = 0;
    void Describe(engine::JsonFields& fields);
};

struct CreateTableResponse : IResponse {
    static constexpr int CreateTableInsufficientChips = 4, CreateTableNotEligible = 6;    // error codes

    std::optional<TableInfo> Table;
    void Describe(engine::JsonFields& fields);
};

struct ReturnToRoomResponse : IResponse {
    bool IsNoChips = false;     // too few for the next game
    bool IsAutoKick = false;    // the server had to move for the player too often
    void Describe(engine::JsonFields& fields);
};

struct LeaveRoomResponse : IResponse {};
struct StandResponse : IResponse {};    // no command number leads to it

void RegisterJoinTableAnswers(ResponseCommandTables& table);
void RegisterMembershipAnswers(ResponseCommandTables& table);

}    // namespace Tessaro
