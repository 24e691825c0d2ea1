#include "shell/screens/ThemeType.h"

namespace Tessaro {

const engine::EnumNames& NamesOf(ThemeType) {
    using enum ThemeType;
    static const auto names = engine::MakeEnumNames<ThemeType>(
        {{Default, "Default"}, {Ramazan, "Ramazan"}, {WinterTheme, "WinterTheme"}, {RepublicDay, "RepublicDay"}});
    return names;
}

ThemeType ThemeTypeHelper::ToThemeType(std::string_view text) {
    return engine::EnumValue<ThemeType>(text).value_or(ThemeType::Default);
}

int ThemeTypeHelper::ToGiftCategory(ThemeType theme) {
    if (theme == ThemeType::Ramazan) return 9999;
    return theme == ThemeType::WinterTheme ? 10000 : 0;
}

}    // namespace Tessaro
