#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/date_time.h"
#include "engine/json/json.h"

namespace Tessaro {

struct AchievementProgress {
    int Id = 0;
    int UserCount = 0;    // of the achievement's limit
    void Describe(engine::JsonFields& fields) {
        fields("code", Id);
        fields("userCount", UserCount);
    }
};

struct CompletedAchievement {
    int Id = 0;
    engine::DateTime Date;    // UTC
    void Describe(engine::JsonFields& fields) {
        fields("code", Id);
        fields.Milliseconds("date", Date);
    }
};

// What the server tells about a player.
struct UserProfile {
    std::int64_t Uid = 0;
    std::string Name;
    int Level = 0;
    std::int64_t Chips = 0, GameCount = 0, WinCount = 0;
    engine::DateTime JoinDate;    // UTC
    std::int64_t BiggestWin = 0, BiggestPotWin = 0;
    int BrokenPotCount = 0;
    std::vector<AchievementProgress> WaitingAchievements;
    std::vector<CompletedAchievement> CompletedAchievements;

    void Describe(engine::JsonFields& fields) {
        fields("uid", Uid);
        fields.Line("name", Name);
        fields("level", Level);
        fields("chips", Chips);
        fields("gameCount", GameCount);
        fields("winCount", WinCount);
        fields.Milliseconds("create_date", JoinDate);
        fields("biggestWin", BiggestWin);
        fields("biggestSafe", BiggestPotWin);
        fields("safeCount", BrokenPotCount);
        fields("waitingAchievements", WaitingAchievements);
        fields("achievements", CompletedAchievements);
    }
};

}    // namespace Tessaro
