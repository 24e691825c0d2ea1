#pragma once
#include <utility>
#include <vector>

#include "social/achievements/IAchievementInfoProvider.h"
#include "social/profile/IProfileService.h"
#include "social/profile/IProfileViewDataBuilder.h"

namespace fakes {

class Achievements : public Tessaro::IAchievementInfoProvider {
public:
    std::vector<Tessaro::Achievement> achievements;

    const Tessaro::Achievement* GetAchievement(int id) const override {
        for (const auto& achievement : achievements)
            if (achievement.Id == id) return &achievement;
        return nullptr;
    }
    const std::vector<Tessaro::Achievement>& GetAchievements() const override { return achievements; }
    std::vector<Tessaro::AchievementCategoryInfo> GetAchievementCategoryInfos(
        const std::vector<Tessaro::CompletedAchievement>&) const override {
        return {};
    }
};

// Never asks the server, but takes what comes, and answers when it is told to.
class Profiles : public Tessaro::IProfileService {
public:
    std::vector<std::int64_t> asked;
    std::vector<std::shared_ptr<const Tessaro::UserProfile>> received;
    void Answer() { std::exchange(_answer, {}).SetResult(std::make_shared<const Tessaro::UserProfile>()); }

    engine::Task<std::shared_ptr<const Tessaro::UserProfile>> GetProfile(std::int64_t uid) override {
        asked.push_back(uid);
        return _answer.Task();
    }
    void ReceiveProfile(const std::shared_ptr<const Tessaro::UserProfile>& profile) override {
        received.push_back(profile);
    }
    std::int64_t LastRequestedUid() const override { return asked.empty() ? 0 : asked.back(); }

private:
    engine::TaskSource<std::shared_ptr<const Tessaro::UserProfile>> _answer;
};

struct ProfileTexts : Tessaro::IProfileViewDataBuilder {
    Tessaro::ProfileDataBuildType type = Tessaro::ProfileDataBuildType::Classic;
    Tessaro::ProfileDataBuildType BuildType() const override { return type; }
    void SetBuildType(Tessaro::ProfileDataBuildType value) override { type = value; }
    Tessaro::ProfileViewData Build(const Tessaro::UserProfile&) override { return {}; }
};

}    // namespace fakes
