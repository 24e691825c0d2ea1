#pragma once
#include <initializer_list>
#include <span>
#include <string>
#include <string_view>

#include "engine/base/value.h"

namespace engine {

// "{0}", "{1:N0}", doubled braces for braces. Throws FormatError on a bad format or too few arguments.
std::string FormatValues(const Culture& culture, std::string_view format, std::span<const Value> arguments);

// One value as `format` has it.
std::string ValueText(const Value& value, std::string_view format = {}, const Culture& culture = Culture::Invariant());

template <class... Arguments>
std::string Format(const Culture& culture, std::string_view format, const Arguments&... arguments) {
    const std::initializer_list<Value> values{Value(arguments)...};
    return FormatValues(culture, format, {values.begin(), values.size()});
}
template <class... Arguments> std::string Format(std::string_view format, const Arguments&... arguments) {
    return Format(Culture::Invariant(), format, arguments...);
}

// For logs and texts from files: a format that can't be filled stays as it is, and so does one without arguments.
std::string FormatValuesOrRaw(const Culture& culture, std::string_view format, std::span<const Value> arguments);

}    // namespace engine
