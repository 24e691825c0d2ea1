#pragma once
#include <memory>
#include <string>
#include <vector>

#include "shell/logging/LoggerConfig.h"
#include "shell/prefs/IFileSystemSyncer.h"

namespace Tessaro::Logging {

// The files of the log, each named by the moment it was begun: the one that is written to, and a few older ones.
// The first failure goes to the console, and the next one after a line was written again. One thread at a time.
class LogFileIO {
public:
    LogFileIO(const LoggerConfig& config, std::shared_ptr<IFileSystemSyncer> fileSystemSyncer);    // begins a file

    bool WriteToFile(const std::string& line);    // false when it is lost
    void SyncFiles() { _fileSystemSyncer->Sync(); }
    std::string ReadLogs();    // oldest first
    void DeleteLogs();

private:
    void GenerateLogFile();
    void Write(const std::string& text);
    void Report(const std::string& what);    // appends the exception being handled
    void CheckForArchiving();
    void RemoveLogsExceeding(std::int64_t totalSize);    // or the limits of their number and age
    std::vector<std::string> ListLogFiles() const;       // by name, which is by age
    engine::DateTime ExtractDateFromLogFileName(const std::string& file) const;

    const LoggerConfig _config;
    const std::shared_ptr<IFileSystemSyncer> _fileSystemSyncer;
    std::string _heading;
    std::string _logFile;
    std::unique_ptr<engine::FileStream> _streamWriter;    // null when the file couldn't be opened
    engine::DateTime _currentLogFileDate;
    bool _isReported = false;
};

}    // namespace Tessaro::Logging
