#pragma once
#include <concepts>
#include <optional>
#include <string>
#include <string_view>

#include "core_runtime/util/TextOf.h"
#include "engine/base/number_text.h"

// Converts values to texts and back, the same on every device. Reading never throws; null counts as unreadable.
namespace Vantor::Core::Util::StringUtil {

template <Textual T> std::string ToStringInvariant(const T& value) { return TextOf(value); }
template <class T> std::string ToStringInvariant(const T& value, std::string_view format) {
    return engine::ValueText(value, format);
}

int ParseInt(std::optional<std::string_view> text, int defaultValue);
bool ParseBool(std::optional<std::string_view> text, bool defaultValue);
float ParseFloat(std::optional<std::string_view> text, float defaultValue);    // also "(5)", "5-", "1e3", "¤5"

// T: a whole number of any width, float, double or engine::Decimal. `result` changes only if the text can be read.
template <class T> bool TryParseInvariant(std::optional<std::string_view> text, T& result) {
    using engine::NumberStyle;
    constexpr NumberStyle style = std::integral<T>         ? NumberStyle::Whole
                                  : std::floating_point<T> ? NumberStyle::Float
                                                           : NumberStyle::Decimal;
    return text && engine::TryParseNumber(*text, style, result);
}

}    // namespace Vantor::Core::Util::StringUtil
