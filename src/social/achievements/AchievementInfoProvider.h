#pragma once
#include <vector>

#include "engine/async/task.h"
#include "social/achievements/IAchievementInfoProvider.h"

namespace Tessaro {

// The catalogue of achievements: empty until it is loaded, or if that fails.
class AchievementInfoProvider : public IAchievementInfoProvider, public engine::TaskOwner {
public:
    AchievementInfoProvider() { engine::ReportIfFails(Load()); }

    const Achievement* GetAchievement(int id) const override;
    const std::vector<Achievement>& GetAchievements() const override { return _achievements; }
    std::vector<AchievementCategoryInfo> GetAchievementCategoryInfos(
        const std::vector<CompletedAchievement>& completed) const override;

private:
    engine::Task<> Load();

    std::vector<Achievement> _achievements;
    std::vector<AchievementCategoryInfo> _achievementCategoryInfos;    // with nothing completed
};

}    // namespace Tessaro
