#include "shell/logging/LogMessage.h"

#include "core_runtime/logging/LogLevel.h"
#include "engine/base/clock.h"
#include "engine/base/format.h"

namespace Tessaro::Logging {
namespace {

std::string Line(engine::DateTime time, LogLevel level, const std::string& text) {
    const auto indicator = Vantor::Core::Sorvel::LevelIndicator(static_cast<Vantor::Core::Sorvel::LogLevel>(level));
    return engine::Format("{0:yyyyMMdd HH:mm:ss.fff} | {1} | {2}", time, indicator, text);
}

}    // namespace

LogMessage::LogMessage(const std::string& message, LogLevel level)
    : FormattedMessage(Line(engine::clock.UtcNow(), level, message)) {}

LogMessage::LogMessage(LogLevel level, const std::string& name, const std::string& message,
                       const std::string& exception, engine::DateTime time)
    : FormattedMessage(Line(time, level, '[' + name + "]: " + message)) {
    if (!exception.empty()) FormattedMessage += " - with exception: " + exception;
}

}    // namespace Tessaro::Logging
