#include "social/models/Top100Model.h"

#include <utility>

#include "engine/base/clock.h"
#include "shell/utils/IsRecent.h"

namespace Tessaro {

void WeeklyBoards::UpdateValues(Board tournament, Board chip, Board safe, std::int64_t expireTime) {
    Tournament = std::move(tournament);
    Chip = std::move(chip);
    Safe = std::move(safe);
    ExpireTime = expireTime;
    LastUpdateTime = engine::clock.LocalNow();
    OnTop100Updated.Raise();
}

bool WeeklyBoards::IsExpired() const {
    return engine::DateTime::FromUnixMilliseconds(ExpireTime) < engine::clock.UtcNow();
}

bool Top100Model::IsUpdateRequired() const {
    return IsExpired() || !IsRecent(LastUpdateTime, engine::TimeSpan::FromSeconds(30));
}

}    // namespace Tessaro
