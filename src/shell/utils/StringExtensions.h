#pragma once
#include <span>
#include <string>
#include <string_view>

#include "engine/base/format.h"

namespace Tessaro::StringExtensions {

std::string FormatValues(std::string_view format, std::span<const engine::Value> values);
// "{0}", "{1}" and so on, as the game's language writes numbers. A format that can't be filled stays as it is, and a
// name that runs to the left leaves the order of the words around it.
template <class... Arguments> std::string Format(std::string_view format, const Arguments&... arguments) {
    const std::initializer_list<engine::Value> values{engine::Value(arguments)...};
    return FormatValues(format, {values.begin(), values.size()});
}

}    // namespace Tessaro::StringExtensions
