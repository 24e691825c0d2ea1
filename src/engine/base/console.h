#pragma once
#include <exception>
#include <string>
#include <string_view>

#include "engine/base/event.h"

namespace engine {

enum class ConsoleKind { Error, Assertion, Warning, Plain, Exception };

struct ConsoleLine {
    std::string text;
    std::string trace;    // may be empty
    ConsoleKind kind;
};

// The developers' console, apart from the application's log, which may listen to it. Any thread.
class Console {
public:
    void Plain(std::string_view text) { Write({std::string(text), "", ConsoleKind::Plain}); }
    void Warning(std::string_view text) { Write({std::string(text), "", ConsoleKind::Warning}); }
    void Error(std::string_view text) { Write({std::string(text), "", ConsoleKind::Error}); }
    void Exception(const std::exception_ptr& exception);
    void Write(const ConsoleLine& line);

    // Plain lines reach the listeners alone. For programs with an output of their own; set at their start.
    bool isTerse = false;

    // Raised on the writing thread for every line. A handler may write again.
    SharedEvent<const ConsoleLine&> Written;
};

inline Console console;

}    // namespace engine
