#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "engine/json/json_types.h"

namespace Tessaro {

// A running game, as told to somebody who comes to its table. Tiles are ids.
struct GameInfo {
    struct TurnInfoData {
        int RemainingTime = 0;    // seconds
        std::int64_t CurrentPlayerUid = 0;
        void Describe(engine::JsonFields& fields);
    };
    struct Tiles {
        std::vector<int> TileList;
        void Describe(engine::JsonFields& fields);
    };
    struct TileHistoryInfo {
        std::vector<std::vector<int>> TileList;    // what each seat has discarded, oldest first
        void Describe(engine::JsonFields& fields);
    };
    struct UserPileInfo {
        std::int64_t UserId = 0;    // of a computer player when nobody has the seat
        int Count = 0;
        void Describe(engine::JsonFields& fields);
    };

    std::optional<TurnInfoData> TurnInfo;
    int Indicator = 0;
    int StackCount = 0;    // in the pile
    std::int64_t GameId = 0;
    std::optional<Tiles> TileIds;    // the own hand
    std::optional<TileHistoryInfo> TileHistory;
    std::vector<UserPileInfo> UserPileCounts;    // by seat
    void Describe(engine::JsonFields& fields);
    void Check() const;
};

}    // namespace Tessaro
