#include "shell/logging/LogFileIO.h"

#include <ranges>

#include "engine/base/console.h"
#include "engine/base/errors.h"

namespace Tessaro::Logging {

namespace files = engine::files;

void LogFileIO::Report(const std::string& what) {
    if (!std::exchange(_isReported, true))
        engine::console.Error(what + ": " + engine::ToText(engine::Describe(std::current_exception())));
}

LogFileIO::LogFileIO(const LoggerConfig& config, std::shared_ptr<IFileSystemSyncer> fileSystemSyncer)
    : _config(config), _fileSystemSyncer(std::move(fileSystemSyncer)), _heading(config.Heading + config.CrashNote) {
    GenerateLogFile();
}

void LogFileIO::GenerateLogFile() {
    if (_config.Path.empty()) return;
    _currentLogFileDate = _config.TimeProvider->GetTime();
    const std::string date = _currentLogFileDate.ToText(LoggerConfig::LogFileNameDateFormat);
    _logFile = _config.Path + _config.LogPrefix + date + ".log";
    _streamWriter.reset();
    try {
        _streamWriter =
            files::Open(_logFile, engine::FileMode::Append, engine::FileAccess::Write, engine::FileSharing::ReadWrite);
        Write(_heading);
    } catch (const std::exception&) { Report("Cannot create streamWriter"); }
    RemoveLogsExceeding(_config.MaxTotalLogSize);
    SyncFiles();
}

bool LogFileIO::WriteToFile(const std::string& line) {
    if (line.empty()) return false;
    try {
        CheckForArchiving();
        if (!_streamWriter) return false;
        Write(line + '\n');
        _isReported = false;
        return true;
    } catch (const std::exception&) {
        Report("Cannot flush streamWriter");
        return false;
    }
}

void LogFileIO::Write(const std::string& text) {
    _streamWriter->Write(reinterpret_cast<const std::uint8_t*>(text.data()), text.size());
}

void LogFileIO::CheckForArchiving() {
    if (_streamWriter && _config.RotationThreshold <= 0) return;
    if (!_streamWriter || _streamWriter->Length() >= _config.MaxFileSize ||
        _config.TimeProvider->GetTime() - _currentLogFileDate >= engine::TimeSpan::FromDays(1))
        GenerateLogFile();
}

void LogFileIO::RemoveLogsExceeding(std::int64_t totalSize) try {
    const engine::DateTime now = _config.TimeProvider->GetTime();
    std::int64_t size = 0;
    int count = 0;
    for (const std::string& file : std::views::reverse(ListLogFiles())) try {
            bool goes = ++count > _config.MaxArchiveFiles || size >= totalSize;
            if (!goes && _config.RotationThreshold > 0)
                goes = now - ExtractDateFromLogFileName(file) >= engine::TimeSpan::FromDays(_config.RotationThreshold);
            if (!goes) goes = (size += files::GetInfo(file).length) >= totalSize;
            // The file in use stays, also when the clock went back and others look newer.
            if (goes && file != _logFile) files::DeleteFile(file);
        } catch (const std::exception&) { Report("Error occured while checking a log file"); }
} catch (const std::exception&) { Report("Error occured while checking a log file"); }

std::vector<std::string> LogFileIO::ListLogFiles() const {
    std::vector<std::string> found = files::ListFiles(_config.Path);
    std::erase_if(found, [start = _config.Path + _config.LogPrefix](const std::string& file) {
        return !file.starts_with(start) || !file.ends_with(".log");
    });
    return found;
}

engine::DateTime LogFileIO::ExtractDateFromLogFileName(const std::string& file) const {
    constexpr std::string_view format = LoggerConfig::LogFileNameDateFormat;
    const std::string text = file.substr(_config.Path.size() + _config.LogPrefix.size(), format.size());
    const auto date = engine::DateTime::ParseExact(text, format);
    if (!date) throw engine::FormatError(file + " has no date in its name");
    return *date;
}

std::string LogFileIO::ReadLogs() try {
    if (_config.Path.empty()) return "";
    SyncFiles();
    std::string all;
    for (const std::string& file : ListLogFiles()) all += files::ReadText(file);
    return all;
} catch (const std::exception&) {
    Report("Cannot read stream");
    return "";
}

void LogFileIO::DeleteLogs() {
    _heading = _config.Heading;
    if (_config.Path.empty()) return;
    _streamWriter.reset();
    _logFile.clear();
    RemoveLogsExceeding(0);
    GenerateLogFile();
}

}    // namespace Tessaro::Logging
