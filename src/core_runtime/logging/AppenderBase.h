/*
 * Defines what loggers write to, in two layers. The interface has a short WriteMessage;
 * AppenderBase implements it by calling a longer overload with the current time and no stack
 * trace. A concrete appender therefore has to implement just the longer one.
 */
#pragma once
#include <exception>
#include <optional>
#include <string>

#include "core_runtime/logging/LogLevel.h"
#include "engine/base/date_time.h"

namespace Vantor::Core::Sorvel {

// Where the lines of loggers go. Called on the thread that logs.
class IAppender {
public:
    // Lets an appender be deleted through a pointer to the interface.
    virtual ~IAppender() = default;
    virtual void WriteMessage(LogLevel level, const std::string& name, const std::string& message,
                              const std::exception_ptr& exception) = 0;
};

class AppenderBase : public IAppender {
public:
    void WriteMessage(LogLevel level, const std::string& name, const std::string& message,
                      const std::exception_ptr& exception) override;    // calls the overload below, without a trace
    virtual bool UsesStackTrace() const { return false; }
    virtual bool UsesStackTraceForLevel(LogLevel) const { return false; }
    // Empty for appenders that write at once; one with a queue overrides it.
    virtual void ProcessLoggedMessages() {}    // flushes what is queued
    // An override of this hides the short overload in the subclass, which needs a
    // using-declaration, as in ConsoleAppender, to offer both.
    virtual void WriteMessage(LogLevel level, const std::string& name, const std::string& message,
                              const std::exception_ptr& exception, const std::optional<std::string>& stackTrace,
                              engine::DateTime timeOccurred) = 0;
};

// Lines on standard output.
class ConsoleAppender : public AppenderBase {
public:
    using AppenderBase::WriteMessage;
    void WriteMessage(LogLevel level, const std::string& name, const std::string& message,
                      const std::exception_ptr& exception, const std::optional<std::string>& stackTrace,
                      engine::DateTime timeOccurred) override;
};

}    // namespace Vantor::Core::Sorvel
