#pragma once
#include "core_runtime/logging/LoggerFactory.h"
#include "engine/base/console.h"

namespace Vantor::Core::Sorvel {

// Would pass lines of the platform's console to a logger. The kit's loggers write nothing in this client, so it passes
// none.
class LogCallbackForwarder {
public:
    explicit LogCallbackForwarder(std::shared_ptr<LoggerBase> logger, bool = true) : _logger(std::move(logger)) {}
    explicit LogCallbackForwarder(const std::string& loggerName, bool preventRecursion = true)
        : LogCallbackForwarder(LoggerFactory::Instance()->ForName(loggerName), preventRecursion) {}
    LogCallbackForwarder() : LogCallbackForwarder(engine::FullTypeName<LogCallbackForwarder>()) {}
    void Dispose() { _logger->Dispose(); }

    void Handler(const std::string&, const std::string&, engine::ConsoleKind) {}

    // Whether a line came from a logger in the first place.
    static bool ContainsRecursion(std::string_view stackTrace) {
        for (const char* part : {"ConsoleAppender", "Sorvel", "LogCallbackForwarder"})
            if (stackTrace.find(part) != std::string_view::npos) return true;
        return false;
    }

private:
    std::shared_ptr<LoggerBase> _logger;
};

}    // namespace Vantor::Core::Sorvel
