#include "shell/logging/LoggingSystem.h"

#include "engine/device/crash_note.h"

namespace Tessaro::Logging {
namespace {

// A failed file operation is reported to the console, and that report may come back as a log line on the same thread.
// The line must not wait for the lock that its own thread holds: it is written the next time. Only one such line is
// kept, or a full disk would cause ever more of them.
thread_local bool isAtFiles = false, hasFailed = false;

class FileWork {
public:
    explicit FileWork(std::mutex& mutex) : _lock(mutex) { isAtFiles = true; }
    ~FileWork() { isAtFiles = hasFailed = false; }

private:
    const std::lock_guard<std::mutex> _lock;
};

}    // namespace

void LoggingSystem::Initialize(const LoggerConfig& config) {
    if (std::exchange(_isRunning, true)) return;
    _config = config;
    {
        const FileWork work(_fileLock);
        _writer = std::make_unique<LogFileIO>(config, std::make_shared<EmptyFileSystemSyncer>());
    }
    if (config.AutoSaveInterval > engine::TimeSpan::Zero())
        _autoSave = {config.AutoSaveInterval, config.AutoSaveInterval, [weak = weak_from_this()] {
                         if (const auto system = weak.lock()) system->ClearBuffer();
                     }};
    if (config.EnableNativeLogs) EnableNativeLogs();
}

void LoggingSystem::EnableNativeLogs() {
    if (_nativeLogs) return;
    _nativeLogs = engine::console.Written.Subscribe([weak = weak_from_this()](const engine::ConsoleLine& line) {
        if (const auto system = weak.lock()) system->HandleNativeLogMessages(line);
    });
}

void LoggingSystem::HandleNativeLogMessages(const engine::ConsoleLine& line) {
    if (line.kind != engine::ConsoleKind::Error && line.kind != engine::ConsoleKind::Exception) return;
    if (isAtFiles && std::exchange(hasFailed, true)) return;
    Log(line.trace.empty() ? line.text : line.text + '\n' + line.trace, LogLevel::Error);
}

void LoggingSystem::WriteMessage(LogMessage message) {
    {
        std::lock_guard lock(_bufferLock);
        engine::AddToCrashNote(message.FormattedMessage);    // a crash would take along what isn't written yet
        _currentMessages.push_back(std::move(message));
        const bool isFull = static_cast<int>(_currentMessages.size()) >= _config.MaxEntryCount;
        if (!isFull && _config.AutoSaveInterval > engine::TimeSpan::Zero()) return;
    }
    ClearBuffer();
}

void LoggingSystem::ClearBuffer() {
    if (isAtFiles) return;
    const FileWork work(_fileLock);
    if (!_writer) return;
    {
        std::lock_guard lock(_bufferLock);
        std::swap(_currentMessages, _messagesBeingWritten);
    }
    for (const LogMessage& message : _messagesBeingWritten) _writer->WriteToFile(message.FormattedMessage);
    _messagesBeingWritten.clear();
    _writer->SyncFiles();
}

std::string LoggingSystem::ReadLogs() {
    const FileWork work(_fileLock);
    return _writer ? _writer->ReadLogs() : "";
}

void LoggingSystem::DeleteLogs() {
    const FileWork work(_fileLock);
    {
        std::lock_guard lock(_bufferLock);
        _currentMessages.clear();
        engine::ClearCrashNote();
    }
    if (_writer) _writer->DeleteLogs();
}

void LoggingSystem::Terminate() {
    _isRunning = false;
    _autoSave.Stop();
    ClearBuffer();
}

}    // namespace Tessaro::Logging
