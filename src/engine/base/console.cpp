#include "engine/base/console.h"

#include <cstdio>

#include "engine/base/errors.h"

namespace engine {

void ReportException() { console.Exception(std::current_exception()); }

void Console::Exception(const std::exception_ptr& exception) {
    const ErrorDetails details = Describe(exception);
    Write({ToText(details), details.trace, ConsoleKind::Exception});
}

void Console::Write(const ConsoleLine& line) {
    static constexpr const char* marks[] = {"error: ", "assertion: ", "warning: ", "", "exception: "};
    std::string text = marks[static_cast<int>(line.kind)] + line.text + '\n';
    if (!line.trace.empty()) text += line.trace + '\n';
    if (!isTerse || line.kind != ConsoleKind::Plain) std::fwrite(text.data(), 1, text.size(), stderr);

    // A listener that fails, or answers every line with another, must not loop for ever.
    constexpr int deepest = 3;
    thread_local int depth = 0;
    if (depth >= deepest) return;
    ++depth;
    Written.RaiseGuarded(line);
    --depth;
}

}    // namespace engine
