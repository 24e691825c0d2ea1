#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/date_time.h"
#include "engine/base/value.h"
#include "engine/json/json.h"
#include "social/models/LoyaltyType.h"

namespace Tessaro {

// A line of the game backend's boards.
struct LeaderboardPlayer {
    std::string Name;
    int Rank = 0;
    std::int64_t Uid = 0, Chips = 0;
    int Level = 0;
    engine::Value Visibility, Status;    // of the loyalty badge; their JSON type varies
    std::string Image;

    bool IsLoyaltyVisible() const;
    Tessaro::LoyaltyType LoyaltyType() const;
    bool HasImage() const { return Uid > 0 && !Image.empty(); }
    void Describe(engine::JsonFields& fields);
};

struct LeaderboardPlayerList {
    std::vector<LeaderboardPlayer> Players;
    double Time = 0;
    void Describe(engine::JsonFields& fields) {
        fields("userList", Players);
        fields("time", Time);
    }
};

enum class LeaderboardType { Top25 = 0, Daily = 1 };

struct LeaderboardCategory {
    LeaderboardType Type;
    engine::DateTime LastUpdatedTime;    // local
    std::vector<LeaderboardPlayer> Players;
    void Clear() { Players.clear(); }
    void AddPlayer(LeaderboardPlayer player) { Players.push_back(std::move(player)); }
    void UpdateRefreshTime();
};

class LeaderboardCategories {
public:
    LeaderboardCategory* GetCategory(LeaderboardType type);    // none for an unknown type
    void Clear();

private:
    std::array<LeaderboardCategory, 2> _categories{
        {{LeaderboardType::Top25, {}, {}}, {LeaderboardType::Daily, {}, {}}}};
};

}    // namespace Tessaro
