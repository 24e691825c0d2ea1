#pragma once
#include <string>
#include <string_view>

namespace Vantor::Core::JsonUtil {

// A view of a string in a JSON text, its escapes not decoded yet. It must not outlive that text. Decoding a broken
// escape throws std::invalid_argument. Lengths and offsets count UTF-16 units.
class JsonString {
public:
    explicit JsonString(std::string_view text) : JsonString(text, text) {}
    // raw: the string's part of baseString.
    JsonString(std::string_view baseString, std::string_view raw) : _baseString(baseString), _raw(raw) {}

    std::string_view BaseString() const { return _baseString; }
    std::size_t Offset() const;
    std::size_t EscapedLength() const;
    bool IsEmpty() const { return _raw.empty(); }

    std::size_t Length() const;
    std::string ToString() const;
    std::int32_t GetHashCode() const;                    // the same for the same decoded text
    char32_t ReadCharAt(std::size_t& position) const;    // the decoded character at a byte of the raw text; moves on
    static int ParseHexDigit(char32_t unit);             // -1 if it isn't a hex digit

    friend bool operator==(const JsonString& string, std::string_view text) { return string.Equals(text); }
    // Equal texts that are escaped differently are not equal here.
    friend bool operator==(const JsonString& a, const JsonString& b) { return a._raw == b._raw; }

private:
    bool Equals(std::string_view text) const;
    bool HasEscapes() const { return _raw.find('\\') != std::string_view::npos; }

    std::string_view _baseString, _raw;
};

}    // namespace Vantor::Core::JsonUtil
