#pragma once
#include <memory>

#include "shell/logging/ICrashReportService.h"

namespace Tessaro {

// Lines wait in order until the platform is ready to take them.
class FirebaseCrashReportService : public ICrashReportService {
public:
    FirebaseCrashReportService();

    void SetUser(const std::string& id) override;
    void SetAppVersion(const std::string&) override {}    // the platform knows it
    void Log(const std::string& message) override;
    void LogException(const std::exception_ptr& exception) override;

private:
    struct Lines;
    const std::shared_ptr<Lines> _logs;    // the platform's answer may come when this is gone
};

}    // namespace Tessaro
