#pragma once
#include <cstdint>
#include <optional>
#include <ostream>
#include <span>
#include <string>
#include <string_view>

#include "core_runtime/util/HttpQSCollection.h"
#include "core_runtime/util/TextOf.h"
#include "engine/base/bytes.h"

// Encodes and decodes texts for URLs, HTML and scripts by HttpEncoder::Current. A null text stays null.
namespace Vantor::Core::Util::HttpUtility {

using OptionalText = std::optional<std::string>;
using TextView = std::optional<std::string_view>;
using BytesView = std::span<const std::uint8_t>;

// How the bytes behind "%c3%a7" stand for characters.
struct Encoding {
    std::string (*ToBytes)(std::string_view text);
    std::string (*ToText)(std::string_view bytes);
};
extern const Encoding Utf8;

// "a b/ç" becomes "a+b%2f%c3%a7".
OptionalText UrlEncode(TextView text, const Encoding& encoding = Utf8);
std::string UrlEncode(BytesView bytes);
inline engine::Bytes UrlEncodeToBytes(std::string_view text, const Encoding& encoding = Utf8) {
    return engine::ToBytes(*UrlEncode(text, encoding));
}
inline engine::Bytes UrlEncodeToBytes(BytesView bytes) { return engine::ToBytes(UrlEncode(bytes)); }

// As UrlEncode, but with "%u00e7" for all beyond ASCII.
OptionalText UrlEncodeUnicode(TextView text);
inline engine::Bytes UrlEncodeUnicodeToBytes(std::string_view text) { return engine::ToBytes(*UrlEncodeUnicode(text)); }

// Reads what UrlEncode and UrlEncodeUnicode write. A broken escape stays as it is.
OptionalText UrlDecode(TextView text, const Encoding& encoding = Utf8);
std::string UrlDecode(BytesView bytes, const Encoding& encoding = Utf8);
engine::Bytes UrlDecodeToBytes(BytesView bytes);
inline engine::Bytes UrlDecodeToBytes(std::string_view text, const Encoding& encoding = Utf8) {
    return UrlDecodeToBytes(engine::ToBytes(encoding.ToBytes(text)));
}

OptionalText UrlPathEncode(TextView text);
OptionalText HtmlEncode(TextView text);
OptionalText HtmlAttributeEncode(TextView text);
OptionalText HtmlDecode(TextView text);
inline void HtmlEncode(TextView text, std::ostream& writer) { writer << HtmlEncode(text).value_or(""); }
inline void HtmlAttributeEncode(TextView text, std::ostream& writer) {
    writer << HtmlAttributeEncode(text).value_or("");
}
inline void HtmlDecode(TextView text, std::ostream& writer) { writer << HtmlDecode(text).value_or(""); }
template <class T>
    requires(!std::convertible_to<const T&, TextView>)
std::string HtmlEncode(const T& value) {
    return *HtmlEncode(TextOf(value));
}

// For a string literal of a script.
std::string JavaScriptStringEncode(TextView value, bool addDoubleQuotes = false);

// With or without its "?".
HttpQSCollection ParseQueryString(std::string_view query, const Encoding& encoding = Utf8);

}    // namespace Vantor::Core::Util::HttpUtility
