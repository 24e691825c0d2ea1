/*
 * Switches the engine's own warnings and the native SDK's log together; the memory log has its own
 * switch, which leaves those warnings as they were.
 */
#include "ads/bridge/Logger.h"

#include "ads/bridge/NativeInterface.h"
#include "engine/base/console.h"

namespace Vantor::Ads::Engine {

void Logger::SetEnabled(bool enabled) {
    _enabled = enabled;
    NativeInterface::SetLoggingEnabled(enabled);
}

void Logger::SetMemoryLogEnabled(bool enabled) { NativeInterface::SetMemoryLoggingEnabled(enabled); }

void Logger::LogWarning(std::string_view message) {
    if (_enabled) engine::console.Warning(message);
}

}    // namespace Vantor::Ads::Engine
