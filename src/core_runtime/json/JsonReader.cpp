/*
 * Reads JSON from a text step by step, so that callers can pull out the values they expect. Next
 * finds a token by its first character and moves past it, Expect checks the token, and a Parse
 * method reads the rest, going back to _tokenPosition for numbers and words. Objects and arrays
 * call ReadObject again for what is inside. An error throws a ParseException with the place
 * reached, so _position must be set before ThrowError is called.
 */
#include "core_runtime/json/JsonReader.h"

#include <array>
#include <charconv>
#include <limits>

#include "engine/base/format.h"
#include "engine/base/number_text.h"
#include "engine/base/text.h"
#include "engine/json/json_text.h"

namespace Vantor::Core::JsonUtil {

namespace {

using enum JsonToken;

constexpr JsonToken Bool = True | False;
// What may follow a number other than a lone zero, which has the narrower set below. Letters are
// absent, so 12n is an error.
constexpr JsonToken WordEnders = Whitespace | Text | Comma | Colon | ObjectBegin | ObjectEnd | ArrayBegin | ArrayEnd;
constexpr JsonToken EndsZero = Whitespace | Comma | ObjectEnd | ArrayEnd;

constexpr bool Any(JsonToken token, JsonToken of) { return (static_cast<int>(token) & static_cast<int>(of)) != 0; }

// Maps a character below 256 to the token it begins; the rest stay zero. The index is a code point
// and not a UTF-8 byte, which matters for the spaces 0x85 and 0xA0. A letter only promises a word,
// whose spelling is checked when it is read.
constexpr std::array<JsonToken, 256> Tokens = [] {
    std::array<JsonToken, 256> tokens{};
    for (const int space : {9, 10, 11, 12, 13, 32, 0x85, 0xA0}) tokens[space] = Whitespace;
    for (int digit = '0'; digit <= '9'; ++digit) tokens[digit] = Number;
    tokens['-'] = Number;
    tokens['"'] = Text;
    tokens[','] = Comma;
    tokens[':'] = Colon;
    tokens['['] = ArrayBegin;
    tokens[']'] = ArrayEnd;
    tokens['{'] = ObjectBegin;
    tokens['}'] = ObjectEnd;
    tokens['n'] = Null;
    tokens['t'] = True;
    tokens['f'] = False;
    return tokens;
}();

}    // namespace

const engine::EnumNames& NamesOf(JsonToken) {
    static const engine::EnumNames names = engine::MakeEnumNames<JsonToken>({{Undefined, "Undefined"},
                                                                             {Whitespace, "Whitespace"},
                                                                             {Null, "Null"},
                                                                             {True, "True"},
                                                                             {False, "False"},
                                                                             {Text, "Text"},
                                                                             {Number, "Number"},
                                                                             {ObjectBegin, "ObjectBegin"},
                                                                             {ObjectEnd, "ObjectEnd"},
                                                                             {ArrayBegin, "ArrayBegin"},
                                                                             {ArrayEnd, "ArrayEnd"},
                                                                             {Colon, "Colon"},
                                                                             {Comma, "Comma"}});
    return names;
}

// The text lives behind a shared pointer, so it keeps its address when the reader is copied or
// moved, and _text still points into it.
JsonReader::JsonReader(std::string text, std::size_t offset)
    : _owner(std::make_shared<const std::string>(std::move(text))), _text(*_owner) {
    // offset counts UTF-16 units while _position counts bytes: behind an é, offset 1 becomes
    // position 2.
    if (offset > 0) _position = _tokenPosition = engine::CutUtf16(_text, offset).size();
}

// Reads the next token: the expected one or null. Returns whether it is null.
bool JsonReader::StartsNull(JsonToken expected) {
    const JsonToken token = Next();
    Expect(token, Null | expected);
    if (token == Null) ParseNull();
    return token == Null;
}

bool JsonReader::ReadObjectStart() { return !StartsNull(ObjectBegin); }

// Reads the key and its colon, so the value comes next. The comma before a key is optional, but
// after a comma a key must follow: {"a":1 "b":2} passes and {"a":1,} throws. An empty result means
// that the closing brace has been read.
std::optional<JsonString> JsonReader::ReadKey() {
    const JsonToken token = Next();
    Expect(token, Comma | Text | ObjectEnd);
    if (token == ObjectEnd) return {};
    if (token == Comma) Expect(Next(), Text);
    const JsonString key = ParseJsonString();
    Expect(Next(), Colon);
    return key;
}

bool JsonReader::ReadArrayStart() { return !StartsNull(ArrayBegin); }

// Peeks so that the first element stays unread. For [] it lets ReadArrayNext take the bracket,
// which gives false.
bool JsonReader::ReadArrayInitial() { return Peek() != ArrayEnd || ReadArrayNext(); }

bool JsonReader::ReadArrayNext() {
    const JsonToken token = Next();
    Expect(token, ArrayEnd | Comma);
    return token == Comma;
}

std::optional<JsonString> JsonReader::ReadString() {
    if (StartsNull(Text)) return {};
    return ParseJsonString();
}

void JsonReader::ReadNull() { StartsNull(Null); }

std::optional<std::int32_t> JsonReader::ReadInt() {
    if (StartsNull(Number)) return {};
    return ParseInt();
}

std::optional<std::int64_t> JsonReader::ReadLong() {
    if (StartsNull(Number)) return {};
    return ParseLong();
}

std::optional<float> JsonReader::ReadFloat() {
    if (StartsNull(Number)) return {};
    return static_cast<float>(ParseNumber());
}

std::optional<double> JsonReader::ReadDouble() {
    if (StartsNull(Number)) return {};
    return ParseNumber();
}

std::optional<bool> JsonReader::ReadBool() {
    if (StartsNull(True | False)) return {};
    return ParseBool();
}

// Reads a value of whatever kind comes next. Numbers come out as doubles, even whole ones. A
// comma, colon or closing bracket here throws, which is how [1,] fails.
engine::Value JsonReader::ReadObject() {
    switch (const JsonToken token = Next()) {
        case Null: ParseNull(); return {};
        case True:
        case False: return ParseBool();
        case Text: return ParseJsonString().ToString();
        case Number: return ParseNumber();
        case ObjectBegin: return ReadMembers();
        case ArrayBegin: return ReadElements();
        default: ThrowError("Unexpected token: " + engine::EnumName(token));
    }
}

std::shared_ptr<engine::ValueMap> JsonReader::ReadDictionary() { return ReadObjectStart() ? ReadMembers() : nullptr; }
std::shared_ptr<engine::ValueList> JsonReader::ReadList() { return ReadArrayStart() ? ReadElements() : nullptr; }

std::shared_ptr<engine::ValueMap> JsonReader::ReadMembers() {
    auto members = std::make_shared<engine::ValueMap>();
    while (const auto key = ReadKey()) members->Set(key->ToString(), ReadObject());
    return members;
}

std::shared_ptr<engine::ValueList> JsonReader::ReadElements() {
    auto elements = std::make_shared<engine::ValueList>();
    for (bool more = ReadArrayInitial(); more; more = ReadArrayNext()) elements->push_back(ReadObject());
    return elements;
}

// Steps over one value with everything inside it. Peek leaves the position alone, so each branch
// reads its value from the start. Numbers and words still go through ReadObject, so broken ones
// throw here too.
void JsonReader::IgnoreObject() {
    switch (Peek()) {
        case Text: ReadString(); break;    // never decoded
        case ObjectBegin:
            ReadObjectStart();
            while (ReadKey()) IgnoreObject();
            break;
        case ArrayBegin:
            ReadArrayStart();
            for (bool more = ReadArrayInitial(); more; more = ReadArrayNext()) IgnoreObject();
            break;
        default: ReadObject();
    }
}

// Looks for the next token without moving the reader, as Peek needs. A character from 256 up
// throws at once, while an unlisted one below that comes back as a token for Expect to reject.
JsonReader::Found JsonReader::FindToken(const char* failure) const {
    for (std::size_t at = _position; at < _text.size();) {
        const std::size_t start = at;
        char32_t character = static_cast<unsigned char>(_text[at]);
        if (character < 0x80) ++at;
        else character = engine::NextCharacter(_text, at);
        if (character >= Tokens.size()) ThrowError("Unexpected character '" + CharacterAt(start) + "'");
        if (Tokens[character] != Whitespace) return {Tokens[character], start, at};
    }
    ThrowError(failure);
}

JsonToken JsonReader::Next() {
    const Found found = FindToken("Cannot get token");
    _tokenPosition = found.start;
    _position = found.end;
    // Counted here and not in Peek, so that a bracket counts once. The limit bounds the recursion
    // of ReadObject and IgnoreObject. The count stops at zero because a reader that starts at an
    // offset can meet closing brackets whose start it didn't see.
    if (Any(found.token, ObjectEnd | ArrayEnd)) _depth -= _depth > 0;
    else if (Any(found.token, ObjectBegin | ArrayBegin) && ++_depth > engine::DeepestJson)
        ThrowError("The text is nested too deeply");
    return found.token;
}

bool JsonReader::ReadChar(char32_t& character) {
    const bool hasMore = _position < _text.size();
    character = hasMore ? engine::NextCharacter(_text, _position) : 0;
    return hasMore;
}

JsonToken JsonReader::CharToToken(char32_t character) {
    return character < Tokens.size() ? Tokens[character] : Undefined;
}

JsonToken JsonReader::Peek() const { return FindToken("Cannot peek token").token; }

void JsonReader::Expect(JsonToken actual, JsonToken expected) const {
    if (Any(actual, expected)) [[likely]]
        return;
    const auto& names = NamesOf(actual);
    ThrowError(engine::Format("Unexpected token '{0}' expected '{1}'", names.FlagNamesOf(static_cast<int>(actual)),
                              names.FlagNamesOf(static_cast<int>(expected))));
}

// Starts just behind the opening quote and cuts out the raw text up to the closing one, escapes
// left as they are. A backslash skips the character after it, so in "a\"b" the inner quote doesn't
// end the string and the raw part has four characters.
JsonString JsonReader::ParseJsonString() {
    const std::size_t start = _position;
    if (start == _text.size()) ThrowError("Dummy input string");
    for (std::size_t at = start; at < _text.size(); ++at) {
        if (_text[at] == '\\') {
            ++at;
        } else if (_text[at] == '"') {
            _position = at + 1;
            return JsonString(_text, _text.substr(start, at - start));
        }
    }
    FailAt(_text.size(), "Unbalanced input string");
}

// Compares from the token's first character, since Next has moved past it. What follows the word
// isn't looked at here.
void JsonReader::ParseWord(std::string_view word, std::string_view expected) {
    if (!_text.substr(_tokenPosition).starts_with(word)) {
        ThrowError(engine::Format("Unexpected string when {0} expected at '{1}'", expected,
                                  engine::Utf16Length(_text.substr(0, _tokenPosition))));
    }
    _position = _tokenPosition + word.size();
}

bool JsonReader::ParseBool() {
    const bool value = At(_tokenPosition) == 't';
    ParseWord(value ? "true" : "false", "bool");
    return value;
}

std::int32_t JsonReader::ParseInt() { return ParseWhole<std::int32_t>("ParseInt failed. ", "an", "int"); }
std::int64_t JsonReader::ParseLong() { return ParseWhole<std::int64_t>("ParseLong failed. ", "a", "long"); }

// Returns where the digits begin. Behind a minus that is one past _tokenPosition, and ParseNumber
// tells the sign by this.
std::size_t JsonReader::FirstDigit(const char* blame, const char* within) {
    if (IsDigit(_tokenPosition)) return _tokenPosition;
    if (At(_tokenPosition) != '-')
        ThrowError(engine::Format("{0}Invalid first char '{1}'{2}", blame, CharacterAt(_tokenPosition), within));
    const std::size_t first = _tokenPosition + 1;
    if (first == _text.size()) FailAt(first, "Unexpected end of json after the '-' sign");
    if (!IsDigit(first)) {
        FailAt(first, engine::Format("{0}Invalid char '{1}' immediately after a sign char", blame, CharacterAt(first)));
    }
    return first;
}

template <class T> T JsonReader::ParseWhole(const char* blame, const char* article, const char* type) {
    const std::size_t first = FirstDigit(blame, "");
    // Lets 0 and -0 pass but not 01.
    if (_text[first] == '0' && !EndsAt(first + 1, EndsZero)) {
        FailAt(first + 1, engine::Format("Leading 0 is detected while parsing {0} {1} value", article, type));
    }
    T value = 0;
    const char* begin = _text.data();
    // Starts at the minus, if there is one, so the lowest value fits: -2147483648 is read as an
    // int, 2147483648 fails. Reading stops at a point, so 12.5 throws below.
    const auto [end, error] = std::from_chars(begin + _tokenPosition, begin + _text.size(), value);
    const auto at = static_cast<std::size_t>(end - begin);
    if (error != std::errc()) FailAt(at, engine::Format("The number exceeds the range of {0} type", type));
    if (!EndsAt(at, WordEnders)) FailAt(at, engine::Format("Unexpected character after {0} number", type));
    _position = at;
    return value;
}

double JsonReader::ParseNumber() {
    const std::size_t first = FirstDigit("", " in a number");
    // A zero without a point is finished here: 0 and -0 give 0, while 01 and 0e5 throw.
    if (_text[first] == '0' && At(first + 1) != '.') {
        if (!EndsAt(first + 1, EndsZero)) FailAt(first + 1, "Leading 0 is detected while parsing a number");
        _position = first + 1;
        return 0;
    }
    // Eighteen digits fit into 64 bits whatever they are. Further ones move at but aren't added,
    // and the length check then sends such a number to the slower path.
    constexpr std::size_t FittingDigits = 18;
    std::int64_t whole = 0;
    std::size_t at = first;
    for (; IsDigit(at); ++at)
        if (at - first < FittingDigits) whole = whole * 10 + (_text[at] - '0');
    if (at - first <= FittingDigits && EndsAt(at, WordEnders)) {
        _position = at;
        return static_cast<double>(first > _tokenPosition ? -whole : whole);
    }

    const auto step = [&] {
        // Guarantees a character at the new position, so the code below can index _text directly.
        if (++at == _text.size()) FailAt(at, "Unexpected end of json in a number");
    };
    const auto skipDigits = [&] {
        while (IsDigit(at)) ++at;
        return at;
    };
    if (At(at) == '.') step();
    std::size_t end = skipDigits();
    if ((At(at) | 0x20) == 'e') {
        step();
        if (_text[at] == '-') step();
        if (_text[at] == '+') step();    // also behind a minus
        // end moves on only if the exponent has digits. Without them the exponent is left out:
        // 1e-] reads as 1, with _position at the bracket.
        if (IsDigit(at)) end = skipDigits();
    }
    if (!EndsAt(at, WordEnders)) FailAt(at, "Unexpected character after number");
    _position = at;

    std::string_view number = _text.substr(_tokenPosition, end - _tokenPosition);
    std::string mended;
    // 1e-+5 becomes 1e-5 for the parser. mended is declared outside the if because number then
    // points into it.
    if (number.find("-+") != std::string_view::npos) number = mended = engine::Replace(std::string(number), "-+", "-");
    double value = 0;
    if (engine::TryParseNumber(number, engine::NumberStyle::Float, value)) return value;
    // The form has been checked by now, so what the parser still refuses becomes an infinity with
    // the number's sign.
    return first > _tokenPosition ? -std::numeric_limits<double>::infinity() : std::numeric_limits<double>::infinity();
}

void JsonReader::ThrowError(const std::string& message) const {
    // Counts in UTF-16 units, as the constructor's offset does, and not in bytes.
    const auto place = static_cast<int>(engine::Utf16Length(_text.substr(0, _position)));
    throw ParseException(message, TextLocation::Create(_text, 0, place, 32),
                         std::string(_text.substr(_tokenPosition, _position - _tokenPosition)));
}

void JsonReader::FailAt(std::size_t position, const std::string& message) {
    _position = position;
    ThrowError(message);
}

// The end of the text ends a number as well. at is a copy, so NextCharacter can move it without
// touching the caller's index.
bool JsonReader::EndsAt(std::size_t at, JsonToken tokens) const {
    if (at >= _text.size()) return true;
    return Any(CharToToken(engine::NextCharacter(_text, at)), tokens);
}

std::string JsonReader::CharacterAt(std::size_t at) const {
    return at < _text.size() ? engine::ToUtf8(engine::NextCharacter(_text, at)) : "";
}

}    // namespace Vantor::Core::JsonUtil
