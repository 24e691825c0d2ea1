#include "core_runtime/util/HttpUtility.h"

#include <fmt/format.h>

#include "core_runtime/util/HttpEncoder.h"
#include "engine/base/text.h"
#include "engine/base/web_text.h"

namespace Vantor::Core::Util::HttpUtility {
namespace {

template <class Change> OptionalText Changed(TextView text, Change change) {
    if (!text) return {};
    return change(*text);
}

std::string_view AsText(BytesView bytes) { return {reinterpret_cast<const char*>(bytes.data()), bytes.size()}; }

bool IsEscape(std::string_view text, std::size_t at) {
    const auto isHex = [&](std::size_t digit) { return std::isxdigit(static_cast<unsigned char>(text[digit])) != 0; };
    return at + 2 < text.size() && text[at] == '%' && isHex(at + 1) && isHex(at + 2);
}

// Only the escaped bytes are in the encoding: what isn't escaped is text already.
std::string Decode(std::string_view text, const Encoding& encoding) {
    std::string decoded;
    while (!text.empty()) {
        std::size_t end = 0;
        while (IsEscape(text, end)) end += 3;
        const bool isEscaped = end > 0;
        while (!isEscaped && end < text.size() && !IsEscape(text, end)) ++end;
        const std::string piece = engine::PercentDecode(text.substr(0, end));
        decoded += isEscaped ? encoding.ToText(piece) : piece;
        text.remove_prefix(end);
    }
    return decoded;
}

}    // namespace

const Encoding Utf8 = {[](std::string_view text) { return std::string(text); }, engine::RepairUtf8};

OptionalText UrlEncode(TextView text, const Encoding& encoding) {
    return Changed(text,
                   [&](std::string_view text) { return HttpEncoder::Current()->UrlEncode(encoding.ToBytes(text)); });
}

std::string UrlEncode(BytesView bytes) { return HttpEncoder::Current()->UrlEncode(AsText(bytes)); }

OptionalText UrlEncodeUnicode(TextView text) {
    return Changed(text, [](std::string_view text) {
        std::string encoded;
        for (const char16_t unit : engine::ToUtf16(text))
            if (unit > 127) encoded += fmt::format("%u{:04x}", static_cast<unsigned>(unit));
            else encoded += engine::FormEncode(std::string(1, static_cast<char>(unit)), /*upperCase=*/false);
        return encoded;
    });
}

OptionalText UrlDecode(TextView text, const Encoding& encoding) {
    return Changed(text, [&](std::string_view text) { return Decode(text, encoding); });
}

std::string UrlDecode(BytesView bytes, const Encoding& encoding) {
    return encoding.ToText(engine::PercentDecode(AsText(bytes)));
}

engine::Bytes UrlDecodeToBytes(BytesView bytes) { return engine::ToBytes(engine::PercentDecode(AsText(bytes))); }

OptionalText UrlPathEncode(TextView text) {
    return Changed(text, [](std::string_view text) { return HttpEncoder::Current()->UrlPathEncode(text); });
}
OptionalText HtmlEncode(TextView text) {
    return Changed(text, [](std::string_view text) { return HttpEncoder::Current()->HtmlEncode(text); });
}
OptionalText HtmlAttributeEncode(TextView text) {
    return Changed(text, [](std::string_view text) { return HttpEncoder::Current()->HtmlAttributeEncode(text); });
}
OptionalText HtmlDecode(TextView text) {
    return Changed(text, [](std::string_view text) { return HttpEncoder::Current()->HtmlDecode(text); });
}

std::string JavaScriptStringEncode(TextView value, bool addDoubleQuotes) {
    constexpr std::string_view Named = "\b\t\n\f\r\"\\", Names = "btnfr\"\\";
    std::string encoded;
    for (const char c : value.value_or("")) {
        const std::size_t name = Named.find(c);
        if (name != Named.npos) (encoded += '\\') += Names[name];
        else if (static_cast<unsigned char>(c) < 32 || c == '\'' || c == '<' || c == '>')
            encoded += fmt::format("\\u{:04x}", static_cast<unsigned>(c));
        else encoded += c;
    }
    return addDoubleQuotes ? '"' + encoded + '"' : encoded;
}

HttpQSCollection ParseQueryString(std::string_view query, const Encoding& encoding) {
    HttpQSCollection parameters;
    if (query.starts_with('?')) query.remove_prefix(1);
    if (query.empty()) return parameters;
    for (const std::string& piece : engine::Split(*HtmlDecode(query), "&")) {
        const std::size_t sign = piece.find('=');
        HttpQSCollection::Name name;
        if (sign != piece.npos) name = Decode(piece.substr(0, sign), encoding);
        parameters.Add(std::move(name), Decode(piece.substr(sign + 1), encoding));    // without "=": the whole piece
    }
    return parameters;
}

}    // namespace Vantor::Core::Util::HttpUtility
