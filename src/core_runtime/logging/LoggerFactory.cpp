#include "core_runtime/logging/LoggerFactory.h"

#include <mutex>

#include "core_runtime/logging/Logger.h"

namespace Vantor::Core::Sorvel {

std::unique_ptr<LoggerBase> LoggerFactorySorvel::ForName(const std::string& name) {
    return std::make_unique<Logger>(name);
}

namespace LoggerFactory {

static std::mutex mutex;
static std::shared_ptr<LoggerFactoryBase> instance;

std::shared_ptr<LoggerFactoryBase> Instance() {
    std::lock_guard lock(mutex);
    if (!instance) instance = std::make_shared<LoggerFactorySorvel>();
    return instance;
}

void SetInstance(std::shared_ptr<LoggerFactoryBase> factory) {
    std::lock_guard lock(mutex);
    instance.swap(factory);
}

void Dispose() {
    std::unique_lock lock(mutex);
    const auto factory = std::exchange(instance, nullptr);
    lock.unlock();
    if (factory) factory->Dispose();
}

}    // namespace LoggerFactory

}    // namespace Vantor::Core::Sorvel
