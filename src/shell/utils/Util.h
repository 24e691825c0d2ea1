#pragma once
#include <array>
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "shell/utils/StringExtensions.h"

namespace Tessaro {
enum class ViewName;
}

// What many screens write and read in the same way. Numbers are formatted for the game's language.
namespace Tessaro::Util {

std::string Localized(std::string_view term);    // main thread only; the term itself when there is no such text
template <class... Arguments>
std::string Localized(std::string_view term, const Arguments&... arguments) {    // which fill its {0}, {1}
    return StringExtensions::Format(Localized(term), arguments...);
}

// With its digits in groups. `isWithDot` takes the Turkish form in any language.
std::string NumberToString(std::int64_t number, bool isWithDot = false);
// "1.23 M", or the full number.
std::string ChipFormat(std::int64_t chip, bool showDollarSign = false, bool showFullNumber = false);
// Throws as ParseNumber does.
std::string ChipFormat(std::string_view chip, bool showDollarSign = false, bool showFullNumber = false);
// Reads the digits, whatever stands between them. Throws when there are none or too many.
std::int64_t ConvertToInt(std::string_view text);

std::string NameFormat(std::string_view name);    // "Ali V. D."
// For a sentence of ours: with a name that pushes its own words out of sight, a player would speak for the game.
std::string NameInSentence(std::string_view name);
std::string Md5(std::string_view input);
std::optional<std::map<std::string, std::string>> ParseQueryString(std::string_view query);    // none for an empty one

std::string FormatDate(std::int64_t seconds);                        // "02:05", "01:02:05"; whole days are left out
std::array<std::string, 3> FormatDateArray(std::int64_t seconds);    // hours, minutes, seconds
std::int64_t ConvertFromMsToSec(std::int64_t ms);

// Seats as the player sees them: 0 his own, 1 right, 2 top, 3 left. A spectator is at -1, and sees them as the server
// does.
int ConvertBackendPositionToClientPosition(int myPosition, int opponentPosition);
ViewName ConvertBackendPositionToClientViewName(int myPosition, int opponentPosition);
int GetPosFromViewName(ViewName viewName);    // -1 for any other view

}    // namespace Tessaro::Util
