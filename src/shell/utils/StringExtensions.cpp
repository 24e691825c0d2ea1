/*
 * Fills a format by the rules of the current culture, once text arguments are isolated from the
 * direction of the words around them.
 */
#include "shell/utils/StringExtensions.h"

#include "engine/render/writing.h"

namespace Tessaro::StringExtensions {

std::string FormatValues(std::string_view format, std::span<const engine::Value> values) {
    // A copy, because the caller's values are const.
    std::vector<engine::Value> shown(values.begin(), values.end());
    for (engine::Value& value : shown)
        if (const std::string* text = value.Text()) value = engine::Isolated(*text);
    return engine::FormatValuesOrRaw(engine::Culture::Current(), format, shown);
}

}    // namespace Tessaro::StringExtensions
