#include "core_runtime/json/JsonWriter.h"

#include <stdexcept>

#include "core_runtime/json/JsonFragment.h"
#include "core_runtime/json/JsonString.h"
#include "engine/base/format.h"
#include "engine/base/text.h"
#include "engine/json/json_text.h"

namespace Vantor::Core::JsonUtil {

namespace {

constexpr bool IsDigit(char c) { return c >= '0' && c <= '9'; }
constexpr bool IsOneOf(char c, std::string_view characters) { return characters.find(c) != std::string_view::npos; }

std::string CharacterAt(std::string_view text, std::size_t at) {
    const std::size_t start = at;
    engine::NextCharacter(text, at);
    return std::string(text.substr(start, at - start));
}

std::size_t Index(std::string_view json, std::size_t at) { return engine::Utf16Length(json.substr(0, at)); }

[[noreturn]] void Refuse(std::string_view json, std::size_t at, std::string_view message) {
    throw std::invalid_argument(engine::Format(message, Index(json, at), json));
}
[[noreturn]] void RefuseCharacter(std::string_view json, std::size_t at, std::string_view message) {
    throw std::invalid_argument(engine::Format(message, CharacterAt(json, at), Index(json, at), json));
}

}    // namespace

void JsonWriter::BeforeValue() {
    if (!_groups.empty() && _groups.back() == GroupType::Object && !_objectKeyWritten) {
        throw std::logic_error("Attempted to write a value when an object key was expected.");
    }
    if (_comma) {
        *_target += ',';
        EmitNewline();
    }
    _comma = false;
}

void JsonWriter::AfterValue() {
    _comma = true;
    _objectKeyWritten = false;
}

void JsonWriter::EmitNewline() {
    if (!PrettyPrint) return;
    *_target += '\n';
    for (std::size_t depth = _groups.size(); depth > 0; --depth) *_target += TabString;
}

void JsonWriter::WriteWord(std::string_view word) {
    BeforeValue();
    *_target += word;
    AfterValue();
}

void JsonWriter::WriteNull() { WriteWord("null"); }

void JsonWriter::Write(std::int64_t value) {
    BeforeValue();
    engine::AppendJsonNumber(*_target, value);
    AfterValue();
}

void JsonWriter::Write(float value) {
    BeforeValue();
    engine::AppendJsonNumber(*_target, value);
    AfterValue();
}

void JsonWriter::Write(double value) {
    BeforeValue();
    engine::AppendJsonNumber(*_target, value);
    AfterValue();
}

void JsonWriter::Write(std::string_view text) {
    BeforeValue();
    engine::AppendJsonText(*_target, text, engine::JsonEscaping::Controls);
    AfterValue();
}

void JsonWriter::Write(const JsonFragment& fragment) {
    const std::string& json = fragment.ToString();
    if (&json == _target) WriteSerialized(std::string(json), /*validate=*/false);    // the text grows while it is read
    else WriteSerialized(json, /*validate=*/false);
}

void JsonWriter::ObjectKey(std::string_view key) {
    _objectKeyWritten = true;
    BeforeValue();
    engine::AppendJsonText(*_target, key, engine::JsonEscaping::Controls);
    *_target += ':';
}

void JsonWriter::PutNull(std::string_view key) {
    ObjectKey(key);
    WriteNull();
}

void JsonWriter::PutSerialized(std::string_view key, std::string_view json) {
    ObjectKey(key);
    WriteSerialized(json);
}

void JsonWriter::ArrayBegin(int) { Begin(GroupType::Array); }
void JsonWriter::ArrayEnd() { End(GroupType::Array); }
void JsonWriter::ObjectBegin(int) { Begin(GroupType::Object); }
void JsonWriter::ObjectEnd() { End(GroupType::Object); }

void JsonWriter::Begin(GroupType group) {
    BeforeValue();
    *_target += group == GroupType::Array ? '[' : '{';
    _groups.push_back(group);
    _objectKeyWritten = false;
    EmitNewline();
}

void JsonWriter::End(GroupType group) {
    const bool array = group == GroupType::Array;
    if (_groups.empty()) {
        throw std::logic_error(array ? "Attempted to end an array while not in an array."
                                     : "Attempted to end an object while not in an object.");
    }
    if (_groups.back() != group) {
        throw std::logic_error(array ? "Attempted to end an array while inside an object."
                                     : "Attempted to end an object while inside an array.");
    }
    _groups.pop_back();
    EmitNewline();
    *_target += array ? ']' : '}';
    AfterValue();
}

void JsonWriter::WriteSerialized(std::string_view json, bool validate) {
    const std::size_t last = json.find_last_not_of(" \t\n\r");
    if (last == std::string_view::npos) return;    // a blank text writes nothing, not even a comma
    _objectKeyWritten = true;
    BeforeValue();
    if (validate) CopyChecked(json);
    else *_target += json;

    // After an opened list, object or key the next call writes no comma.
    const char end = json[last];
    _comma = !IsOneOf(end, "[{:");
    _objectKeyWritten = end == ':';
}

// Copies all but the white space between tokens.
void JsonWriter::CopyChecked(std::string_view json) {
    char previous = '\0';
    for (std::size_t at = 0; at < json.size();) {
        const char c = json[at];
        if (IsOneOf(c, " \t\n\r")) {
            ++at;
            continue;
        }
        const bool followsValue = IsOneOf(previous, "\"0123456789]}el");
        switch (c) {
            case '"':
                if (followsValue)
                    Refuse(json, at, "Unexpected string start in serialized json string at index {0}.  String: {1}");
                at = CopyString(json, at);
                break;
            case ',':
                if (!followsValue)
                    Refuse(json, at, "Unexpected comma in serialized JSON string at index {0}.  String: {1}");
                *_target += json[at++];
                EmitNewline();
                break;
            case ':':
                if (previous != '"' || (!_groups.empty() && _groups.back() != GroupType::Object)) {
                    Refuse(
                        json, at,
                        "Unexpected colon not after a string terminator for an object key at index {0}.  String: {1}");
                }
                *_target += json[at++];
                break;
            case '[':
            case '{': {
                const bool array = c == '[';
                if (followsValue) {
                    Refuse(json, at,
                           array ? "Unexpected array start in serialized JSON string at index {0}.  String: {1}"
                                 : "Unexpected object start in serialized JSON string at index {0}.  String: {1}");
                }
                *_target += json[at++];
                _groups.push_back(array ? GroupType::Array : GroupType::Object);
                EmitNewline();
                break;
            }
            case ']':
            case '}': {
                const GroupType group = c == ']' ? GroupType::Array : GroupType::Object;
                if (_groups.empty() || _groups.back() != group || previous == ':' || previous == ',') {
                    Refuse(
                        json, at,
                        group == GroupType::Array
                            ? "Serialized JSON string will unexpectedly terminate an array at index {0}.  String: {1}"
                            : "Serialized JSON string will unexpectedly terminate an object at index {0}.  String: "
                              "{1}");
                }
                _groups.pop_back();
                EmitNewline();
                *_target += json[at++];
                break;
            }
            case 't':
            case 'f':
            case 'n': {
                const std::string_view word = c == 't' ? "true" : c == 'f' ? "false" : "null";
                if (followsValue || !json.substr(at).starts_with(word)) {
                    Refuse(json, at, "Unexpected token in serialized JSON string at index {0}.  String: {1}");
                }
                *_target += word;
                at += word.size();
                break;
            }
            default:
                if (c != '-' && !IsDigit(c)) {
                    RefuseCharacter(json, at,
                                    "Unexpected character '{0}' in serialized JSON string at index {1}.  String: {2}");
                }
                if (followsValue) {
                    RefuseCharacter(json, at,
                                    "Unexpected number start {0} in serialized json string at index {1}.  String: {2}");
                }
                at = CopyNumber(json, at);
        }
        previous = json[at - 1];
    }
    if (previous == ',')
        throw std::invalid_argument(engine::Format("Ending comma in serialized JSON string.  String: {0}", json));
}

std::size_t JsonWriter::CopyString(std::string_view json, std::size_t at) {
    const std::size_t start = at++;
    for (; at < json.size() && json[at] != '"'; ++at) {
        if (static_cast<unsigned char>(json[at]) < 32) {
            throw std::invalid_argument(
                engine::Format("Unescaped control character {0} found in JSON string at index {1}.  String: {2}",
                               int{json[at]}, Index(json, at), json));
        }
        if (json[at] != '\\' || ++at == json.size()) continue;
        if (json[at] == 'u') {
            for (int digit = 0; digit < 4; ++digit) {
                if (++at + 1 >= json.size()) {
                    Refuse(json, at,
                           "Unexpected end of string where hex digit is expected in serialized JSON string at index "
                           "{0}.  String: {1}");
                }
                if (JsonString::ParseHexDigit(static_cast<unsigned char>(json[at])) < 0) {
                    RefuseCharacter(json, at,
                                    "Unexpected character {0} where hex digit expected in serialized JSON string at "
                                    "index {1}.  String: {2}");
                }
            }
        } else if (!IsOneOf(json[at], "\"/\\bfnrt")) {
            throw std::invalid_argument(
                engine::Format("Unexpected escape sequence \\{0} in JSON string at index {1}.  String: {2}",
                               CharacterAt(json, at), Index(json, at - 1), json));
        }
    }
    if (at >= json.size()) {
        throw std::invalid_argument(
            engine::Format("String unterminated in serialized JSON string.  String: {0}", json));
    }
    _target->append(json, start, ++at - start);
    return at;
}

std::size_t JsonWriter::CopyNumber(std::string_view json, std::size_t at) {
    const std::size_t start = at++;
    bool decimal = false, exponent = false;
    for (; at < json.size() && !IsOneOf(json[at], " \t\n\r,]}"); ++at) {
        switch (const char c = json[at]) {
            case '+':
            case '-':
                if ((json[at - 1] | 0x20) != 'e') {
                    RefuseCharacter(json, at,
                                    "Serialized json string has {0} not at beginning or immediately after exponent at "
                                    "index {1}.  String: {2}");
                }
                break;
            case '.':
                if (decimal || exponent)
                    Refuse(json, at, "Serialized json string has an unexpected decimal at index {0}.  String: {1}");
                decimal = true;
                break;
            case 'e':
            case 'E':
                if (exponent)
                    Refuse(json, at,
                           "Serialized JSON string has a number with multiple exponents at index {0}.  String: {1}");
                exponent = true;
                break;
            default:
                if (!IsDigit(c))
                    RefuseCharacter(json, at,
                                    "Unexpected character {0} in serialized JSON string at index {1}.  String: {2}");
        }
    }
    _target->append(json, start, at - start);
    return at;
}

}    // namespace Vantor::Core::JsonUtil
