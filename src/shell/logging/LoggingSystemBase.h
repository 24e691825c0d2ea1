#pragma once
#include "engine/base/console.h"
#include "shell/logging/ILoggingSystem.h"
#include "shell/logging/LogMessage.h"
#include "shell/logging/LoggerConfig.h"

namespace Tessaro::Logging {

// Makes the lines and tells of them, wherever they are kept.
class LoggingSystemBase : public ILoggingSystem {
public:
    void Log(const std::string& message, LogLevel level) override { Add(LogMessage(message, level)); }
    void Log(LogLevel level, const std::string& name, const std::string& message, const std::string& exception,
             const std::string& /*stackTrace*/, engine::DateTime time) override {
        Add(LogMessage(level, name, message, exception, time));
    }

protected:
    virtual void WriteMessage(LogMessage message) = 0;
    LoggerConfig _config;    // as it was at the start

private:
    void Add(LogMessage message) {
        if (_config.EnableConsoleLogs) engine::console.Plain(message.FormattedMessage);
        LogListener.RaiseGuarded(message.FormattedMessage);
        WriteMessage(std::move(message));
    }
};

}    // namespace Tessaro::Logging
