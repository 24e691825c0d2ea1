/*
 * Supplies the time for callers that give none, and prints log lines with their exceptions to
 * standard output.
 */
#include "core_runtime/logging/AppenderBase.h"

#include <cstdio>

#include "engine/base/clock.h"
#include "engine/base/errors.h"
#include "engine/base/format.h"

namespace Vantor::Core::Sorvel {

void AppenderBase::WriteMessage(LogLevel level, const std::string& name, const std::string& message,
                                const std::exception_ptr& exception) {
    WriteMessage(level, name, message, exception, std::nullopt, engine::clock.UtcNow());
}

// The stack trace passed in is ignored; what gets printed is the trace found in the exception
// itself.
void ConsoleAppender::WriteMessage(LogLevel level, const std::string& name, const std::string& message,
                                   const std::exception_ptr& exception, const std::optional<std::string>&,
                                   engine::DateTime timeOccurred) {
    std::string line =
        engine::Format("{0:yyyy-MM-dd HH:mm:sszzz} [{1}] {2}: {3}", timeOccurred, name, LevelIndicator(level), message);
    if (exception) {
        const engine::ErrorDetails details = engine::Describe(exception);
        line += "\n  Exception: " + details.type + ": " + details.message + "\n" + details.trace;
    }
    // Adds the final line break. One call for the whole text keeps the exception's lines with
    // their message when several threads log.
    std::puts(line.c_str());
}

}    // namespace Vantor::Core::Sorvel
