#pragma once
#include <exception>
#include <memory>
#include <string>

#include "engine/async/task.h"
#include "engine/base/enum_names.h"

namespace engine {

// Where reports of crashes and of caught exceptions go. Any thread.
class CrashReports {
public:
    enum class Status { Available, Disabled, Invalid, Missing, PermissionMissing, UpdateRequired, Updating, Unknown };

    virtual ~CrashReports() = default;
    virtual Task<Status> CheckDependencies() = 0;    // done on any thread, maybe with a failure
    virtual bool HasDefaultApplication() const = 0;
    virtual void SetUserId(const std::string& id) = 0;
    virtual void Log(const std::string& line) = 0;
    virtual void RecordException(const std::exception_ptr& exception) = 0;    // one that was caught
    virtual void DeleteReports() {}                                           // those that this device still has
};

const EnumNames& NamesOf(CrashReports::Status);

// Writes to crash_reports.txt in the data directory, anew on each run; the last run's stays beside it.
std::shared_ptr<CrashReports> MakeCrashReportFile();

inline std::shared_ptr<CrashReports> crashReports = MakeCrashReportFile();

}    // namespace engine
