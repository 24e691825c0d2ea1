#pragma once
#include <vector>

#include "social/models/Achievement.h"
#include "social/models/UserProfile.h"

namespace Tessaro {

struct IAchievementInfoProvider {
    virtual ~IAchievementInfoProvider() = default;
    virtual const Achievement* GetAchievement(int id) const = 0;    // null if unknown; don't keep the pointer
    virtual const std::vector<Achievement>& GetAchievements() const = 0;
    virtual std::vector<AchievementCategoryInfo> GetAchievementCategoryInfos(
        const std::vector<CompletedAchievement>& completed) const = 0;
};

}    // namespace Tessaro
