#include "sdk_services/log/LogServiceAppender.h"

#include "core_runtime/logging/Config.h"
#include "core_runtime/platform/DeviceInfo.h"
#include "engine/base/errors.h"
#include "engine/base/text.h"
#include "engine/device/device.h"
#include "sdk_services/log/EntryModifierPackageInfo.h"
#include "sdk_services/log/OrvikDependencyServicesLog.h"

namespace Vantor::Orvik::Services::Log {

using Core::Sorvel::LogMessage;
using engine::ValueMap;

namespace {

ValueMap DescribeDevice(const Core::Platform::DeviceInfoBase& device) {
    ValueMap fields{{"DeviceOS", device.OperatingSystem()}};
    if (const auto version = device.OperatingSystemVersion()) fields.Set("DeviceOSVersion", version->ToString());
    fields.Set("DeviceId", device.DeviceUniqueIdentifier());
    fields.Set("DeviceCarrier", device.CarrierName());
    fields.Set("DeviceLocale", device.LocaleCode());
    fields.Set("DeviceTimeZone", device.TimeZone());
    fields.Set("DeviceFormFactor", engine::EnumName(device.FormFactor()));
    fields.Set("DeviceManufacturer", device.Manufacturer());
    fields.Set("DeviceModel", device.DeviceModel());
    fields.Set("DeviceClientId", device.ClientId().ToString());
    fields.Set("DevicePlatform", engine::EnumName(device.Platform()));
    if (!engine::device.engineVersion.empty()) fields.Set("EngineVersion", engine::device.engineVersion);
    return fields;
}

// Sending such lines would cause more of them.
bool IsAboutRemoteLog(const LogMessage& line) {
    const auto has = [](const std::string& text, std::string_view part) {
        return text.find(part) != std::string::npos;
    };
    return has(line.Message, "log/v1") || has(line.Message, "Dropping log messages") ||
           has(line.Name, PackageInfo::PackageName);
}

std::string CutTrace(const std::string& trace) {
    return engine::CutUtf16(trace, LogServiceAppender::StackTraceMaxLength);
}

void AddException(ValueMap& entry, const std::exception_ptr& exception) {
    const engine::ErrorDetails outermost = engine::Describe(exception);
    const engine::ErrorDetails* error = &outermost;
    std::vector<std::string> types;
    for (;; error = &error->inner.front()) {
        types.push_back(error->type.substr(error->type.rfind('.') + 1));
        if (error->inner.empty()) break;
    }
    entry.Set("exceptionType", engine::Join(types, "-"));
    entry.Set("exceptionMessage", error->message);
    entry.Set("stackTrace", error->trace.empty() ? "null" : CutTrace(error->trace));
}

// Empty for any exception but an aggregate.
std::vector<std::exception_ptr> PartsOf(const std::exception_ptr& exception) try {
    std::rethrow_exception(exception);
} catch (const engine::AggregateError& aggregate) { return aggregate.Errors(); } catch (...) {
    return {};
}

}    // namespace

LogServiceAppender::LogServiceAppender(std::shared_ptr<Core::Sorvel::LogSampler> logSampler,
                                       std::shared_ptr<ILogService> logService,
                                       const std::shared_ptr<Core::Platform::DeviceInfoBase>& deviceInfo,
                                       EntryModifiers entryModifiers,
                                       std::shared_ptr<Core::Util::ThreadDispatcherBase> threadDispatcher)
    : DeviceInfoBatchModifiers(DescribeDevice(deviceInfo ? *deviceInfo : *Core::Platform::DeviceInfo::Instance()))
    , _logSampler(std::move(logSampler))
    , _logService(std::move(logService))
    , _threadDispatcher(std::move(threadDispatcher))
    , _modifiers(std::move(entryModifiers)) {
    Core::ErrorHandling::Preconditions::NotNull(_logService, "logService");
    AddEntryModifier(std::make_shared<EntryModifierPackageInfo>());
}

bool LogServiceAppender::IsSampled() {
    std::lock_guard lock(_samplerMutex);
    return !_logSampler || _logSampler->IsSampled(Core::Sorvel::Config::PlayerId());
}

void LogServiceAppender::WriteMessage(Core::Sorvel::LogLevel level, const std::string& name, const std::string& message,
                                      const std::exception_ptr& exception, const std::optional<std::string>& stackTrace,
                                      engine::DateTime timeOccurred) {
    if (!IsSampled()) return;
    const LogMessage line{level, name, message, exception, stackTrace, timeOccurred};
    if (!_threadDispatcher) return SendForEachException(line);
    _threadDispatcher->Invoke([weak = weak_from_this(), line] {
        if (const auto appender = weak.lock()) appender->SendForEachException(line);
    });
}

void LogServiceAppender::SendForEachException(LogMessage line) const {
    const auto parts = line.Exception ? PartsOf(line.Exception) : std::vector<std::exception_ptr>();
    if (parts.empty()) return Send(line);
    for (const auto& part : parts) {
        line.Exception = part;
        SendForEachException(line);
    }
}

void LogServiceAppender::Send(const LogMessage& line) const {
    if (!_logService || _logService->IsDisposed() || IsAboutRemoteLog(line)) return;
    const std::string level = engine::ToLower(engine::EnumName(line.Level));
    ValueMap entry{{"logName", line.Name},
                   {"logLevel", level},
                   {"message", line.Message},
                   {"occurredAtTime", line.TimeOccurred.ToText("yyyy-MM-dd HH:mm:sszzz")}};
    if (line.Exception) AddException(entry, line.Exception);
    else if (line.LogStackTrace) entry.Set("stackTrace", CutTrace(*line.LogStackTrace));
    for (const auto& modifier : _modifiers) modifier->Modify(entry);
    Extensions::IgnoreErrors(
        _logService->Log(std::vector{LogEntry(level, std::move(entry))}, DeviceInfoBatchModifiers));
}

}    // namespace Vantor::Orvik::Services::Log
