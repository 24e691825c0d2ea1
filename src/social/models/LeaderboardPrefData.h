#pragma once
#include <cstdint>
#include <string>

#include "engine/base/clock.h"
#include "engine/base/format.h"
#include "shell/prefs/SavedData.h"
#include "shell/utils/Constants.h"

namespace Tessaro {

// Last week's winners are shown once a week: not before the week has ended whose boards the player saw last.
struct LeaderboardPrefData {
    static std::string KeyOf(const std::string& userId) {
        return engine::Format(Constants::UserSpecificPrefKey::PreviousWeekLeaderboardShownKey, userId);
    }

    std::int64_t PrevWeekLastSeen = 0;    // in milliseconds since 1970, UTC

    engine::DateTime PrevWeekLastSeenDate() const {
        return engine::DateTime::FromUnixMilliseconds(PrevWeekLastSeen).ToLocal();
    }
    bool ShouldShowLeaderboard() const { return PrevWeekLastSeenDate() < engine::clock.LocalNow(); }
    void DescribeSaved(SavedFields& fields) { fields.Member("PrevWeekLastSeen", PrevWeekLastSeen); }
};

}    // namespace Tessaro
