#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/culture.h"

namespace engine {

// Texts are UTF-8, but lengths that players and servers notice count UTF-16 units.
std::size_t Utf16Length(std::string_view text);
std::string CutUtf16(std::string_view text, std::size_t limit);    // at most that many units, no character split
std::string CutSigns(std::string_view text, std::size_t limit);    // the same, and no sign (see SkipSign) split
std::u16string ToUtf16(std::string_view text);
std::string FromUtf16(std::u16string_view text);    // joins surrogates, replaces lone ones
void AppendUtf8(std::string& text, char32_t character);
std::string ToUtf8(char32_t character);
char32_t NextCharacter(std::string_view text, std::size_t& position);    // moves on; U+FFFD for a broken sequence
std::string RepairUtf8(std::string_view text);                           // broken sequences become U+FFFD
// Moves on behind one sign (grapheme cluster): a letter with its accents, an emoji with its skin tone, a flag.
void SkipSign(std::string_view text, std::size_t& position);

// Keys, names and headers always use the invariant rule.
std::string ToLower(std::string_view text, const Culture& culture = Culture::Invariant());
std::string ToUpper(std::string_view text, const Culture& culture = Culture::Invariant());
bool EqualsIgnoringCase(std::string_view a, std::string_view b);

bool IsWhiteSpace(char32_t character);    // U+0085 and U+00A0 too
std::string_view Trim(std::string_view text);
std::vector<std::string> Split(std::string_view text, std::string_view separator, bool skipEmpty = false);
std::string Join(const std::vector<std::string>& parts, std::string_view separator);
std::string ReplaceBreaks(std::string_view text, char with);    // each line break, of any kind
std::string Replace(std::string text, std::string_view what, std::string_view with);

}    // namespace engine
