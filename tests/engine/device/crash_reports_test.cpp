#include "engine/device/crash_reports.h"

#include <gmock/gmock.h>

#include "engine/storage/files.h"
#include "tests/support/temporary_directory.h"

using namespace engine;
using testing::AllOf;
using testing::HasSubstr;
using testing::Not;

namespace {

TEST(CrashReports, KeepTheReportsOfThisRunAndTheLast) {
    const tests::TemporaryDirectory directory;
    files::SetDataDirectory(directory.Path());
    MakeCrashReportFile()->SetUserId("first run");

    const auto reports = MakeCrashReportFile();
    reports->SetUserId("42");
    reports->Log("what she said");
    reports->RecordException(std::make_exception_ptr(std::runtime_error("no credit")));
    const std::string path = directory / "crash_reports.txt", last = directory / "crash_reports.last.txt";
    EXPECT_THAT(files::ReadText(path), AllOf(HasSubstr("User 42\n"), HasSubstr("runtime_error: no credit"),
                                             Not(HasSubstr("first run")), Not(HasSubstr("what she said"))));
    EXPECT_THAT(files::ReadText(last), HasSubstr("first run"));

    for (int i = 0; i < 30; ++i) reports->SetUserId(std::string(100'000, 'x'));
    // A long run doesn't fill the disk.
    EXPECT_LE(files::GetInfo(path).length + files::GetInfo(last).length, 2'000'000);

    reports->DeleteReports();
    EXPECT_THAT(files::ListFiles(directory.Path()), testing::IsEmpty());
    reports->SetUserId("43");
    EXPECT_THAT(files::ReadText(path), testing::EndsWith("User 43\n"));

    files::SetDataDirectory("");
    reports->SetUserId("without a place to write");
}

}    // namespace
