/*
 * Decodes UTF-8 character by character and builds measuring, cutting, case changes, conversion and
 * trimming on that. The decoding loops pass a byte position to NextCharacter, which moves it on by
 * at least one byte, so they end on broken input too. Whatever is encoded again goes through
 * AppendUtf8, which lets no invalid character out. Positions are in bytes, while the limits for
 * cutting are in UTF-16 units. Split, Join and Replace compare and copy bytes without decoding.
 */
#include "engine/base/text.h"

#include <wctype.h>

#include <algorithm>
#include <clocale>
#include <stdexcept>

#include "engine/base/regex.h"

namespace engine {

namespace {

// A correctly encoded U+FFFD in a text gives the same value, so callers can't tell it from a
// broken sequence.
constexpr char32_t Broken = 0xFFFD;

std::size_t Units(char32_t character) { return character > 0xFFFF ? 2 : 1; }

bool IsAscii(std::string_view text) {
    return std::all_of(text.begin(), text.end(), [](char c) { return static_cast<signed char>(c) >= 0; });
}

// The C library's Unicode tables, whatever locale the process has.
locale_t Letters() {
    // Made at the first use and kept until the process ends. Only characters beyond ASCII get
    // here, so plain text works even without the locale.
    static const locale_t letters = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    if (!letters) throw std::runtime_error("The C.UTF-8 locale is missing");
    return letters;
}

char32_t Lower(char32_t c, bool turkish) {
    if (turkish && c == U'I') return U'ı';
    // Without the Turkish rule the dotted capital stays as it is and never reaches the C library's
    // table.
    if (c == U'İ') return turkish ? U'i' : c;
    if (c < 0x80) return c >= 'A' && c <= 'Z' ? c + 32 : c;
    return towlower_l(c, Letters());
}

char32_t Upper(char32_t c, bool turkish) {
    if (turkish && c == U'i') return U'İ';
    if (c == U'ı') return turkish ? U'I' : c;
    if (c < 0x80) return c >= 'a' && c <= 'z' ? c - 32 : c;
    return towupper_l(c, Letters());
}

template <char32_t (*Change)(char32_t, bool)> std::string ChangeCase(std::string_view text, const Culture& culture) {
    std::string result;
    result.reserve(text.size());
    for (std::size_t at = 0; at < text.size();) {
        AppendUtf8(result, Change(NextCharacter(text, at), culture.turkishLetters));
    }
    return result;
}

}    // namespace

char32_t NextCharacter(std::string_view text, std::size_t& position) {
    // Past the end this reads 0, which is no valid later byte, so a sequence cut off by the end
    // counts as broken.
    const auto byte = [&]() -> std::uint8_t { return position < text.size() ? text[position] : 0; };
    const std::uint8_t lead = byte();
    ++position;
    if (lead < 0x80) return lead;
    // The number of bytes after the lead. Those from 0x80 to 0xC1 and from 0xF5 up can't begin a
    // character.
    int more = lead < 0xC2 ? 0 : lead < 0xE0 ? 1 : lead < 0xF0 ? 2 : lead < 0xF5 ? 3 : 0;
    if (more == 0) return Broken;

    // The second byte's range keeps out overlong forms, surrogates and what lies past the last character.
    std::uint8_t from = lead == 0xE0 ? 0xA0 : lead == 0xF0 ? 0x90 : 0x80;
    std::uint8_t to = lead == 0xED ? 0x9F : lead == 0xF4 ? 0x8F : 0xBF;
    // Keeps the lead's payload bits: for C3 A9 that is 3, and 3 << 6 | 0x29 gives 0xE9, "é".
    char32_t character = lead & (0x3F >> more);
    for (; more > 0; --more, from = 0x80, to = 0xBF) {
        // The offending byte isn't consumed, as it may begin the next character: E2 82 41 gives
        // one U+FFFD, then "A".
        if (byte() < from || byte() > to) return Broken;
        character = character << 6 | (byte() & 0x3F);
        ++position;
    }
    return character;
}

void AppendUtf8(std::string& text, char32_t character) {
    if (character > 0x10FFFF || (character >= 0xD800 && character < 0xE000)) character = Broken;
    const auto tail = [&](int shift) { return static_cast<char>(0x80 | (character >> shift & 0x3F)); };
    if (character < 0x80) {
        text += static_cast<char>(character);
    } else if (character < 0x800) {
        text += {static_cast<char>(0xC0 | character >> 6), tail(0)};
    } else if (character < 0x10000) {
        text += {static_cast<char>(0xE0 | character >> 12), tail(6), tail(0)};
    } else {
        text += {static_cast<char>(0xF0 | character >> 18), tail(12), tail(6), tail(0)};
    }
}

std::string ToUtf8(char32_t character) {
    std::string text;
    AppendUtf8(text, character);
    return text;
}

std::string RepairUtf8(std::string_view text) {
    std::string result;
    result.reserve(text.size());
    for (std::size_t at = 0; at < text.size();) {
        if (static_cast<unsigned char>(text[at]) < 0x80) result += text[at++];
        else AppendUtf8(result, NextCharacter(text, at));
    }
    return result;
}

void SkipSign(std::string_view text, std::size_t& position) {
    // \X alone would join an emoji to a preceding one that has a skin tone.
    static const Regex sign(R"((?x) \p{ExtPict} (?&rest) (?: \x{200D} \p{ExtPict} (?&rest) )* \x{200D}? | \X
        (?(DEFINE) (?<rest> (?: (?!\x{200D}) \p{GrExt} | \p{EMod} )* )))");
    constexpr char32_t firstAccent = 0x300;    // characters below it never join the one before
    constexpr std::size_t longest = 1000;      // bytes. The library reads all that it is given, for each sign anew
    const std::size_t start = position;
    const char32_t first = NextCharacter(text, position);
    std::size_t behind = position;
    // Spares the costly pattern for nearly all plain text. One character has been passed by now,
    // even at the end of the text, and CutSigns relies on that to stop.
    if (first == Broken || position == text.size() || NextCharacter(text, behind) < firstAccent) return;
    // The length is 0 when the pattern finds nothing or gives up; the maximum then keeps the step
    // of one character. A sign longer than the window is split.
    position = std::max(position, start + sign.LengthAt(text.substr(0, start + longest), start));
}

std::size_t Utf16Length(std::string_view text) {
    std::size_t length = 0;
    for (std::size_t at = 0; at < text.size();) length += Units(NextCharacter(text, at));
    return length;
}

std::string CutUtf16(std::string_view text, std::size_t limit) {
    std::size_t end = 0;
    // The end moves only after a character has fitted: "a😀" with limit 2 needs 3 units, so just
    // "a" stays.
    for (std::size_t at = 0, units = 0; at < text.size(); end = at) {
        units += Units(NextCharacter(text, at));
        if (units > limit) break;
    }
    return std::string(text.substr(0, end));
}

std::string CutSigns(std::string_view text, std::size_t limit) {
    const std::size_t most = CutUtf16(text, limit).size();
    std::size_t end = 0;
    // Keeps the last border between signs that lies within the limit. An "e" with a separate
    // accent and limit 1 gives an empty text, not a bare "e".
    for (std::size_t at = 0; at <= most; SkipSign(text, at)) end = at;
    return std::string(text.substr(0, end));
}

std::u16string ToUtf16(std::string_view text) {
    std::u16string result;
    result.reserve(text.size());
    for (std::size_t at = 0; at < text.size();) {
        const char32_t character = NextCharacter(text, at);
        if (character > 0xFFFF) {
            // 0xD7C0 is 0xD800 less 0x40, the part that 0x10000 adds after the shift. U+1F600
            // becomes D83D DE00.
            result += static_cast<char16_t>(0xD7C0 + (character >> 10));
            result += static_cast<char16_t>(0xDC00 | (character & 0x3FF));
        } else {
            result += static_cast<char16_t>(character);
        }
    }
    return result;
}

std::string FromUtf16(std::u16string_view text) {
    std::string result;
    result.reserve(text.size());
    for (std::size_t at = 0; at < text.size(); ++at) {
        char32_t character = text[at];
        // A surrogate without its partner falls through unchanged, and AppendUtf8 replaces it.
        if ((character & 0xFC00) == 0xD800 && at + 1 < text.size() && (text[at + 1] & 0xFC00) == 0xDC00) {
            character = 0x10000 + ((character & 0x3FF) << 10) + (text[++at] & 0x3FF);
        }
        AppendUtf8(result, character);
    }
    return result;
}

std::string ToLower(std::string_view text, const Culture& culture) { return ChangeCase<Lower>(text, culture); }
std::string ToUpper(std::string_view text, const Culture& culture) { return ChangeCase<Upper>(text, culture); }

bool EqualsIgnoringCase(std::string_view a, std::string_view b) {
    if (IsAscii(a) && IsAscii(b)) {
        const auto equal = [](char x, char y) { return Lower(x, /*turkish=*/false) == Lower(y, /*turkish=*/false); };
        return std::equal(a.begin(), a.end(), b.begin(), b.end(), equal);
    }
    // Upper case brings together letters with two small forms, such as "σ" and "ς". Broken
    // sequences become U+FFFD on both sides and so compare equal.
    return ToUpper(a) == ToUpper(b);
}

bool IsWhiteSpace(char32_t c) {
    return c == ' ' || (c >= '\t' && c <= '\r') || c == 0x85 || c == 0xA0 || c == 0x1680 ||
           (c >= 0x2000 && c <= 0x200A) || c == 0x2028 || c == 0x2029 || c == 0x202F || c == 0x205F || c == 0x3000;
}

std::string_view Trim(std::string_view text) {
    // Starting at the end makes a text of blanks give an empty view. The result points into the
    // caller's text, which must outlive it.
    std::size_t begin = text.size(), end = text.size();
    for (std::size_t at = 0; at < text.size();) {
        const std::size_t start = at;
        if (IsWhiteSpace(NextCharacter(text, at))) continue;
        begin = std::min(begin, start);
        end = at;
    }
    return text.substr(begin, end - begin);
}

std::vector<std::string> Split(std::string_view text, std::string_view separator, bool skipEmpty) {
    std::vector<std::string> parts;
    for (std::size_t start = 0; start <= text.size();) {
        // An empty separator yields the whole text as one part. "a," gives "a" and an empty part,
        // because a start equal to the size still counts.
        const std::size_t end = separator.empty() ? text.size() : std::min(text.find(separator, start), text.size());
        if (end > start || !skipEmpty) parts.emplace_back(text.substr(start, end - start));
        start = end + std::max<std::size_t>(separator.size(), 1);
    }
    return parts;
}

std::string Join(const std::vector<std::string>& parts, std::string_view separator) {
    std::string result;
    for (const std::string& part : parts) {
        // Compares addresses, not contents, so a later part equal to the first still gets its
        // separator.
        if (&part != &parts.front()) result += separator;
        result += part;
    }
    return result;
}

std::string ReplaceBreaks(std::string_view text, char with) {
    std::string result;
    for (std::size_t at = 0; at < text.size();) {
        const std::size_t start = at;
        const char32_t character = NextCharacter(text, at);
        // Drops the first half of a CR LF pair, so that the pair yields one replacement.
        if (character == '\r' && text.substr(at).starts_with('\n')) continue;
        const bool isBreak =
            (character >= '\n' && character <= '\r') || character == 0x85 || character == 0x2028 || character == 0x2029;
        if (isBreak) result += with;
        else result += text.substr(start, at - start);
    }
    return result;
}

std::string Replace(std::string text, std::string_view what, std::string_view with) {
    // An empty search text would be found at the same place forever.
    if (what.empty() || text.find(what) == std::string::npos) return text;
    std::string result;
    for (std::size_t start = 0;;) {
        const std::size_t end = text.find(what, start);
        // After the last find the length is far too large, and append clips it to the rest.
        // Inserted text isn't searched again: "aaa" with "aa" to "b" gives "ba".
        result.append(text, start, end - start);
        if (end == std::string::npos) return result;
        result += with;
        start = end + what.size();
    }
}

}    // namespace engine
