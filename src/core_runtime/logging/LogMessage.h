#pragma once
#include <exception>
#include <optional>
#include <string>

#include "core_runtime/logging/LogLevel.h"
#include "engine/base/date_time.h"

namespace Vantor::Core::Sorvel {

class LoggerBase;

struct LogMessage {
    LogLevel Level = LogLevel::Trace;
    std::string Name, Message;
    std::exception_ptr Exception;
    std::optional<std::string> LogStackTrace;
    engine::DateTime TimeOccurred;
    LoggerBase* Logger = nullptr;
};

}    // namespace Vantor::Core::Sorvel
