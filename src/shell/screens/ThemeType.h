#pragma once
#include <string_view>

#include "engine/base/enum_names.h"

namespace Tessaro {

// How the screens are dressed for a season.
enum class ThemeType { Default = 0, Ramazan = 1, WinterTheme = 2, RepublicDay = 3 };
const engine::EnumNames& NamesOf(ThemeType);

namespace ThemeTypeHelper {
ThemeType ToThemeType(std::string_view text);    // a name in any case, or a number; else Default
constexpr ThemeType ToThemeType(ThemeType theme) { return theme; }
int ToGiftCategory(ThemeType theme);    // of the gifts that belong to it; 0 is none
}    // namespace ThemeTypeHelper

}    // namespace Tessaro
