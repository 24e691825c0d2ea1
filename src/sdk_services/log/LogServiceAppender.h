#pragma once
#include <mutex>

#include "core_runtime/dispatch/ThreadDispatcherBase.h"
#include "core_runtime/logging/AppenderBase.h"
#include "core_runtime/logging/LogMessage.h"
#include "core_runtime/logging/LogSampler.h"
#include "core_runtime/platform/DeviceInfoBase.h"
#include "sdk_services/log/ILogService.h"

namespace Vantor::Orvik::Services::Log {

// Turns the lines of the kit's loggers into entries of the remote log. Made with std::make_shared.
class LogServiceAppender : public Core::Sorvel::AppenderBase, public std::enable_shared_from_this<LogServiceAppender> {
public:
    static constexpr std::size_t StackTraceMaxLength = 5000;

    class IEntryModifier {
    public:
        virtual ~IEntryModifier() = default;
        virtual void Modify(engine::ValueMap& entry) const = 0;
    };
    using EntryModifiers = std::vector<std::shared_ptr<IEntryModifier>>;

    // Without a sampler all lines are sent; a null `deviceInfo` means DeviceInfo::Instance(); without a dispatcher
    // entries are made on the logging thread.
    LogServiceAppender(std::shared_ptr<Core::Sorvel::LogSampler> logSampler, std::shared_ptr<ILogService> logService,
                       const std::shared_ptr<Core::Platform::DeviceInfoBase>& deviceInfo = {},
                       EntryModifiers entryModifiers = {},
                       std::shared_ptr<Core::Util::ThreadDispatcherBase> threadDispatcher = {});

    void AddEntryModifier(std::shared_ptr<IEntryModifier> modifier) { _modifiers.push_back(std::move(modifier)); }

    bool UsesStackTrace() const override { return true; }
    bool UsesStackTraceForLevel(Core::Sorvel::LogLevel level) const override {
        return level == Core::Sorvel::LogLevel::Error;
    }
    using AppenderBase::WriteMessage;
    void WriteMessage(Core::Sorvel::LogLevel level, const std::string& name, const std::string& message,
                      const std::exception_ptr& exception, const std::optional<std::string>& stackTrace,
                      engine::DateTime timeOccurred) override;

    const engine::ValueMap DeviceInfoBatchModifiers;

private:
    bool IsSampled();
    void SendForEachException(Core::Sorvel::LogMessage line) const;
    void Send(const Core::Sorvel::LogMessage& line) const;

    std::mutex _samplerMutex;    // any thread may log
    const std::shared_ptr<Core::Sorvel::LogSampler> _logSampler;
    const std::shared_ptr<ILogService> _logService;
    const std::shared_ptr<Core::Util::ThreadDispatcherBase> _threadDispatcher;
    EntryModifiers _modifiers;
};

// Where packages put their modifiers, before the container makes the appender.
struct EntryModifiersWrapper : LogServiceAppender::EntryModifiers {
    void Add(std::shared_ptr<LogServiceAppender::IEntryModifier> modifier) { push_back(std::move(modifier)); }
};

}    // namespace Vantor::Orvik::Services::Log
