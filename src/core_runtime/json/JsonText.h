#pragma once
#include <cstdint>
#include <string>
#include <string_view>

// How texts and numbers are spelled in JSON, for the readers and writers of this folder.
namespace Vantor::Core::JsonUtil {

// Deeper texts are refused: reading and freeing them would use up the stack.
inline constexpr int DeepestNesting = 256;

int ParseHexDigit(char32_t unit);    // -1 when it is none

// What an escape stands for; `at` moves from behind its backslash to behind it. Both halves of a character are taken at once; a
// lone half is U+FFFD.
inline constexpr char32_t UnknownEscape = 0x110000, BrokenHexEscape = 0x110001;
char32_t ReadEscape(std::string_view text, std::size_t& at);

enum class Escaping { Controls, AllButAscii };
void AppendQuoted(std::string& json, std::string_view text, Escaping escaping);

// Up to 15 significant digits, a float up to 7. JSON has no words for what isn't finite: null.
void AppendNumber(std::string& json, std::int64_t value);
void AppendNumber(std::string& json, float value);
void AppendNumber(std::string& json, double value);

}  // namespace Vantor::Core::JsonUtil
