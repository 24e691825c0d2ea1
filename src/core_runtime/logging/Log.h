#pragma once
#include "core_runtime/logging/LoggerFactory.h"

namespace Vantor::Core::Sorvel {

// The logger that a class of the kit shares among its objects. Its own operations write nothing.
template <class T> class Log {
public:
    static LoggerBase* Instance() {
        // Never freed: other threads may outlive main.
        static LoggerBase* const log = LoggerFactory::Instance()->ForType<T>().release();
        return log;
    }

    static void LogLevel(Sorvel::LogLevel, const auto&...) {}
    static void Trace(const auto&...) {}
    static void Debug(const auto&...) {}
    static void Info(const auto&...) {}
    static void Warn(const auto&...) {}
    static void Error(const auto&...) {}
    static void TraceParams(const auto&...) {}
    static void DebugParams(const auto&...) {}
    static void InfoParams(const auto&...) {}
    static void WarnParams(const auto&...) {}
    static void ErrorParams(const auto&...) {}
};

}    // namespace Vantor::Core::Sorvel
