#pragma once
#include <array>
#include <atomic>

#include "core_runtime/logging/LoggerBase.h"

namespace Vantor::Core::Sorvel {

// Knows which appenders take its lines: none until ConfigureAppenders reads them from the current Config. Call it again
// after each change. Bit i of a mask is the appender at index i. Thread-safe.
class Logger final : public LoggerBase {
public:
    explicit Logger(std::string name) : _name(std::move(name)) {}

    bool IsEnabled(LogLevel level) const override { return GetAppenders(level) != 0; }
    using LoggerBase::Log;
    void Log(LogLevel, const std::exception_ptr&, std::string_view, const std::vector<engine::Value>&) override {}

    void ConfigureAppenders();
    std::uint32_t GetAppenders(LogLevel level) const;
    bool ShouldGenerateStackTrace(LogLevel level) const;
    void WriteMessageToAppenders(LogLevel level, const std::string& name, const std::string& message,
                                 const std::exception_ptr& exception, const std::optional<std::string>& stackTrace,
                                 engine::DateTime timeOccurred) const;
    static void ProcessLoggedMessages();

private:
    const std::string _name;
    std::array<std::atomic<std::uint32_t>, LevelCount> _appenders{};
    std::array<std::atomic<bool>, LevelCount> _useStackTrace{};
};

}    // namespace Vantor::Core::Sorvel
