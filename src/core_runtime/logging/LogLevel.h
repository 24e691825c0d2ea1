#pragma once
#include <cstdint>

#include "engine/base/enum_names.h"

namespace Vantor::Core::Sorvel {

enum class LogLevel : std::int32_t { Trace, Debug, Info, Warn, Error };
inline constexpr std::size_t LevelCount = 5;

const engine::EnumNames& NamesOf(LogLevel);
std::string LevelIndicator(LogLevel level);    // "WARN", as lines show it

}    // namespace Vantor::Core::Sorvel
