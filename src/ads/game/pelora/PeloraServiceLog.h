/*
 * Formats the message first and passes it on as an argument, so braces in logged values aren't
 * read as placeholders.
 */
#pragma once
#include <string_view>

#include "engine/base/format.h"
#include "shell/logging/Logger.h"

namespace Tessaro {

template <class... Arguments>
void LogPelora(std::string_view method, std::string_view format, const Arguments&... arguments) {
    Logger::Info("[PeloraService]::[{0}]; {1}", method, engine::Format(format, arguments...));
}

}    // namespace Tessaro
