#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "server_link/responses/IResponse.h"
#include "table/model/TablePlayer.h"

// The course of a game. Tiles are ids, players user ids.
namespace Tessaro {

struct ResponseCommandTables;

struct GameStartResponse : IResponse {
    struct Tiles {
        std::optional<std::vector<int>> TileList;
        void Describe(engine::JsonFields& fields);
    };
    struct Dealers {
        std::vector<std::int64_t> DealerList;
        std::int64_t SafeChip = 0;
        void Describe(engine::JsonFields& fields);
    };

    int StackCount = 0;         // in the pile
    Tiles TileIds;              // the own hand
    std::int64_t Dealer = 0;    // 0: as before
    int Indicator = 0;
    std::int64_t SafeChip = 0;    // in the pot
    std::int64_t GameId = 0;
    std::optional<Dealers> SafeUsers;
    void Describe(engine::JsonFields& fields);
    void Check() const;
};

struct PickTileResponse : IResponse {
    struct PickTile {
        int TileId = -1;
        void Describe(engine::JsonFields& fields);
    };

    std::int64_t From = 0;
    int PileCount = 0;
    bool IsAutoPlay = false;         // the server drew for the player
    std::optional<PickTile> Tile;    // null when the player may not see it
    void Describe(engine::JsonFields& fields);
    void Check() const;
};

struct ThrowTileResponse : IResponse {
    using ThrowTile = PickTileResponse::PickTile;

    bool IsAutoMove = false;    // the server discarded for the player
    std::int64_t NextUser = 0;
    std::optional<ThrowTile> Tile;
    void Describe(engine::JsonFields& fields);
    void Check() const;
};

// Somebody has shown the indicator.
struct TrumpResponse : IResponse {
    std::int64_t UserId = -1;
    void Describe(engine::JsonFields& fields);
};

struct GoToDoubleResponse : IResponse {
    std::int64_t UserId = 0;
    void Describe(engine::JsonFields& fields);
};

struct GameOverResponse : IResponse {
    struct GameOverPlayer {
        TablePlayerPtr Info;    // with the new chips, experience and level
        void Describe(engine::JsonFields& fields);
    };

    std::vector<std::vector<int>> TileIds;              // the winner's hand, set by set
    int LastThrownTileId = 0;                           // -1: none
    std::int64_t WinnerUid = 0, SecondWinnerUid = 0;    // 0: none
    std::int64_t WinAmount = 0, SafeAmount = 0;
    bool IsWinSafe = false;    // the pot was won, too
    std::int64_t NewDealer = 0;
    std::vector<GameOverPlayer> TablePlayers;

    std::vector<TablePlayerPtr> Winners() const;
    void Describe(engine::JsonFields& fields);
    void Check() const;
};

// The server's answer when a laid-out hand doesn't win.
struct GameEndFailResponse : IResponse {};

struct ChipUpdateResponse : IResponse {
    int Event = 0;            // an EventType
    std::int64_t Chip = 0;    // by how much
    std::int64_t UserId = 0;
    int Level = 0;    // the new one, for EventType::LevelChange
    void Describe(engine::JsonFields& fields);
};

void RegisterPlayAnswers(ResponseCommandTables& table);

}    // namespace Tessaro
