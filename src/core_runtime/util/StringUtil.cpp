#include "core_runtime/util/StringUtil.h"

#include "engine/base/errors.h"

namespace Vantor::Core::Util::StringUtil {

int ParseInt(std::optional<std::string_view> text, int defaultValue) {
    TryParseInvariant(text, defaultValue);
    return defaultValue;
}

bool ParseBool(std::optional<std::string_view> text, bool defaultValue) try {
    return text ? engine::ParseBool(*text) : defaultValue;
} catch (const engine::FormatError&) { return defaultValue; }

float ParseFloat(std::optional<std::string_view> text, float defaultValue) {
    if (text) engine::TryParseNumber(*text, engine::NumberStyle::Any, defaultValue);
    return defaultValue;
}

}    // namespace Vantor::Core::Util::StringUtil
