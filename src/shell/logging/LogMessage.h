#pragma once
#include <string>

#include "engine/base/date_time.h"
#include "shell/logging/Logger.h"

namespace Tessaro::Logging {

// One line of the log.
struct LogMessage {
    LogMessage(const std::string& message, LogLevel level);    // with the current time
    LogMessage(LogLevel level, const std::string& name, const std::string& message, const std::string& exception,
               engine::DateTime time);

    std::string FormattedMessage;
};

}    // namespace Tessaro::Logging
