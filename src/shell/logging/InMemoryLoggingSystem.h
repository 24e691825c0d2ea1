#pragma once
#include <mutex>

#include "shell/logging/LoggingSystemBase.h"

namespace Tessaro::Logging {

// For platforms without files.
class InMemoryLoggingSystem : public LoggingSystemBase {
public:
    void Initialize(const LoggerConfig& config) override { _config = config; }
    void EnableNativeLogs() override {}
    std::string ReadLogs() override {
        std::lock_guard lock(_mutex);
        return _currentMessages;
    }
    void DeleteLogs() override {
        std::lock_guard lock(_mutex);
        _currentMessages.clear();
    }
    void Terminate() override {}

protected:
    void WriteMessage(LogMessage message) override {
        std::lock_guard lock(_mutex);
        _currentMessages += message.FormattedMessage + '\n';
    }

private:
    std::mutex _mutex;
    std::string _currentMessages;
};

}    // namespace Tessaro::Logging
