/*
 * Converts between characters or numbers and their spelling in JSON. ReadJsonEscape decodes one
 * escape, while AppendJsonText copies runs of plain characters and escapes what lies between them;
 * both use the same pair of tables. The number functions append to a string that the caller owns.
 */
#include "engine/json/json_text.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/base/number_text.h"
#include "engine/base/text.h"

namespace engine {

namespace {

// Paired by position: the sign behind the backslash in one, its character in the other. The slash
// serves reading alone, as IsPlain lets it through unescaped.
constexpr std::string_view Escapes = "\"\\/bfnrt", Escaped = "\"\\/\b\f\n\r\t";

constexpr std::string_view Replacement = "\uFFFD";    // for what is no UTF-8

constexpr int NoUnit = -1;

int ReadHexUnit(std::string_view text, std::size_t at) {
    if (at + 4 > text.size()) return NoUnit;
    int unit = 0;
    for (const char digit : text.substr(at, 4)) {
        const int value = HexDigit(static_cast<unsigned char>(digit));
        if (value < 0) return NoUnit;
        unit = unit * 16 + value;
    }
    return unit;
}

void AppendHexEscape(std::string& json, char32_t unit, std::string_view digits) {
    json += "\\u";
    for (int shift = 12; shift >= 0; shift -= 4) json += digits[unit >> shift & 0xF];
}

// Bytes above 0x7F fail whether char is signed or not: they are either negative or greater than
// '~'.
constexpr bool IsPlain(char c) { return c >= ' ' && c <= '~' && c != '"' && c != '\\'; }

template <class T> void AppendFloating(std::string& json, T value) {
    // A whole number below it is written with all its digits, and without an exponent.
    constexpr T Exact = sizeof(T) == sizeof(float) ? 1e7 : 1e15;
    // Must come first: converting an infinite value to an integer is undefined.
    if (!std::isfinite(value)) json += "null";
    else if (std::abs(value) < Exact && value == std::trunc(value))
        AppendJsonNumber(json, static_cast<std::int64_t>(value));
    else json += NumberText(value);
}

}    // namespace

int HexDigit(char32_t unit) {
    if (unit >= '0' && unit <= '9') return static_cast<int>(unit - '0');
    // Makes capitals small: 'A' is 0x41 and becomes 0x61. Done before the test for digits, it
    // would turn control characters such as 0x10 into '0'.
    unit |= 0x20;
    return unit >= 'a' && unit <= 'f' ? static_cast<int>(unit - 'a' + 10) : -1;
}

char32_t ReadJsonEscape(std::string_view text, std::size_t& at) {
    const char32_t sign = NextCharacter(text, at);
    if (sign != 'u') {
        // Without the limit the cast would cut U+0162 to 0x62, a 'b'.
        const std::size_t known = sign < 0x80 ? Escapes.find(static_cast<char>(sign)) : std::string_view::npos;
        return known == std::string_view::npos ? UnknownJsonEscape : Escaped[known];
    }
    const int unit = ReadHexUnit(text, at);
    if (unit == NoUnit) return BrokenJsonHex;
    at += 4;
    // D83D and DE00 give 0x10000 + 0xF400 + 0x200 = 0x1F600. If no low surrogate follows, `at`
    // stays before the second escape, which is then read by itself.
    if ((unit & 0xFC00) == 0xD800 && text.substr(at, 2) == "\\u") {
        const int second = ReadHexUnit(text, at + 2);
        if (second != NoUnit && (second & 0xFC00) == 0xDC00) {
            at += 6;
            return 0x10000 + ((unit & 0x3FF) << 10) + (second & 0x3FF);
        }
    }
    return (unit & 0xF800) == 0xD800 ? U'\uFFFD' : static_cast<char32_t>(unit);
}

void AppendJsonText(std::string& json, std::string_view text, JsonEscaping escaping) {
    if (std::ranges::all_of(text, IsPlain)) {    // fast path for most texts
        const std::size_t start = json.size();
        // Fills the new space with quotes; the copy then overwrites all but the first and last.
        json.resize(start + text.size() + 2, '"');
        text.copy(json.data() + start + 1, text.size());
        return;
    }
    const std::string_view digits = escaping == JsonEscaping::Controls ? "0123456789ABCDEF" : "0123456789abcdef";
    json += '"';
    // Text before this place is already in json or replaced, so unescaped runs are appended in one
    // go.
    std::size_t copied = 0;
    for (std::size_t at = 0; at < text.size();) {
        if (IsPlain(text[at])) {
            ++at;
            continue;
        }
        const std::size_t start = at;
        const char32_t character = NextCharacter(text, at);
        // A broken byte also reads as U+FFFD; a real one is told by its own three bytes.
        const bool isBroken = character == U'\uFFFD' && text.substr(start, at - start) != Replacement;
        if (escaping == JsonEscaping::Controls && character > 0x9F && !isBroken) continue;
        json.append(text, copied, start - copied);
        copied = at;
        if (isBroken && escaping == JsonEscaping::Controls) {    // one wrong byte would make the whole text invalid
            json += Replacement;
            continue;
        }
        const std::size_t known =
            character < 0x80 ? Escaped.find(static_cast<char>(character)) : std::string_view::npos;
        if (known != std::string_view::npos) {
            json += '\\';
            json += Escapes[known];
        } else if (character > 0xFFFF) {
            // 0xD7C0 is 0xD800 less 0x10000 >> 10: for 0x1F600, adding 0x7D gives D83D, and the
            // low half is DE00.
            AppendHexEscape(json, 0xD7C0 + (character >> 10), digits);
            AppendHexEscape(json, 0xDC00 + (character & 0x3FF), digits);
        } else {
            AppendHexEscape(json, character, digits);
        }
    }
    json.append(text, copied);
    json += '"';
}

void AppendJsonNumber(std::string& json, std::int64_t value) {
    // The longest value has 20 characters, sign included.
    char buffer[24];
    json.append(buffer, std::to_chars(buffer, buffer + sizeof buffer, value).ptr);
}

void AppendJsonNumber(std::string& json, float value) { AppendFloating(json, value); }
void AppendJsonNumber(std::string& json, double value) { AppendFloating(json, value); }

}    // namespace engine
