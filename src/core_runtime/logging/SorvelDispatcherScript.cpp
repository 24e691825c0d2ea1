#include "core_runtime/logging/SorvelDispatcherScript.h"

#include "engine/base/console.h"
#include "engine/base/errors.h"
#include "engine/base/format.h"
#include "engine/base/text.h"

namespace Vantor::Core::Sorvel {

static void WriteConsoleMessage(std::string_view text, LogLevel level) {
    if (level == LogLevel::Error) engine::console.Error(text);
    else if (level == LogLevel::Warn) engine::console.Warning(text);
    else engine::console.Plain(text);
}

void SorvelDispatcherScript::AddLogMessage(LogMessage message) {
    if (IsMainThread()) return WriteMessage(message);
    std::lock_guard lock(_mutex);
    _waiting.push_back(std::move(message));
}

void SorvelDispatcherScript::ProcessLoggedMessages() {
    if (IsMainThread()) WriteAllMessages();
}

void SorvelDispatcherScript::WriteAllMessages() {
    std::unique_lock lock(_mutex);
    const auto messages = std::exchange(_waiting, {});
    lock.unlock();
    for (const LogMessage& message : messages) WriteMessage(message);
}

void SorvelDispatcherScript::WriteMessage(const LogMessage& message) {
    const std::string prefix =
        engine::Format("{0:yyyy-MM-dd HH:mm:ss.fffffffzzz} [{1}] {2}: ", message.TimeOccurred.ToLocal(), message.Name,
                       LevelIndicator(message.Level));
    const std::string suffix =
        message.Exception ? " - with exception " + engine::Describe(message.Exception).type + ":" : "";
    const std::string whole = prefix + message.Message + suffix;
    if (engine::Utf16Length(whole) < MaxLength) {
        WriteConsoleMessage(whole, message.Level);
    } else {
        std::vector<std::string> lines =
            engine::Split(engine::Replace(engine::Replace(message.Message, "\r\n", "\n"), "\r", "\n"), "\n");
        lines.back() += suffix;
        for (const std::string& line : lines) {
            const std::string text = prefix + line;
            for (std::size_t at = 0; at < text.size();) {
                const std::string piece = engine::CutUtf16(std::string_view(text).substr(at), MaxLength);
                WriteConsoleMessage(piece, message.Level);
                at += piece.size();
            }
        }
    }
    if (message.Exception) engine::console.Exception(message.Exception);
}

}    // namespace Vantor::Core::Sorvel
