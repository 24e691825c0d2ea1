#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/date_time.h"
#include "engine/base/event.h"
#include "engine/json/json.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

struct LeaderboardItemModel {
    std::int64_t UserId = 0;
    std::string Name;
    std::int64_t Score = 0;    // wins or chips
    int Rank = 0;
    std::string ProfileUrl;    // the server doesn't send it
    void Describe(engine::JsonFields& fields) {
        fields("uid", UserId);
        fields.Line("name", Name);
        fields("score", Score);
        fields("rank", Rank);
    }
};

// The three boards of a week.
class WeeklyBoards : public IClearable {
public:
    using Board = std::vector<LeaderboardItemModel>;

    Board Tournament, Chip, Safe;
    std::int64_t ExpireTime = 0;        // the end of the week, in milliseconds since 1970, UTC
    engine::DateTime LastUpdateTime;    // local
    engine::Event<> OnTop100Updated;

    void UpdateValues(Board tournament, Board chip, Board safe, std::int64_t expireTime);
    void Clear() override { LastUpdateTime = {}; }

protected:
    bool IsExpired() const;
};

// This week's boards, good for half a minute.
struct Top100Model : WeeklyBoards {
    bool IsUpdateRequired() const;
};

// Last week's boards, good until this week ends.
struct PreviousTop100Model : WeeklyBoards {
    bool IsUpdateRequired() const { return IsExpired(); }
    bool IsEmpty() const { return Tournament.empty() && Chip.empty() && Safe.empty(); }
};

}    // namespace Tessaro
