/*
 * Gives offer wall messages a common prefix with the method's name; LogTapJoy fills in the
 * placeholders of its format first, while LogTapJoyError takes finished text.
 */
#pragma once
#include <string_view>

#include "engine/base/format.h"
#include "shell/logging/Logger.h"

namespace Tessaro {

template <class... Arguments>
void LogTapJoy(std::string_view method, std::string_view format, const Arguments&... arguments) {
    Logger::Info("[TapJoyService]::[{0}]: {1}", method, engine::Format(format, arguments...));
}

inline void LogTapJoyError(std::string_view method, std::string_view message) {
    Logger::Error("[TapJoyService]::[{0}]: {1}", method, message);
}

}    // namespace Tessaro
