#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/format.h"

namespace Tessaro::Logging {

enum class LogLevel { Trace = 0, Debug = 1, Info = 2, Warn = 3, Error = 4 };

struct ILoggingSystem;

// The game's own log: "[BaseContext]::Open {0}" and what goes in. From any thread. Without a system nothing happens.
class Logger {
public:
    static void SetLogger(std::shared_ptr<ILoggingSystem> system);
    static std::shared_ptr<ILoggingSystem> GetLogger();

    template <class... Arguments> static void Trace(std::string_view message, const Arguments&... arguments) { Write(LogLevel::Trace, message, arguments...); }
    template <class... Arguments> static void Debug(std::string_view message, const Arguments&... arguments) { Write(LogLevel::Debug, message, arguments...); }
    template <class... Arguments> static void Info(std::string_view message, const Arguments&... arguments) { Write(LogLevel::Info, message, arguments...); }
    template <class... Arguments> static void Warn(std::string_view message, const Arguments&... arguments) { Write(LogLevel::Warn, message, arguments...); }
    template <class... Arguments> static void Error(std::string_view message, const Arguments&... arguments) { Write(LogLevel::Error, message, arguments...); }

private:
    // Text from outside belongs among the arguments. A format that can't be filled is written as it is.
    template <class... Arguments> static void Write(LogLevel level, std::string_view message, const Arguments&... arguments) {
        if constexpr (sizeof...(Arguments) == 0) Log(level, std::string(message));
        else if (GetLogger()) Log(level, engine::FormatOrRaw(message, arguments...));
    }
    static void Log(LogLevel level, const std::string& message);
};

}  // namespace Tessaro::Logging

namespace Tessaro {
using Logging::Logger;
}
