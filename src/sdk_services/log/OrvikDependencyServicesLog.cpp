#include "sdk_services/log/OrvikDependencyServicesLog.h"

#include "core_runtime/logging/Config.h"
#include "sdk_services/container/PackageDataManager.h"
#include "sdk_services/jobstorage/FileJobStorage.h"
#include "sdk_services/log/BatchedLogService.h"
#include "sdk_services/log/LogService.h"
#include "sdk_services/log/LogServiceAppender.h"
#include "sdk_services/log/LogSettings.h"

namespace Vantor::Orvik::Services::Log {

namespace {

using Kit = Core::Orvik::Initializer;
using Core::Platform::DeviceInfoBase;
using Core::Sorvel::Config;
using Core::Sorvel::LogSampler;
using Core::Util::ThreadDispatcherBase;

constexpr const char* appenderName = "splunk";

void AddFileStorages(Kit& kit, BatchedLogOptions& options) {
    const std::string path = kit.Get<LogSettings>()->StoragePath;
    const auto dispatcher = kit.Get<ThreadDispatcherBase>();
    if (path.empty() || !dispatcher || !kit.Get<Core::Util::PreferencesBase>()) return;
    const auto worker = Common::JobFileQueue::MakeWorker();    // one for both: entries move between them
    const auto storageIn = [&](const char* directory) {
        const Common::FileJobStorageSettings settings{.MainThreadDispatcher = dispatcher,
                                                      .JobPath = "logCalls",
                                                      .Path = path + "/" + directory,
                                                      .FileName = "LogCalls",
                                                      .BatcherSettings = options.LogBatcherSettings,
                                                      .IoDispatcher = worker};
        return std::make_shared<Common::FileJobStorage<LogJob>>(settings, std::make_shared<LogJobSerializer>());
    };
    options.FileLogStorage = storageIn("logCalls");
    options.FileQueueStorage = storageIn("queuedCalls");
}

std::shared_ptr<BatchedLogService> MakeBatchedLogService(Kit& kit) {
    BatchedLogOptions options{.LogBatcherSettings = kit.Get<BatchLogSettings>(),
                              .PerformanceBatcherSettings = kit.Get<PerformanceBatchLogSettings>()};
    AddFileStorages(kit, options);
    const auto client = kit.Get<Common::ServiceClientBase>();
    const auto sender =
        std::make_shared<LogService>(client, client->Settings(), kit.Get<DeviceInfoBase>(), options.FileQueueStorage);
    return std::make_shared<BatchedLogService>(sender, kit.Get<Core::Util::IHeartBeat>(), options);
}

std::shared_ptr<LogServiceAppender> RegisterWithLogger(Kit& kit, std::shared_ptr<LogServiceAppender> appender) {
    const auto settings = kit.Get<LogSettings>();
    if (!settings->SplunkLoggingEnabled) return appender;
    Config::RegisterAppender(appenderName, appender);
    kit.OnDispose<LogServiceAppender>([] { Config::UnRegisterAppender(appenderName); });
    if (settings->SplunkLoggingMatchPattern.empty()) return appender;
    constexpr bool enable = true, safeMode = true;
    const auto rule =
        std::make_shared<Config::LogConfig>(enable, settings->SplunkLoggingLevel, settings->SplunkLoggingMatchPattern,
                                            std::vector<std::string>{appenderName}, std::set<std::string>(), safeMode);
    const auto config = Config::Current();
    config->AddLogConfig(rule);
    kit.OnDispose<LogServiceAppender>([config, rule] { config->RemoveLogConfig(rule); });
    return appender;
}

}    // namespace

void OrvikDependencyServicesLog::Init(Core::Orvik::Builder& builder) {
    Core::PackageDataManager::AddPackage(PackageInfo::PackageName, PackageInfo::PackageVersion);
    builder.SetFactory<LogSettings>([](Kit& kit) { return LogSettings::Builder(*kit.Get<DeviceInfoBase>()).Build(); });
    builder.SetFactory<LogSampler>([](Kit& kit) {
        return std::make_shared<LogSampler>(kit.Get<LogSettings>()->SplunkLoggingSampleRate, /*sampleByUser=*/false);
    });
    builder.SetFactory<BatchLogSettings>([](Kit&) { return std::make_shared<BatchLogSettings>(); });
    builder.SetFactory<PerformanceBatchLogSettings>(
        [](Kit&) { return std::make_shared<PerformanceBatchLogSettings>(); });
    builder.SetFactory<BatchedLogService>(MakeBatchedLogService);
    builder.SetFactory<LogServiceBase>([](Kit& kit) { return kit.Get<BatchedLogService>(); });
    builder.SetFactory<EntryModifiersWrapper>([](Kit&) { return std::make_shared<EntryModifiersWrapper>(); });
    builder.SetFactory<LogServiceAppender>([](Kit& kit) {
        return std::make_shared<LogServiceAppender>(kit.Get<LogSampler>(), kit.Get<LogServiceBase>(),
                                                    kit.Get<DeviceInfoBase>(), *kit.Get<EntryModifiersWrapper>(),
                                                    kit.Get<ThreadDispatcherBase>());
    });
    builder.AddDecorator<LogServiceAppender>(RegisterWithLogger);
}

}    // namespace Vantor::Orvik::Services::Log
