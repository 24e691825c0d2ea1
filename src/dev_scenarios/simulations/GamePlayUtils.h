#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "dev_scenarios/harness/IntegrationTestBase.h"
#include "server_link/responses/PlayResponses.h"

// What a game server says of a table, from joining to leaving.
namespace Tessaro::Test::PlayMode::GamePlay::GamePlayUtils {

inline const MockUser MockUserModel{.UserId = "1", .Username = "Test U.", .Chips = 1'000'000};
inline constexpr int FakeJoker = 104;

std::string JoinedTable();    // the user alone, at seat 0
std::string User1Joined();    // bots, at seats 1 to 3
std::string User2Joined();
std::string User3Joined();
std::string GameStart();
std::string UserLeft();
std::string LeaveTable();
std::string GoingDouble();
std::string EndGameResultTie();

ThrowTileResponse GetMockThrowTileResponse(int tileId);    // an automatic discard; the user is next
PickTileResponse GetMockPickTileResponse(int tileId);      // the user's draw; below 0 it names no tile

// --- for messages of a scenario's own

struct Player {
    std::int64_t Uid;
    std::string Name;
    int Level = 8, Position = -1;
    std::int64_t Chips = 378'830'320;
    std::string LevelGroup = "Shark";
    int Experience = 98;

    Player At(int position) const;
    std::string Short() const;    // JSON for table owners and matched players
    std::string Full() const;     // JSON for spectators
    std::string Seated() const;
};
inline const Player User{1, "Test U."};

struct Table {
    int TableId, RoomId = 13;
    std::int64_t Bet = 2'500'000;
    bool IsDouble = true, IsChatEnabled = true;
    std::vector<Player> Players = {}, Spectators = {};
    Player Owner;
    int Position = -1;    // of the user
};

struct Deal {
    std::vector<int> Tiles{0, 52, 13, 65, 26, 78, 39, 91, 1, 53, 14, 66, 27, 79};
    int Indicator = 87;
    std::int64_t Dealer = -3, GameId = 1;
    int StackCount = 47;
};

std::string Message(int command, const std::string& name, const std::string& fields = "");
std::string JoinMessage(const Table& table);
std::string JoinedMessage(const Player& player);
std::string LeftMessage(const Player& player, const Player& owner, std::int64_t gameId);
std::string StartMessage(const Deal& deal);

}    // namespace Tessaro::Test::PlayMode::GamePlay::GamePlayUtils
