#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "social/models/LoyaltyType.h"

namespace Tessaro {

struct TableSeatPlayerModel {
    std::string UserId, Name, FacebookImageUrl;
    bool IsLoyaltyVisible = false;
    Tessaro::LoyaltyType LoyaltyType = Tessaro::LoyaltyType::Plus;
};

// A table of the lobby's list.
struct TableModel {
    std::int64_t Id = 0;
    std::string Name;
    std::vector<std::optional<TableSeatPlayerModel>> Users;    // by seat
    std::int64_t GameCost = 0;                                 // what a player must have to sit down
    std::int64_t Bet = 0;                                      // the pot
    int MaxPlayerCount = 0;
    bool IsPairs = false;    // two teams
    friend bool operator==(const TableModel& a, const TableModel& b) { return a.Id == b.Id; }
};

}    // namespace Tessaro
