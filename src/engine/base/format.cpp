#include "engine/base/format.h"

#include <charconv>
#include <concepts>

#include "engine/base/errors.h"
#include "engine/base/number_text.h"
#include "engine/base/text.h"

namespace engine {

namespace {

// "[ 1, a ]" and "{ key = 1 }", for logs.
std::string ContentsText(const ValueList& list, const Culture& culture) {
    std::string text = "[ ";
    for (const Value& value : list) {
        if (&value != &list.front()) text += ", ";
        text += value.IsNone() ? "null" : ValueText(value, {}, culture);
    }
    return text += " ]";
}

std::string ContentsText(const ValueMap& map, const Culture& culture) {
    std::string text = "{ ";
    for (const auto& [key, value] : map) {
        if (text.size() > 2) text += ", ";
        text.append(key).append(" = ").append(value.IsNone() ? "null" : ValueText(value, {}, culture));
    }
    return text += " }";
}

// What stands between the braces: "1" or "1:N0".
std::string Filled(std::string_view place, std::span<const Value> arguments, const Culture& culture) {
    std::size_t index = 0;
    const char* const end = place.data() + place.size();
    const auto [behind, error] = std::from_chars(place.data(), end, index);
    if (error != std::errc() || (behind != end && *behind != ':')) {
        throw FormatError("Not a place for an argument: " + std::string(place));
    }
    if (index >= arguments.size()) throw FormatError("Too few arguments for the format");
    return ValueText(arguments[index], behind == end ? std::string_view() : std::string_view(behind + 1, end), culture);
}

}    // namespace

std::string FormatValues(const Culture& culture, std::string_view format, std::span<const Value> arguments) {
    std::string text;
    for (std::size_t at = 0; at < format.size(); ++at) {
        const char c = format[at];
        const bool brace = c == '{' || c == '}';
        if (!brace || format.substr(at + 1).starts_with(c)) {
            text += c;
            at += brace;
            continue;
        }
        const std::size_t end = format.find('}', at + 1);
        if (c == '}' || end == std::string_view::npos) throw FormatError("A brace stands alone in the format");
        text += Filled(format.substr(at + 1, end - at - 1), arguments, culture);
        at = end;
    }
    return text;
}

std::string FormatValuesOrRaw(const Culture& culture, std::string_view format, std::span<const Value> arguments) {
    if (arguments.empty()) return std::string(format);
    try {
        return FormatValues(culture, format, arguments);
    } catch (const FormatError&) { return std::string(format); }
}

std::string ValueText(const Value& value, std::string_view format, const Culture& culture) {
    return std::visit(
        [&]<class T>(const T& content) -> std::string {
            if constexpr (std::same_as<T, std::monostate>) {
                return "";
            } else if constexpr (std::same_as<T, bool>) {
                return content ? "True" : "False";
            } else if constexpr (std::same_as<T, char16_t>) {
                return FromUtf16({&content, 1});
            } else if constexpr (std::same_as<T, std::string>) {
                return content;
            } else if constexpr (std::same_as<T, DateTime>) {
                return content.ToText(format, culture);
            } else if constexpr (std::same_as<T, TimeSpan>) {
                return content.ToText(format);
            } else if constexpr (std::same_as<T, OtherObject>) {
                return content.text(content.object);
            } else if constexpr (requires { NumberText(content, format, culture); }) {
                return NumberText(content, format, culture);
            } else {
                return ContentsText(*content, culture);
            }
        },
        value.Get());
}

}    // namespace engine
