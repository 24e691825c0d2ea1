#pragma once
#include <exception>
#include <string>

namespace Tessaro {

// Tells the people who mend the game what went wrong. Any thread.
struct ICrashReportService {
    virtual ~ICrashReportService() = default;
    virtual void SetUser(const std::string& id) = 0;
    virtual void SetAppVersion(const std::string& version) = 0;
    virtual void Log(const std::string& message) = 0;    // a line that leads up to a later report
    virtual void LogException(const std::exception_ptr& exception) = 0;
};

// For platforms without reports.
struct DummyCrashReportService : ICrashReportService {
    void SetUser(const std::string&) override {}
    void SetAppVersion(const std::string&) override {}
    void Log(const std::string&) override {}
    void LogException(const std::exception_ptr&) override {}
};

}    // namespace Tessaro
