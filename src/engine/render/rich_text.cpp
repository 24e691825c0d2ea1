/*
 * Turns a text with marks into a flat list of pieces that each carry their own style. Parse walks
 * through the text and offers what stands between "<" and the next ">" to the Parser, which either
 * takes it as a mark or refuses it, and then the "<" is shown like any other character. Open marks
 * lie on stacks, and a new piece copies what is on top of them.
 */
#include "engine/render/rich_text.h"

#include <charconv>

#include "engine/base/text.h"
#include "engine/render/writing.h"
#include "engine/scene/fields.h"

namespace engine {
namespace {

constexpr char32_t Joiner = 0x2060;    // takes no room; between "<" and a name it keeps the two from being a mark

std::optional<float> Number(std::string_view text) {
    float value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    // The whole text must be a number, so "12px" is none. The comparison is negated so that NaN
    // fails too, and the limit keeps the later cast to int in range.
    if (error != std::errc() || end != text.data() + text.size() || !(std::abs(value) < 10000)) return std::nullopt;
    return value;
}

std::optional<Color> ReadColor(std::string_view text) {
    try {
        Color color;
        FromField(text, color);
        return color;
    } catch (const FieldError&) { return std::nullopt; }
}

std::string_view Unquoted(std::string_view text) {
    return text.size() >= 2 && text.front() == '"' && text.back() == '"' ? text.substr(1, text.size() - 2) : text;
}

// Colours, sizes and links have a stack each, so marks may overlap: in <color=..><size=..></color>
// the size stays open. An end without a beginning is refused and shows as text.
class Parser {
public:
    explicit Parser(RichText& result) : _result(result) {}

    // `mark` is what stands between the brackets; false when it is none.
    bool Read(std::string_view mark) {
        const auto value = [&](std::string_view name) -> std::optional<std::string_view> {
            return mark.starts_with(name) ? std::optional(mark.substr(name.size())) : std::nullopt;
        };
        if (mark == "br") return Add('\n');
        if (mark == "/color") return End(_colors);
        if (mark == "/size") return End(_sizes);
        if (mark == "/link") return End(_links);
        if (const auto text = value("color=")) {
            const auto color = ReadColor(Unquoted(*text));
            if (color) _colors.push_back(*color);
            return color.has_value();
        }
        if (const auto text = value("size=")) {
            const auto size = Number(*text);
            if (!size || *size <= 0) return false;
            _sizes.push_back(*size);
            return true;
        }
        if (const auto text = value("link=")) {
            if (Unquoted(*text).empty()) return false;
            // Taken before the link is added, so it is the index of the new entry. Links stay in
            // the result after their end mark, which keeps the indices in the pieces valid.
            _links.push_back(static_cast<int>(_result.links.size()));
            _result.links.emplace_back(Unquoted(*text));
            return true;
        }
        if (auto text = value("space=")) {
            // Lets <space=8/> mean the same as <space=8>.
            if (text->ends_with('/')) text->remove_suffix(1);
            const auto space = Number(*text);
            return space && Add(RichText::Space, 0, *space);
        }
        if (const auto text = value("sprite=\"icons\" index=")) {
            const auto index = Number(*text);
            return index && *index >= 0 && Add(RichText::Picture, static_cast<int>(*index));
        }
        return false;
    }

    bool Add(char32_t character, int picture = 0, float space = 0) {
        // An empty stack gives no value: the piece then has no size or colour of its own, and its
        // link is -1.
        const auto last = [](const auto& list) { return list.empty() ? std::nullopt : std::optional(list.back()); };
        _result.pieces.push_back({character, picture, space, last(_sizes), last(_colors), last(_links).value_or(-1)});
        return true;
    }

private:
    template <class T> static bool End(std::vector<T>& list) {
        if (list.empty()) return false;
        list.pop_back();
        return true;
    }

    RichText& _result;
    std::vector<float> _sizes;
    std::vector<Color> _colors;
    std::vector<int> _links;
};

}    // namespace

RichText RichText::Parse(std::string_view text, bool isRich) {
    RichText result;
    Parser parser(result);
    // The loop has no step of its own: either a mark moves `at` behind its ">", or NextCharacter
    // moves it on.
    for (std::size_t at = 0; at < text.size();) {
        if (isRich && text[at] == '<') {
            // In "a < b <br>" the first try reads " b <br", which is no mark. Just the "<" is
            // shown then, and the <br> still gets its turn.
            const std::size_t end = text.find('>', at);
            if (end != text.npos && parser.Read(text.substr(at + 1, end - at - 1))) {
                at = end + 1;
                continue;
            }
        }
        const char32_t character = NextCharacter(text, at);
        const bool isShown = character != '\r' && character != Joiner && character != 0x200B && character != 0xFEFF;
        // Picture and Space are marks of this parser's own, so the same characters coming from the
        // text are replaced, or they would pass for an icon or a gap.
        if (isShown) parser.Add(character == Picture || character == Space ? 0xFFFD : character);
    }
    return result;
}

// With the joiner behind it, "<br>" no longer begins with a name that Read knows. Parse drops the
// joiner, so the reader sees the plain text.
std::string Literal(std::string_view text) { return Replace(Isolated(text), "<", "<" + ToUtf8(Joiner)); }

}    // namespace engine
