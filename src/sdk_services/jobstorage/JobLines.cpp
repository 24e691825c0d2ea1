/*
 * Screens a stored job line by its length, its first characters and its commas, without parsing
 * it, and reports on the console how many jobs were skipped.
 */
#include "sdk_services/jobstorage/JobLines.h"

#include "engine/base/console.h"
#include "engine/base/format.h"
#include "engine/base/text.h"

namespace Vantor::Orvik::Services::Common {

static bool IsControlCharacter(char16_t unit) { return unit < 0x20 || (unit >= 0x7f && unit <= 0x9f); }

std::optional<std::string> ValidateSerializedJobTextLine(std::string_view line) {
    constexpr std::size_t shortest = 3, examined = 32, longestCharacterBytes = 4;
    if (line.empty()) return "Serialized string is null or empty";
    // A UTF-8 character has at most 4 bytes, so the first 128 bytes hold the 32 UTF-16 units
    // examined, and a long line needn't be converted whole.
    const std::u16string start = engine::ToUtf16(line.substr(0, examined * longestCharacterBytes)).substr(0, examined);
    if (start.size() < shortest) return "Serialized string is too short";
    // Runs backwards, so of several wrong characters the last is named; its position counts UTF-16
    // units, not bytes.
    for (std::size_t at = start.size(); at-- > 0;)
        if (IsControlCharacter(start[at]) && !engine::IsWhiteSpace(start[at]))
            return engine::Format("Serialized string contains wrong char with code {0} at position {1}",
                                  static_cast<int>(start[at]), at);
    if (line.find(',') == std::string_view::npos) return "Serialized string does not contain 'comma' as separator";
    // ReadJobLine takes what follows the last comma as the additional part, which would be empty
    // here.
    if (line.ends_with(',')) return "Serialized string ends with 'comma'";
    return {};
}

void ReportDamagedJobs(int count, const std::string& place) {
    if (count > 0) engine::console.Error(engine::Format("Skipped {0} damaged stored job(s) in {1}", count, place));
}

}    // namespace Vantor::Orvik::Services::Common
