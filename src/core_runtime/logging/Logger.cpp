#include "core_runtime/logging/Logger.h"

#include <bit>

#include "core_runtime/logging/Config.h"

namespace Vantor::Core::Sorvel {

// Calls the action with each appender of the mask that is still there.
template <class Action> static void ForEachAppender(std::uint32_t mask, Action action) {
    for (; mask != 0; mask &= mask - 1)
        if (const auto appender = Config::GetAppender(std::countr_zero(mask))) action(*appender);
}

std::uint32_t Logger::GetAppenders(LogLevel level) const {
    const auto index = static_cast<std::size_t>(level);
    return index < LevelCount ? _appenders[index].load() : 0;
}

bool Logger::ShouldGenerateStackTrace(LogLevel level) const {
    const auto index = static_cast<std::size_t>(level);
    return index < LevelCount && _useStackTrace[index];
}

void Logger::ConfigureAppenders() {
    for (std::size_t i = 0; i < LevelCount; ++i) {
        const auto level = static_cast<LogLevel>(i);
        _appenders[i] = Config::Current()->GetAppenders(_name, level);
        bool useStackTrace = false;
        ForEachAppender(_appenders[i], [&](IAppender& appender) {
            const auto* base = dynamic_cast<const AppenderBase*>(&appender);
            useStackTrace |= base && base->UsesStackTrace() && base->UsesStackTraceForLevel(level);
        });
        _useStackTrace[i] = useStackTrace;
    }
}

void Logger::WriteMessageToAppenders(LogLevel level, const std::string& name, const std::string& message,
                                     const std::exception_ptr& exception, const std::optional<std::string>& stackTrace,
                                     engine::DateTime timeOccurred) const {
    ForEachAppender(GetAppenders(level), [&](IAppender& appender) {
        try {
            if (auto* base = dynamic_cast<AppenderBase*>(&appender))
                base->WriteMessage(level, name, message, exception, stackTrace, timeOccurred);
            else appender.WriteMessage(level, name, message, exception);
        } catch (...) {}    // not reported: the report might come back here as the next line
    });
}

void Logger::ProcessLoggedMessages() {
    std::vector<std::shared_ptr<IAppender>> appenders;
    Config::CompileAppenders(appenders);
    for (const auto& appender : appenders)
        if (auto* base = dynamic_cast<AppenderBase*>(appender.get())) base->ProcessLoggedMessages();
}

}    // namespace Vantor::Core::Sorvel
