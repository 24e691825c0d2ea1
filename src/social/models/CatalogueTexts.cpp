#include "social/models/CatalogueTexts.h"

#include "engine/texts/texts.h"
#include "shell/utils/StringExtensions.h"

namespace Tessaro {

static std::string Translated(const std::string& turkish, const std::string& key) {
    return engine::texts.Language() != "tr" && engine::texts.Has(key) ? engine::texts.Text(key) : turkish;
}

static std::string KeyOf(const Achievement& achievement) { return "achievement_" + std::to_string(achievement.Id); }

std::string TitleOf(const Gift& gift) { return Translated(gift.Title, "gift_" + std::to_string(gift.Id)); }

std::string TitleOf(const Achievement& achievement) {
    return Translated(achievement.Title, KeyOf(achievement) + "_title");
}

std::string DescriptionOf(const Achievement& achievement) {
    const std::string format = Translated(achievement.Description, KeyOf(achievement) + "_description");
    return StringExtensions::Format(format, achievement.Limit, achievement.Reward);
}

}    // namespace Tessaro
