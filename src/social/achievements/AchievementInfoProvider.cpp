#include "social/achievements/AchievementInfoProvider.h"

#include <algorithm>

#include "shell/utils/Constants.h"
#include "social/catalogues/CatalogueFile.h"
#include "social/catalogues/RemoteAssetLoader.h"

namespace Tessaro {

engine::Task<> AchievementInfoProvider::Load() {
    RemoteAssetLoader<std::string> loader(Constants::Profile::AchievementsInfoTr);
    const auto file = co_await loader.GetAsset();
    if (!MergeCatalogueFile(file.get(), _achievements)) co_return;
    for (const AchievementType type : {AchievementType::Bronze, AchievementType::Silver, AchievementType::Gold}) {
        const auto count = std::ranges::count(_achievements, type, &Achievement::Type);
        _achievementCategoryInfos.push_back({.AchievementType = type, .AllCount = static_cast<int>(count)});
    }
}

const Achievement* AchievementInfoProvider::GetAchievement(int id) const {
    const auto found = std::ranges::find(_achievements, id, &Achievement::Id);
    return found == _achievements.end() ? nullptr : &*found;
}

std::vector<AchievementCategoryInfo> AchievementInfoProvider::GetAchievementCategoryInfos(
    const std::vector<CompletedAchievement>& completed) const {
    std::vector<AchievementCategoryInfo> infos = _achievementCategoryInfos;
    for (const CompletedAchievement& done : completed) {
        const Achievement* achievement = GetAchievement(done.Id);
        for (AchievementCategoryInfo& info : infos)
            if (achievement && achievement->Type == info.AchievementType) ++info.CompletedCount;
    }
    return infos;
}

}    // namespace Tessaro
