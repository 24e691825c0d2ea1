#include "core_runtime/json/JsonString.h"

#include <stdexcept>

#include "engine/base/format.h"
#include "engine/base/text.h"
#include "engine/json/json_text.h"

namespace Vantor::Core::JsonUtil {

int JsonString::ParseHexDigit(char32_t unit) { return engine::HexDigit(unit); }

std::size_t JsonString::Offset() const {
    return engine::Utf16Length(_baseString.substr(0, static_cast<std::size_t>(_raw.data() - _baseString.data())));
}

std::size_t JsonString::EscapedLength() const { return engine::Utf16Length(_raw); }

std::size_t JsonString::Length() const { return HasEscapes() ? engine::Utf16Length(ToString()) : EscapedLength(); }

std::string JsonString::ToString() const {
    if (!HasEscapes()) return std::string(_raw);
    std::string text;
    text.reserve(_raw.size());
    for (std::size_t at = 0; at < _raw.size();) {
        if (_raw[at] == '\\') engine::AppendUtf8(text, ReadCharAt(at));
        else text += _raw[at++];
    }
    return text;
}

std::int32_t JsonString::GetHashCode() const {
    std::uint32_t hash = 1;
    for (const char16_t unit : engine::ToUtf16(ToString())) hash = hash * 33 + unit;
    return hash == 0 ? 1 : static_cast<std::int32_t>(hash);
}

char32_t JsonString::ReadCharAt(std::size_t& position) const {
    if (_raw[position] != '\\') return engine::NextCharacter(_raw, position);
    std::size_t at = position + 1;
    const char32_t character = engine::ReadJsonEscape(_raw, at);
    if (character == engine::UnknownJsonEscape || character == engine::BrokenJsonHex) {
        if (character == engine::BrokenJsonHex)
            while (at < _raw.size() && ParseHexDigit(static_cast<unsigned char>(_raw[at])) >= 0) ++at;
        const std::size_t place =
            Offset() + engine::Utf16Length(_raw.substr(0, character == engine::UnknownJsonEscape ? position + 1 : at));
        throw std::invalid_argument(
            character == engine::BrokenJsonHex
                ? engine::Format("Invalid hex character at position {0}.  String: {1}", place, _baseString)
                : engine::Format("Invalid escape sequence '{0}' at pos {1}.  String: {2}",
                                 _raw.substr(position + 1, at - position - 1), place, _baseString));
    }
    position = at;
    return character;
}

bool JsonString::Equals(std::string_view text) const {
    if (!HasEscapes()) return _raw == text;
    std::size_t at = 0, other = 0;
    while (at < _raw.size() && other < text.size())
        if (ReadCharAt(at) != engine::NextCharacter(text, other)) return false;
    return at == _raw.size() && other == text.size();
}

}    // namespace Vantor::Core::JsonUtil
