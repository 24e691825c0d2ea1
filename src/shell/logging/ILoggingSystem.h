#pragma once
#include <string>

#include "engine/base/date_time.h"
#include "engine/base/event.h"
#include "shell/logging/Logger.h"

namespace Tessaro::Logging {

struct LoggerConfig;

// Where the game's log lines go. From any thread.
struct ILoggingSystem {
    virtual ~ILoggingSystem() = default;
    engine::SharedEvent<const std::string&> LogListener;    // hears every line, on the thread that writes it
    virtual void Initialize(const LoggerConfig& config) = 0;
    virtual void EnableNativeLogs() = 0;
    virtual void Log(const std::string& message, LogLevel level) = 0;
    virtual void Log(LogLevel level, const std::string& name, const std::string& message, const std::string& exception,
                     const std::string& stackTrace, engine::DateTime time) = 0;
    virtual std::string ReadLogs() = 0;
    virtual void DeleteLogs() = 0;    // whatever was logged before, also by earlier runs
    virtual void Terminate() = 0;
};

}    // namespace Tessaro::Logging
