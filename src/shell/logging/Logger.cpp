#include "shell/logging/Logger.h"

#include <mutex>
#include <utility>

#include "core_runtime/results/Preconditions.h"
#include "engine/base/culture.h"
#include "engine/base/format.h"
#include "shell/logging/ILoggingSystem.h"
#include "shell/logging/SorvelAppender.h"

namespace Tessaro::Logging {
namespace {

namespace Preconditions = Vantor::Core::ErrorHandling::Preconditions;

std::mutex mutex;
std::shared_ptr<ILoggingSystem> current;

}    // namespace

void Logger::SetLogger(std::shared_ptr<ILoggingSystem> system) {
    std::lock_guard lock(mutex);
    std::swap(current, system);
}

std::shared_ptr<ILoggingSystem> Logger::GetLogger() {
    std::lock_guard lock(mutex);
    return current;
}

std::optional<std::string> Logger::ReadLogs() {
    const auto system = GetLogger();
    return system ? std::optional(system->ReadLogs()) : std::nullopt;
}

void Logger::DeleteLogs() {
    if (const auto system = GetLogger()) system->DeleteLogs();
}

engine::Subscription Logger::Subscribe(std::function<void(const std::string&)> listener) {
    const auto system = GetLogger();
    return Preconditions::NotNull(system) ? system->LogListener.Subscribe(std::move(listener)) : engine::Subscription();
}

std::shared_ptr<Vantor::Core::Sorvel::AppenderBase> Logger::GetSorvelAppender() {
    return std::make_shared<SorvelAppender>(GetLogger());
}

void Logger::Log(ILoggingSystem& system, LogLevel level, std::string_view message,
                 std::initializer_list<engine::Value> arguments) {
    const std::span values(arguments.begin(), arguments.size());
    system.Log(engine::FormatValuesOrRaw(engine::Culture::Current(), message, values), level);
}

}    // namespace Tessaro::Logging
