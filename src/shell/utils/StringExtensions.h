#pragma once
#include <string>
#include <string_view>

#include "engine/base/format.h"

namespace Tessaro::StringExtensions {

// "{0}", "{1}" and so on, as the game's language writes numbers. A format that can't be filled stays as it is.
template <class... Arguments> std::string Format(std::string_view format, const Arguments&... arguments) {
    const std::initializer_list<engine::Value> values{engine::Value(arguments)...};
    return engine::FormatValuesOrRaw(engine::Culture::Current(), format, {values.begin(), values.size()});
}

}    // namespace Tessaro::StringExtensions
