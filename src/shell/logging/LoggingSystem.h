#pragma once
#include <mutex>
#include <vector>

#include "engine/async/pool.h"
#include "shell/logging/LogFileIO.h"
#include "shell/logging/LoggingSystemBase.h"

namespace Tessaro::Logging {

// Keeps the lines in files, a few at a time. Made with std::make_shared, and initialised before other threads know it.
class LoggingSystem : public LoggingSystemBase, public std::enable_shared_from_this<LoggingSystem> {
public:
    ~LoggingSystem() override { LoggingSystem::Terminate(); }

    void Initialize(const LoggerConfig& config) override;
    void EnableNativeLogs() override;
    std::string ReadLogs() override;    // waits for the files; without the lines that aren't written yet
    void DeleteLogs() override;
    void Terminate() override;    // writes what it has

protected:
    void WriteMessage(LogMessage message) override;

private:
    void HandleNativeLogMessages(const engine::ConsoleLine& line);
    void ClearBuffer();

    std::mutex _bufferLock;
    std::vector<LogMessage> _currentMessages;
    std::mutex _fileLock;    // locked before _bufferLock
    std::vector<LogMessage> _messagesBeingWritten;
    std::unique_ptr<LogFileIO> _writer;
    bool _isRunning = false;
    engine::Subscription _nativeLogs;
    engine::PoolTimer _autoSave;
};

}    // namespace Tessaro::Logging
