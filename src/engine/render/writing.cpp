#include "engine/render/writing.h"

#include <fribidi.h>

#include <algorithm>
#include <numeric>

#include "engine/base/regex.h"
#include "engine/base/text.h"
#include "engine/render/font_face.h"

namespace engine {
namespace {

constexpr char32_t LeftToRight = 0x2066, RightToLeft = 0x2067, EndOfIsolate = 0x2069, Object = 0xFFFC;

// Latin letters and usual signs, which Lato has: each is drawn as it is, one after another.
bool IsPlain(char32_t character) {
    return character < 0x300 || (character >= 0x2012 && character < 0x2023) || character == U'…' ||
           (character >= U'₠' && character < U'₽') || character == RichText::Picture || character == RichText::Space;
}

std::u32string CharactersOf(std::string_view text) {
    std::u32string characters;
    for (std::size_t at = 0; at < text.size();) characters += NextCharacter(text, at);
    return characters;
}

// Of the characters that control direction, only isolates count: the others could turn the text around them.
std::vector<FriBidiCharType> TypesOf(const std::u32string& text) {
    std::vector<FriBidiCharType> types(text.size());
    std::ranges::transform(text, types.begin(), [](char32_t character) {
        const FriBidiCharType type = fribidi_get_bidi_type(character);
        if (type == FRIBIDI_TYPE_BS) return FRIBIDI_TYPE_WS;    // the end of a paragraph would end all isolates
        return FRIBIDI_IS_EXPLICIT(type) || type == FRIBIDI_TYPE_FSI ? FRIBIDI_TYPE_BN : type;
    });
    return types;
}

bool HasDirection(const std::vector<FriBidiCharType>& types) {
    return std::ranges::any_of(types, [](FriBidiCharType type) { return FRIBIDI_IS_RTL(type); });
}

// True when the first letter and most letters run to the left: a text that only begins with an Arabic name doesn't.
// Isolated texts in it don't count.
bool RunsLeft(const std::vector<FriBidiCharType>& types) {
    int depth = 0, toLeft = 0, first = 0;
    for (const FriBidiCharType type : types) {
        if (type == FRIBIDI_TYPE_PDI) depth = std::max(0, depth - 1);
        else if (FRIBIDI_IS_ISOLATE(type)) depth++;
        else if (depth == 0 && FRIBIDI_IS_STRONG(type)) toLeft += FRIBIDI_IS_RTL(type) ? 1 : -1;
        if (first == 0) first = toLeft;
    }
    return first > 0 && toLeft > 0;
}

// Ignores isolates nested too deeply, and their ends: beyond the highest level FriBidi 1.0.8 miscounts them, and reads
// in front of its arrays.
void ForgetDeepIsolates(std::vector<FriBidiCharType>& types) {
    constexpr int deepest = 60;
    int depth = 0;
    for (FriBidiCharType& type : types) {
        if (!FRIBIDI_IS_ISOLATE(type)) continue;
        const bool isEnd = type == FRIBIDI_TYPE_PDI;
        if (isEnd && depth == 0) continue;
        if (!isEnd) depth++;
        if (depth > deepest) type = FRIBIDI_TYPE_BN;
        if (isEnd) depth--;
    }
}

// Finds the levels, and puts joined and mirrored forms in the text's place.
std::vector<FriBidiLevel> Direct(std::u32string& text, bool& runsLeft) {
    const auto length = static_cast<FriBidiStrIndex>(text.size());
    std::vector<FriBidiLevel> levels(text.size());
    std::vector<FriBidiCharType> types = TypesOf(text);
    runsLeft = RunsLeft(types);
    if (!HasDirection(types)) return levels;
    ForgetDeepIsolates(types);

    std::vector<FriBidiChar> characters(text.begin(), text.end());
    std::vector<FriBidiBracketType> brackets(text.size());
    fribidi_get_bracket_types(characters.data(), length, types.data(), brackets.data());
    // The library sorts pairs of brackets recursively, and compares each with the others: too many would crash the
    // program.
    int left = 1000;
    for (FriBidiBracketType& bracket : brackets)
        if (bracket != FRIBIDI_NO_BRACKET && --left < 0) bracket = FRIBIDI_NO_BRACKET;
    FriBidiParType direction = runsLeft ? FRIBIDI_PAR_RTL : FRIBIDI_PAR_LTR;
    if (!fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), length, &direction, levels.data()))
        throw std::bad_alloc();
    std::vector<FriBidiArabicProp> joins(text.size());
    fribidi_get_joining_types(characters.data(), length, joins.data());
    fribidi_join_arabic(types.data(), length, levels.data(), joins.data());
    fribidi_shape(FRIBIDI_FLAG_SHAPE_MIRRORING | FRIBIDI_FLAGS_ARABIC, levels.data(), length, joins.data(),
                  characters.data());
    text.assign(characters.begin(), characters.end());
    return levels;
}

