#pragma once
#include <vector>

#include "social/models/Achievement.h"
#include "social/models/UserProfile.h"

namespace Tessaro {

struct IAchievementInfoProvider {
    virtual ~IAchievementInfoProvider() = default;
    virtual const Achievement* GetAchievement(int id) const = 0;    // none when it isn't known; use it at once
    virtual const std::vector<Achievement>& GetAchievements() const = 0;
    virtual std::vector<AchievementCategoryInfo> GetAchievementCategoryInfos(
        const std::vector<CompletedAchievement>& completed) const = 0;
};

}    // namespace Tessaro
