#include "core_runtime/util/HttpEncoder.h"

#include <fmt/format.h>

#include <atomic>
#include <charconv>
#include <stdexcept>

#include "engine/base/text.h"
#include "engine/base/web_text.h"

namespace Vantor::Core::Util {
namespace {

std::atomic<std::shared_ptr<HttpEncoder>> installed;

const char* Reference(char32_t character) {
    switch (character) {
        case '&': return "&amp;";
        case '<': return "&lt;";
        case '>': return "&gt;";
        case '"': return "&quot;";
        case '\'': return "&#39;";
        default: return nullptr;
    }
}

template <class Predicate> std::string Escape(std::string_view text, Predicate isEscaped) {
    std::string escaped;
    for (const char c : text)
        if (isEscaped(static_cast<unsigned char>(c))) escaped += fmt::format("%{:02x}", static_cast<unsigned char>(c));
        else escaped += c;
    return escaped;
}

// What stands for "&name;", "&#65;" or "&#x41;": one 16-bit unit, as two references may make one character. Empty when
// the reference means nothing and stays as it is.
std::u16string Referred(std::string_view name) {
    if (!name.starts_with('#')) {
        const char* entity = engine::HtmlEntity(name);
        return entity ? engine::ToUtf16(entity) : std::u16string();
    }
    const bool isHex = name.size() > 1 && (name[1] | 0x20) == 'x';
    name.remove_prefix(isHex ? 2 : 1);
    unsigned long long code = 0;
    const auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), code, isHex ? 16 : 10);
    if (error != std::errc() || end != name.data() + name.size() || code == 0) return {};
    if (code > 0xFFFF) return engine::ToUtf16(fmt::format("&#{};", code));
    return {static_cast<char16_t>(code)};
}

}    // namespace

const std::shared_ptr<HttpEncoder>& HttpEncoder::Default() {
    static const auto encoder = std::make_shared<HttpEncoder>();
    return encoder;
}

std::shared_ptr<HttpEncoder> HttpEncoder::Current() {
    auto encoder = installed.load();
    return encoder ? encoder : Default();
}

void HttpEncoder::SetCurrent(std::shared_ptr<HttpEncoder> encoder) {
    if (!encoder) throw std::invalid_argument("value");
    installed = std::move(encoder);
}

std::string HttpEncoder::UrlEncode(std::string_view bytes) const {
    return engine::FormEncode(bytes, /*upperCase=*/false);
}

std::string HttpEncoder::UrlPathEncode(std::string_view text) const {
    return Escape(text, [](unsigned char c) { return c < '!' || c > '~'; });
}

std::string HttpEncoder::HtmlEncode(std::string_view text) const {
    std::string encoded;
    for (std::size_t at = 0; at < text.size();) {
        const std::size_t start = at;
        const char32_t character = engine::NextCharacter(text, at);
        const bool isFullWidthSign = character == U'＜' || character == U'＞';
        if (const char* reference = Reference(character)) encoded += reference;
        else if ((character >= 160 && character <= 255) || isFullWidthSign)
            encoded += fmt::format("&#{};", static_cast<unsigned>(character));
        else encoded += text.substr(start, at - start);
    }
    return encoded;
}

std::string HttpEncoder::HtmlAttributeEncode(std::string_view text) const {
    std::string encoded;
    for (const char c : text)
        if (const char* reference = Reference(static_cast<unsigned char>(c)); reference && c != '>')
            encoded += reference;
        else encoded += c;
    return encoded;
}

std::string HttpEncoder::HtmlDecode(std::string_view text) const {
    if (text.find('&') == text.npos) return std::string(text);
    std::u16string decoded;
    while (!text.empty()) {
        const std::size_t end = std::min(text.find_first_of("&;", 1), text.size());
        const bool isReference = text[0] == '&' && end < text.size() && text[end] == ';';
        const std::u16string referred = isReference ? Referred(text.substr(1, end - 1)) : std::u16string();
        decoded += referred.empty() ? engine::ToUtf16(text.substr(0, end + isReference)) : referred;
        text.remove_prefix(end + isReference);
    }
    return engine::FromUtf16(decoded);
}

std::pair<std::string, std::string> HttpEncoder::HeaderNameValueEncode(std::string_view name,
                                                                       std::string_view value) const {
    const auto isControl = [](unsigned char c) { return (c < 32 && c != '\t') || c == 127; };
    return {Escape(name, isControl), Escape(value, isControl)};
}

}    // namespace Vantor::Core::Util
