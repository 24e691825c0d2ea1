#include "social/models/LeaderboardCategories.h"

#include "engine/base/clock.h"
#include "engine/base/format.h"
#include "engine/base/number_text.h"

namespace Tessaro {

bool LeaderboardPlayer::IsLoyaltyVisible() const {
    const bool* isVisible = Visibility.As<bool>();
    return isVisible && *isVisible;
}

Tessaro::LoyaltyType LeaderboardPlayer::LoyaltyType() const {
    int type = 0;
    engine::TryParseNumber(engine::ValueText(Status), engine::NumberStyle::Whole, type);
    return static_cast<Tessaro::LoyaltyType>(type);
}

void LeaderboardPlayer::Describe(engine::JsonFields& fields) {
    fields.Line("userName", Name);
    fields("rank", Rank);
    fields("userId", Uid);
    fields("chips", Chips);
    fields("level", Level);
    fields("visibility", Visibility);
    fields("status", Status);
    fields("Image", Image);
}

void LeaderboardCategory::UpdateRefreshTime() { LastUpdatedTime = engine::clock.LocalNow(); }

LeaderboardCategory* LeaderboardCategories::GetCategory(LeaderboardType type) {
    for (auto& category : _categories)
        if (category.Type == type) return &category;
    return nullptr;
}

void LeaderboardCategories::Clear() {
    for (auto& category : _categories) category.Clear();
}

}    // namespace Tessaro