// Whether a sign is a picture in colour. Some are so only when a character behind them asks for it, as for a heart.
bool IsEmoji(std::string_view sign) {
    static const Regex emoji(R"((?x) ^ (?: \p{EPres} (?!\x{FE0E}) | \p{ExtPict} [\x{FE0F}\x{200D}\p{EMod}]
        | [0-9\#*] \x{FE0F}? \x{20E3} ))");
    return emoji.LengthAt(sign, 0) > 0;
}

bool IsInvisible(char32_t character) {
    if (character < 0x300) return false;
    static const Regex invisible(R"(\p{DI})");
    return invisible.LengthAt(ToUtf8(character), 0) > 0;
}

bool Join(FontFace* face, std::string_view sign, LetterForm& form) {
    const char32_t joined = face ? face->Join(sign) : 0;
    if (joined) form.face = face, form.character = joined;
    return joined;
}

// People write their names in mathematical or full-width letters. No font of ours has them: the plain letter says as
// much.
char32_t PlainLetter(char32_t character) {
    constexpr char32_t letters = 0x1D400, behindLetters = 0x1D6A4, digits = 0x1D7CE, behindDigits = 0x1D800;
    constexpr char32_t wide = 0xFF01, behindWide = 0xFF5F;
    if (character >= letters && character < behindLetters) {    // A to Z and a to z, in one style after another
        const char32_t letter = (character - letters) % 52;
        return letter < 26 ? U'A' + letter : U'a' + letter - 26;
    }
    if (character >= digits && character < behindDigits) return U'0' + (character - digits) % 10;
    if (character >= wide && character < behindWide) return U'!' + character - wide;
    return character;
}

// Finds the font that draws a sign of one or more characters. `forms` are the characters as they look between their
// neighbours.
void FindSign(std::string_view text, std::u32string_view forms, FontFace& face, std::span<LetterForm> letters) {
    if (forms[0] == Object) return;
    if (IsEmoji(text) && Join(FontFace::ForEmoji(), text, letters[0])) return;
    std::string sign;
    for (const char32_t form : forms)
        if (!IsInvisible(form)) AppendUtf8(sign, form);
    if (sign.empty() || Join(&face, sign, letters[0]) || Join(face.ForOtherLetters(), sign, letters[0])) return;
    if (forms.size() == 1) {
        if (!Join(FontFace::ForEmoji(), sign, letters[0]))
            letters[0].face = &face, letters[0].character = PlainLetter(forms[0]);
        return;
    }
    for (std::size_t i = 0, at = 0; i < forms.size(); i++) {    // no font has the whole sign
        const std::size_t start = at;
        NextCharacter(text, at);
        FindSign(text.substr(start, at - start), forms.substr(i, 1), face, letters.subspan(i, 1));
    }
}

}    // namespace

bool FindForms(std::span<const RichText::Piece> pieces, FontFace& face, std::vector<LetterForm>& letters) {
    letters.assign(pieces.size(), {});
    if (std::ranges::all_of(pieces, IsPlain, &RichText::Piece::character)) {
        for (std::size_t i = 0; i < pieces.size(); i++) letters[i] = {&face, pieces[i].character};
        return false;
    }
    bool someRunLeft = false;
    for (std::size_t start = 0, end; start < pieces.size(); start = end + 1) {
        end = start;
        while (end < pieces.size() && pieces[end].character != '\n') end++;
        std::u32string forms;
        std::string text;
        for (const RichText::Piece& piece : pieces.subspan(start, end - start)) {
            const bool isObject = piece.character == RichText::Picture || piece.character == RichText::Space;
            forms += isObject ? Object : piece.character;
            AppendUtf8(text, forms.back());
        }
        bool runsLeft;
        const std::vector<FriBidiLevel> levels = Direct(forms, runsLeft);
        for (std::size_t i = start; i < std::min(end + 1, pieces.size()); i++) {
            letters[i].paragraph = runsLeft;
            letters[i].level = i < end ? levels[i - start] : runsLeft;
            someRunLeft |= letters[i].RunsLeft();
        }
        for (std::size_t at = 0, letter = 0; at < text.size();) {
            const std::size_t from = at, first = letter;
            SkipSign(text, at);
            for (std::size_t i = from; i < at; letter++) NextCharacter(text, i);
            FindSign(std::string_view(text).substr(from, at - from),
                     std::u32string_view(forms).substr(first, letter - first), face,
                     std::span(letters).subspan(start + first, letter - first));
        }
    }
    return someRunLeft;
}

std::vector<int> OrderLine(const std::u32string& line, std::vector<std::int8_t>& levels, int paragraph) {
    std::vector<int> order(line.size());
    std::iota(order.begin(), order.end(), 0);
    const std::vector<FriBidiCharType> types = TypesOf(line);
    const auto length = static_cast<FriBidiStrIndex>(line.size());
    const FriBidiParType direction = paragraph ? FRIBIDI_PAR_RTL : FRIBIDI_PAR_LTR;
    if (fribidi_reorder_line(FRIBIDI_FLAGS_DEFAULT, types.data(), length, 0, direction, levels.data(), nullptr,
                             order.data()) == 0)
        throw std::bad_alloc();
    return order;
}

std::string Isolated(std::string_view text, std::string_view whole) {
    if (whole.empty()) whole = text;
    constexpr unsigned char firstByte = 0xD6;    // of Hebrew; Latin letters have lower ones
    if (std::ranges::all_of(whole, [](unsigned char byte) { return byte < firstByte; })) return std::string(text);
    const std::vector<FriBidiCharType> allTypes = TypesOf(CharactersOf(whole));
    if (!HasDirection(allTypes)) return std::string(text);
    const std::u32string characters = CharactersOf(text);
    const std::vector<FriBidiCharType> types = TypesOf(characters);
    std::string result = ToUtf8(RunsLeft(allTypes) ? RightToLeft : LeftToRight);
    int depth = 1;
    for (std::size_t i = 0; i < characters.size(); i++) {
        if (types[i] == FRIBIDI_TYPE_PDI && depth == 1) continue;    // it would end the isolate around the text
        if (FRIBIDI_IS_ISOLATE(types[i])) depth += types[i] == FRIBIDI_TYPE_PDI ? -1 : 1;
        AppendUtf8(result, characters[i]);
    }
    while (depth-- > 0) AppendUtf8(result, EndOfIsolate);
    return result;
}

}    // namespace engine
