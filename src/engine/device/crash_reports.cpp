/*
 * Appends user ids and exceptions as dated lines to a text file in the data directory. SetUserId
 * and RecordException both go through Write, which first moves the old file aside when a run
 * writes its first line or the file would grow too large. One mutex guards the size and both
 * files, so that no thread appends while another moves or deletes them.
 */
#include "engine/device/crash_reports.h"

#include "engine/async/pool.h"
#include "engine/base/clock.h"
#include "engine/base/errors.h"
#include "engine/storage/files.h"

namespace engine {
namespace {

class CrashReportFile : public CrashReports {
public:
    Task<Status> CheckDependencies() override {
        return StartOnPool([] { return Status::Available; });
    }
    bool HasDefaultApplication() const override { return true; }
    void SetUserId(const std::string& id) override { Write("User " + id); }
    void Log(const std::string&) override {}    // the game's log has the line, and keeps it for a week only
    void RecordException(const std::exception_ptr& exception) override {
        const ErrorDetails details = Describe(exception);
        Write("Exception " + ToText(details) + '\n' + details.trace);
    }
    void DeleteReports() override {
        const std::string directory = files::DataDirectory();
        if (directory.empty()) return;
        std::lock_guard lock(_mutex);
        // With zero the next Write starts a new file, as after a start of the program. Each
        // deletion has its own try, so that a failure with one file doesn't keep the other.
        _size = 0;
        for (const char* name : {Present, Last}) try {
                files::DeleteFile(directory + name);
            } catch (const FileError&) {}
    }

private:
    static constexpr const char *Present = "/crash_reports.txt", *Last = "/crash_reports.last.txt";

    void Write(const std::string& text) {
        constexpr std::size_t limit = 1'000'000;
        const std::string directory = files::DataDirectory();
        if (directory.empty()) return;
        const std::string path = directory + Present, line = clock.UtcNow().ToText("s") + ' ' + text + '\n';
        std::lock_guard lock(_mutex);
        try {
            // Zero means that nothing is counted for this run yet, so a file found here is an
            // older one. After 999,950 bytes a line of 60 would make 1,000,010: the file replaces
            // the last one, and _size goes on from 60. A single line above the limit is still
            // written whole.
            if (_size == 0 || _size + line.size() > limit) {
                if (files::FileExists(path)) {
                    files::DeleteFile(directory + Last);
                    files::Move(path, directory + Last);
                }
                _size = 0;
            }
            files::AppendText(path, line);
            _size += line.size();
        } catch (const FileError&) {}    // reporting a failure must not cause another one
    }

    std::mutex _mutex;
    std::size_t _size = 0;    // written in this run
};

}    // namespace

// The argument only selects the overload. A new status needs an entry here, too.
const EnumNames& NamesOf(CrashReports::Status) {
    using enum CrashReports::Status;
    static const EnumNames names = MakeEnumNames<CrashReports::Status>({{Available, "Available"},
                                                                        {Disabled, "Disabled"},
                                                                        {Invalid, "Invalid"},
                                                                        {Missing, "Missing"},
                                                                        {PermissionMissing, "PermissionMissing"},
                                                                        {UpdateRequired, "UpdateRequired"},
                                                                        {Updating, "Updating"},
                                                                        {Unknown, "Unknown"}});
    return names;
}

// This touches no file yet; the first Write does.
std::shared_ptr<CrashReports> MakeCrashReportFile() { return std::make_shared<CrashReportFile>(); }

}    // namespace engine
