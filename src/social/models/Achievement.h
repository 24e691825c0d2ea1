#pragma once
#include <string>

#include "engine/json/json.h"

namespace Tessaro {

enum class AchievementType { Bronze = 1, Silver = 2, Gold = 3 };

struct Achievement {
    std::string Description;    // {0} is the limit, {1} the reward
    int Id = 0;
    std::string ImageName;
    int Limit = 0;     // the count that completes it
    int Reward = 0;    // in chips
    std::string Title;
    AchievementType Type = AchievementType::Bronze;
    void Describe(engine::JsonFields& fields) {
        fields("reward", Reward);
        fields("id", Id);
        fields("title", Title);
        fields("image", ImageName);
        fields("description", Description);
        fields("type", Type);
        fields("limit", Limit);
    }
};

struct AchievementCategoryInfo {
    Tessaro::AchievementType AchievementType = Tessaro::AchievementType::Bronze;
    int AllCount = 0, CompletedCount = 0;
};

}    // namespace Tessaro
