#pragma once
#include <exception>
#include <string_view>
#include <vector>

#include "core_runtime/logging/LogLevel.h"
#include "engine/base/value.h"

namespace Vantor::Core::Sorvel {

// A named logger of the kit. The kit is silent in this client: writing a line only asks whether its level is on.
// All but Log take a message with its arguments, and an exception before them if there is one.
class LoggerBase {
public:
    virtual ~LoggerBase() = default;
    virtual void Dispose() {}
    virtual bool IsEnabled(LogLevel level) const = 0;
    virtual void Log(LogLevel level, const std::exception_ptr& exception, std::string_view message,
                     const std::vector<engine::Value>& substitutions) = 0;
    void Log(LogLevel, std::string_view, const auto&...) {}

    void Trace(const auto&...) const { IsEnabled(LogLevel::Trace); }
    void Debug(const auto&...) const { IsEnabled(LogLevel::Debug); }
    void Info(const auto&...) const { IsEnabled(LogLevel::Info); }
    void Warn(const auto&...) const { IsEnabled(LogLevel::Warn); }
    void Error(const auto&...) const { IsEnabled(LogLevel::Error); }
    void TraceParams(const auto&...) const { IsEnabled(LogLevel::Trace); }
    void DebugParams(const auto&...) const { IsEnabled(LogLevel::Debug); }
    void InfoParams(const auto&...) const { IsEnabled(LogLevel::Info); }
    void WarnParams(const auto&...) const { IsEnabled(LogLevel::Warn); }
    void ErrorParams(const auto&...) const { IsEnabled(LogLevel::Error); }
};

}    // namespace Vantor::Core::Sorvel
