/*
 * Turns JSON text into engine values by recursive descent. NextToken skips blanks and names what
 * stands at _at, ParseValue picks the reader for that token, and the readers of maps and lists
 * call ParseValue again for what they hold. They share the position _at, so a reader must leave it
 * just behind what it has read. Where a value is given up, _at jumps to the end of the text, and
 * the levels still open fail one after another.
 */
#include "core_runtime/json/ObjectParser.h"

#include "engine/base/errors.h"
#include "engine/base/number_text.h"
#include "engine/base/text.h"
#include "engine/json/json_text.h"

namespace Vantor::Core::JsonUtil {

using enum JsonToken;

namespace {

constexpr bool IsBlank(char c) { return c == ' ' || c == '\t' || c == '\n' || c == '\r'; }

// NextToken consumes one character of this set and leaves others to NextWord, so a character added
// here needs a case in its switch.
constexpr bool EndsWord(char c) {
    return IsBlank(c) || c == '{' || c == '}' || c == '[' || c == ']' || c == ',' || c == ':' || c == '"';
}

}    // namespace

// Moves to the end of the text, so that the lists and maps that are still open fail too.
engine::Value ObjectParser::GiveUp() {
    _at = _text.size();
    // Keeps a strict NextToken from reporting an early end: the jump, not the text, brought _at
    // there.
    _isBroken = true;
    return {};
}

// Consumes the token, unless it is a number: ParseNumber reads that.
JsonToken ObjectParser::NextToken() {
    while (_at < _text.size() && IsBlank(_text[_at])) ++_at;
    if (_at == _text.size()) {
        if (_strict && !_isBroken) throw engine::FormatError("The JSON text ends too early");
        return Undefined;
    }
    const char c = _text[_at];
    if (c == '-' || (c >= '0' && c <= '9')) return Number;
    if (EndsWord(c)) ++_at;
    switch (c) {
        case '{': return ObjectBegin;
        case '}': return ObjectEnd;
        case '[': return ArrayBegin;
        case ']': return ArrayEnd;
        case ',': return Comma;
        case ':': return Colon;
        case '"': return Text;
    }
    // The word runs up to a blank or punctuation, so "nullx" is one unknown word and not null with
    // a rest.
    const std::string_view word = NextWord();
    return word == "true" ? True : word == "false" ? False : word == "null" ? Null : Undefined;
}

std::string_view ObjectParser::NextWord() {
    const std::size_t start = _at;
    while (_at < _text.size() && !EndsWord(_text[_at])) ++_at;
    return _text.substr(start, _at - start);
}

engine::Value ObjectParser::ParseValue(JsonToken token) {
    switch (token) {
        case True: return true;
        case False: return false;
        case Text: return ParseString();
        case Number: return ParseNumber();
        case ObjectBegin:
        case ArrayBegin: {
            // Bounds the recursion: with DeepestJson levels open, a further one is refused.
            if (_depth == engine::DeepestJson) {
                if (_strict) throw engine::FormatError("The JSON text is nested too deeply");
                return GiveUp();
            }
            ++_depth;
            engine::Value value = token == ObjectBegin ? ParseObject() : ParseArray();
            --_depth;
            return value;
        }
        case Undefined:
        case Colon: return GiveUp();
        // In {"a":,"b":1} the comma is taken as the value of "a", which stays empty, and the map
        // goes on with "b".
        default: return {};    // null, and a value left out
    }
}

engine::Value ObjectParser::ParseObject() {
    auto members = std::make_shared<engine::ValueMap>();
    for (;;) {
        const JsonToken token = NextToken();
        if (token == ObjectEnd) return members;
        // Commas are skipped rather than required, so {,"a":1,,} reads like {"a":1}.
        if (token == Comma) continue;
        auto key = token == Text ? ParseString() : std::nullopt;
        if (!key || NextToken() != Colon) return GiveUp();
        members->Set(std::move(*key), ParseValue(NextToken()));
    }
}

engine::Value ObjectParser::ParseArray() {
    auto elements = std::make_shared<engine::ValueList>();
    for (;;) {
        const JsonToken token = NextToken();
        if (token == ArrayEnd) return elements;
        if (token == Undefined) return GiveUp();
        if (token != Comma) elements->push_back(ParseValue(token));
    }
}

// Null when the closing quote is missing. The value around it then fails too.
std::optional<std::string> ObjectParser::ParseString() {
    std::string text;
    // start marks the first character not copied yet; plain runs are copied whole at the next
    // backslash or quote.
    for (std::size_t start = _at; _at < _text.size(); ++_at) {
        const char c = _text[_at];
        if (c != '"' && c != '\\') continue;
        text.append(_text, start, _at - start);
        ++_at;
        if (c == '"') return text;
        if (_at == _text.size()) break;
        const char32_t character = engine::ReadJsonEscape(_text, _at);
        if (character == engine::BrokenJsonHex) {
            if (_strict) throw engine::FormatError("The JSON text has a broken \\u escape");
            GiveUp();
            break;
        }
        // An unknown escape adds nothing to the text, and a strict parser accepts it too.
        if (character != engine::UnknownJsonEscape) engine::AppendUtf8(text, character);
        // The loop's ++_at undoes this step back, so the character right behind the escape is
        // looked at next.
        start = _at--;
    }
    // Each way here leaves _at at the end of the text, which is what makes the surrounding map or
    // list fail.
    return {};
}

engine::Value ObjectParser::ParseNumber() {
    const std::string_view word = NextWord();
    // The argument number picks the type and gives TryParseNumber a place to write. A lenient
    // failure is an empty value without GiveUp, so "[1-2,3]" still yields its 3.
    const auto convert = [&]<class T>(T number, engine::NumberStyle style) -> engine::Value {
        if (_strict) return engine::ParseNumber<T>(word, style);
        return engine::TryParseNumber(word, style, number) ? engine::Value(number) : engine::Value();
    };
    // A lenient parser reads "12" as a whole number and both "1.5" and "1e5" as doubles.
    const bool whole = word.find_first_of(_strict ? "." : ".eE") == std::string_view::npos;
    return whole ? convert(std::int64_t{}, engine::NumberStyle::Whole) : convert(double{}, engine::NumberStyle::Float);
}

}    // namespace Vantor::Core::JsonUtil
