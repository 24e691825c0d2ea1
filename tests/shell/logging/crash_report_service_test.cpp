#include <gmock/gmock.h>

#include "engine/base/errors.h"
#include "engine/device/crash_reports.h"
#include "shell/logging/FirebaseCrashReportService.h"
#include "shell/logging/Logger.h"
#include "tests/support/fakes/log_lines.h"

using namespace Tessaro;
using engine::CrashReports;
using testing::Contains, testing::ElementsAre;

namespace {

class Platform : public CrashReports {
public:
    engine::Task<Status> CheckDependencies() override { return check.Task(); }
    bool HasDefaultApplication() const override { return hasApplication; }
    void SetUserId(const std::string& id) override { Report("user " + id); }
    void Log(const std::string& line) override { Report(line); }
    void RecordException(const std::exception_ptr& exception) override {
        reports.push_back(engine::Describe(exception).message);
    }

    engine::TaskSource<Status> check;
    bool hasApplication = true;
    std::vector<std::string> reports;

private:
    void Report(const std::string& text) {
        if (text == "broken" || text == "user broken") throw std::runtime_error("can't take it");
        reports.push_back(text);
    }
};

class CrashReportService : public testing::Test {
protected:
    CrashReportService() { engine::crashReports = platform; }
    ~CrashReportService() override {
        engine::crashReports = engine::MakeCrashReportFile();
        Logger::SetLogger(nullptr);
    }
    const std::shared_ptr<Platform> platform = std::make_shared<Platform>();
    const std::shared_ptr<fakes::LogLines> log = fakes::LogLines::Listen();
};

TEST_F(CrashReportService, SendsWhatWaitedInItsOrder) {
    FirebaseCrashReportService service;
    for (const char* line : {"one", "", "broken", "two"}) service.Log(line);
    EXPECT_THAT(platform->reports, ElementsAre());
    platform->check.SetResult(CrashReports::Status::Available);
    service.Log("three");
    service.SetUser("7");
    service.SetUser("broken");
    service.LogException(std::make_exception_ptr(std::runtime_error("no credit")));
    EXPECT_THAT(platform->reports,
                ElementsAre("one", "can't take it", "two", "three", "user 7", "can't take it", "no credit"));
    EXPECT_THAT(log->lines, ElementsAre("Info: Firebase app is ready!"));
}

TEST_F(CrashReportService, KeepsTheLatestLinesUntilThePlatformIsReady) {
    FirebaseCrashReportService service;
    for (int i = 0; i < 5000; ++i) service.Log(std::to_string(i));
    platform->check.SetResult(CrashReports::Status::Available);
    EXPECT_EQ(platform->reports.size(), 1000);
    EXPECT_EQ(platform->reports.back(), "4999");
}

TEST_F(CrashReportService, StaysSilentOnAPlatformThatIsNotReady) {
    const auto state = [this](auto answer) {
        platform->check = {};
        FirebaseCrashReportService service;
        answer();
        service.Log("unheard");
    };
    state([this] { platform->check.SetResult(CrashReports::Status::UpdateRequired); });
    state([this] { platform->check.SetError(std::make_exception_ptr(std::runtime_error("no answer"))); });
    platform->hasApplication = false;
    state([this] { platform->check.SetResult(CrashReports::Status::Available); });
    EXPECT_THAT(platform->reports, ElementsAre());
    EXPECT_THAT(log->lines, ElementsAre("Error: Could not resolve all Firebase dependencies: UpdateRequired",
                                        "Error: Could not resolve all Firebase dependencies: no answer"));
}

}    // namespace
