#include "shell/logging/Logger.h"

#include <mutex>
#include <utility>

#include "shell/logging/ILoggingSystem.h"

namespace Tessaro::Logging {
namespace {
std::mutex mutex;
std::shared_ptr<ILoggingSystem> current;
}  // namespace

void Logger::SetLogger(std::shared_ptr<ILoggingSystem> system) {
    std::lock_guard lock(mutex);
    std::swap(current, system);
}

std::shared_ptr<ILoggingSystem> Logger::GetLogger() {
    std::lock_guard lock(mutex);
    return current;
}

void Logger::Log(LogLevel level, const std::string& message) {
    if (const auto system = GetLogger()) system->Log(message, level);
}

}  // namespace Tessaro::Logging
