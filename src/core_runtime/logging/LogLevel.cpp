#include "core_runtime/logging/LogLevel.h"

#include "engine/base/text.h"

namespace Vantor::Core::Sorvel {

const engine::EnumNames& NamesOf(LogLevel) {
    static const auto names = engine::MakeEnumNames<LogLevel>({{LogLevel::Trace, "Trace"},
                                                               {LogLevel::Debug, "Debug"},
                                                               {LogLevel::Info, "Info"},
                                                               {LogLevel::Warn, "Warn"},
                                                               {LogLevel::Error, "Error"}});
    return names;
}

std::string LevelIndicator(LogLevel level) { return engine::ToUpper(engine::EnumName(level)); }

}    // namespace Vantor::Core::Sorvel
