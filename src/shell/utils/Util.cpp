/*
 * Turns amounts, player names, durations and query strings into the forms that screens need, and
 * seats into places around the player. The functions keep no state between calls, but localized
 * terms and most number formats depend on the current language or culture. Seats are first turned
 * relative to the player, and the choice of a profile view builds on that result.
 */
#include "shell/utils/Util.h"

#include "engine/base/bytes.h"
#include "engine/base/date_time.h"
#include "engine/base/number_text.h"
#include "engine/base/regex.h"
#include "engine/base/text.h"
#include "engine/base/web_text.h"
#include "engine/texts/texts.h"
#include "shell/screens/ViewName.h"

namespace Tessaro::Util {

using engine::Culture;

std::string Localized(std::string_view term) { return engine::texts.Text(term); }

// Turkish groups thousands by dots, so isWithDot gives 1.234.567 in any language.
std::string NumberToString(std::int64_t number, bool isWithDot) {
    return engine::NumberText(number, "N0", isWithDot ? Culture::TrTr() : Culture::Current());
}

std::string ChipFormat(std::int64_t chip, bool showDollarSign, bool showFullNumber) {
    constexpr std::int64_t million = 1'000'000, billion = 1'000'000'000;
    const auto shortened = [chip](std::int64_t unit, const char* name) {
        return engine::NumberText(engine::Decimal(chip) / engine::Decimal(unit), "N2", Culture::Current()) + name;
    };
    std::string text;
    // Negative amounts are below a million as well, so they are written in full. 1500000 becomes
    // 1.50 M where the culture has a decimal point.
    if (showFullNumber || chip < million) text = NumberToString(chip);
    else text = chip < billion ? shortened(million, " M") : shortened(billion, " B");
    return showDollarSign ? "$" + text : text;
}

std::string ChipFormat(std::string_view chip, bool showDollarSign, bool showFullNumber) {
    return ChipFormat(engine::ParseNumber<std::int64_t>(chip, engine::NumberStyle::Whole), showDollarSign,
                      showFullNumber);
}

// Drops everything but the digits 0 to 9, signs and separators included: "1.250" gives 1250.
std::int64_t ConvertToInt(std::string_view text) {
    std::string digits;
    for (const char c : text)
        if (c >= '0' && c <= '9') digits += c;
    return engine::ParseNumber<std::int64_t>(digits, engine::NumberStyle::Whole);
}

// Shortens the words after the first to initials: "Ali Veli Can" becomes "Ali V. C."
std::string NameFormat(std::string_view name) {
    // Up to the first letter or digit. With a variation selector or a frame behind it, it is an emoji.
    static const engine::Regex toLetter(R"((?s).*?[\p{L}\p{Nd}](?![\x{FE0F}\x{20E3}]))");
    const std::size_t letterEnd = toLetter.LengthAt(name, 0);    // 0: there is none
    std::string result;
    // The first word with a letter stays whole, as do signs before it. `isBegun`: the current word has a sign already.
    bool isWhole = true, isBegun = false;
    for (std::size_t position = 0; position < name.size();) {
        const std::size_t start = position;
        if (engine::IsWhiteSpace(engine::NextCharacter(name, position))) {
            // A leading emoji is a word that ends before letterEnd, so the name behind it still
            // stays whole. Without any letter letterEnd is 0, and only the first word stays whole.
            if (isBegun && start >= letterEnd) isWhole = false;
            isBegun = false;
            result += ' ';
        } else if (isWhole || !isBegun) {
            // NextCharacter has moved the position by one character; going back to the start lets
            // SkipSign take a whole sign, which may have several.
            engine::SkipSign(name, position = start);
            result += name.substr(start, position - start);
            if (!isWhole) result += '.';
            isBegun = true;
        }
    }
    return result;
}

std::string NameInSentence(std::string_view name) {
    constexpr std::size_t mostLetters = 40;
    // The limit counts UTF-16 units, so many emoji count as two or more. A name of exactly 40
    // stays uncut.
    return engine::Utf16Length(name) > mostLetters ? engine::CutSigns(name, mostLetters) + "…" : std::string(name);
}

std::string Md5(std::string_view input) { return engine::Md5(input); }

std::optional<std::map<std::string, std::string>> ParseQueryString(std::string_view query) {
    // No query gives no map, whereas a query without pairs gives an empty one.
    if (query.empty()) return {};
    std::map<std::string, std::string> values;
    // Pieces without an equals sign are skipped, and the last of repeated keys wins.
    for (const std::string& piece : engine::Split(engine::Replace(std::string(query), "?", ""), "&"))
        if (const auto fields = engine::Split(piece, "="); fields.size() > 1)
            values[fields[0]] = engine::PercentDecode(fields[1], /*plusIsBlank=*/false);
    return values;
}

namespace {

std::string TimeText(std::int64_t seconds, const char* format) {
    constexpr std::int64_t day = 24 * 60 * 60;
    // Whole days are dropped: 90000 seconds leave 3600, one hour.
    return engine::TimeSpan(seconds % day * engine::TimeSpan::TicksPerSecond).ToText(format);
}

}    // namespace

std::string FormatDate(std::int64_t seconds) {
    // The hour is taken within the day, as in TimeText, so 86700 gives 05:00 and 3725 gives
    // 01:02:05.
    return TimeText(seconds, seconds / 3600 % 24 == 0 ? "mm\\:ss" : "hh\\:mm\\:ss");
}

std::array<std::string, 3> FormatDateArray(std::int64_t seconds) {
    return {TimeText(seconds, "hh"), TimeText(seconds, "mm"), TimeText(seconds, "ss")};
}

std::int64_t ConvertFromMsToSec(std::int64_t ms) { return ms / 1000; }

// Turns the table so that the player's own seat is 0: from seat 3, seat 1 gives 1 - 3 = -2, then
// 2, the place opposite. Seats must lie in 0 to 3. A negative myPosition leaves them as they are.
int ConvertBackendPositionToClientPosition(int myPosition, int opponentPosition) {
    if (myPosition < 0) return opponentPosition;
    const int position = opponentPosition - myPosition;
    return position < 0 ? position + 4 : position;
}

ViewName ConvertBackendPositionToClientViewName(int myPosition, int opponentPosition) {
    switch (ConvertBackendPositionToClientPosition(myPosition, opponentPosition)) {
        case 1: return ViewName::BasicGameProfileViewRight;
        case 2: return ViewName::BasicGameProfileViewTop;
        case 3: return ViewName::BasicGameProfileViewLeft;
        // Takes 0, the player's own place, and any position outside 1 to 3.
        default: return ViewName::BasicGameProfileViewBottom;
    }
}

// Reverses the choice of view above. The result is a place on the screen, not the server's seat;
// other views give -1.
int GetPosFromViewName(ViewName viewName) {
    switch (viewName) {
        case ViewName::BasicGameProfileViewBottom: return 0;
        case ViewName::BasicGameProfileViewRight: return 1;
        case ViewName::BasicGameProfileViewTop: return 2;
        case ViewName::BasicGameProfileViewLeft: return 3;
        default: return -1;
    }
}

}    // namespace Tessaro::Util
