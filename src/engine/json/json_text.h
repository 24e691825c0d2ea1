#pragma once
#include <cstdint>
#include <string>
#include <string_view>

// How texts and numbers are spelled in JSON, for its readers and writers.
namespace engine {

// Deeper texts are refused: reading and freeing them would use up the stack.
inline constexpr int DeepestJson = 256;

int HexDigit(char32_t unit);    // -1 when it is none

// The character that an escape stands for; `at` moves from behind the backslash to behind the escape. A surrogate pair
// is read at once; a lone surrogate is U+FFFD.
inline constexpr char32_t UnknownJsonEscape = 0x110000, BrokenJsonHex = 0x110001;
char32_t ReadJsonEscape(std::string_view text, std::size_t& at);

enum class JsonEscaping { Controls, AllButAscii };
void AppendJsonText(std::string& json, std::string_view text, JsonEscaping escaping);

// Up to 15 significant digits, a float up to 7. JSON has no words for what isn't finite: null.
void AppendJsonNumber(std::string& json, std::int64_t value);
void AppendJsonNumber(std::string& json, float value);
void AppendJsonNumber(std::string& json, double value);

}    // namespace engine
