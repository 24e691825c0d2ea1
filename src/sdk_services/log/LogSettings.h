#pragma once
#include <memory>
#include <string>

#include "core_runtime/dispatch/BatcherSettings.h"
#include "core_runtime/logging/LogLevel.h"
#include "core_runtime/platform/DeviceInfo.h"

namespace Vantor::Orvik::Services::Log {

// Two types, so the container can hold one of each.
template <class Kind> struct LogBatcherSettingsOf : Core::Util::BatcherSettings {
    explicit LogBatcherSettingsOf(int maxQueuedJobs = 10000, int maxConcurrentBatches = 16, int maxBatchSize = 2000,
                                  float intervalSeconds = 5, int maxRetries = 3)
        : BatcherSettings(maxQueuedJobs, maxConcurrentBatches, maxBatchSize, intervalSeconds, maxRetries) {}
};
using BatchLogSettings = LogBatcherSettingsOf<struct LogEntry>;
using PerformanceBatchLogSettings = LogBatcherSettingsOf<class IPerformanceMetric>;

// Which lines of the kit's loggers go to the remote log.
struct LogSettings {
    struct Builder;

    bool SplunkLoggingEnabled = true;
    std::string SplunkLoggingMatchPattern = ".*";    // of logger names; empty adds no rule
    Core::Sorvel::LogLevel SplunkLoggingLevel = Core::Sorvel::LogLevel::Error;
    int SplunkLoggingSampleRate = 1;
    std::string StoragePath;    // empty keeps nothing across a restart
    Core::Util::BatcherSettings LogBatcherSettings = BatchLogSettings();
    Core::Util::BatcherSettings PerformanceBatcherSettings = PerformanceBatchLogSettings();
};

struct LogSettings::Builder : LogSettings {
    explicit Builder(const Core::Platform::DeviceInfoBase& deviceInfo = *Core::Platform::DeviceInfo::Instance()) {
        StoragePath = deviceInfo.PersistentDataPath();
    }
    explicit Builder(const LogSettings& settings) : LogSettings(settings) {}
    std::shared_ptr<LogSettings> Build() const { return std::make_shared<LogSettings>(*this); }
};

}    // namespace Vantor::Orvik::Services::Log
