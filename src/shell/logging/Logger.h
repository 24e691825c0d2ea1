#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/event.h"
#include "engine/base/value.h"

namespace Vantor::Core::Sorvel {
class AppenderBase;
}

namespace Tessaro::Logging {

enum class LogLevel { Trace = 0, Debug = 1, Info = 2, Warn = 3, Error = 4 };

struct ILoggingSystem;

// The game's own log. Takes a format, such as "[BaseContext]::Open {0}", and its arguments. Thread-safe. Does nothing
// without a system.
class Logger {
public:
    static void SetLogger(std::shared_ptr<ILoggingSystem> system);
    static std::shared_ptr<ILoggingSystem> GetLogger();

    static std::optional<std::string> ReadLogs();
    static void DeleteLogs();
    [[nodiscard]] static engine::Subscription Subscribe(std::function<void(const std::string&)> listener);
    static std::shared_ptr<Vantor::Core::Sorvel::AppenderBase> GetSorvelAppender();    // brings the kit's lines here

    template <class... Arguments> static void Trace(std::string_view message, const Arguments&... arguments) {
        Write(LogLevel::Trace, message, arguments...);
    }
    template <class... Arguments> static void Debug(std::string_view message, const Arguments&... arguments) {
        Write(LogLevel::Debug, message, arguments...);
    }
    template <class... Arguments> static void Info(std::string_view message, const Arguments&... arguments) {
        Write(LogLevel::Info, message, arguments...);
    }
    template <class... Arguments> static void Warn(std::string_view message, const Arguments&... arguments) {
        Write(LogLevel::Warn, message, arguments...);
    }
    template <class... Arguments> static void Error(std::string_view message, const Arguments&... arguments) {
        Write(LogLevel::Error, message, arguments...);
    }

private:
    // Text from outside belongs among the arguments. A format that can't be filled is written as it is.
    template <class... Arguments>
    static void Write(LogLevel level, std::string_view message, const Arguments&... arguments) {
        if (const auto system = GetLogger()) Log(*system, level, message, {engine::Value(arguments)...});
    }
    static void Log(ILoggingSystem& system, LogLevel level, std::string_view message,
                    std::initializer_list<engine::Value> arguments);
};

}    // namespace Tessaro::Logging

namespace Tessaro {
using Logging::Logger;
}
