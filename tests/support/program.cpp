#include <SDL_hints.h>
#include <fcntl.h>
#include <gmock/gmock.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <string>

#include "engine/assets/home_folder.h"
#include "engine/base/text.h"
#include "engine/storage/files.h"
#include "tests/support/flushes.h"

namespace {

std::string NameOf(const testing::TestInfo& test) { return std::string(test.test_suite_name()) + "." + test.name(); }

// For tools/run-tests.sh: prints what went wrong, and marks where each test begins and how it ends. A test that never
// ends is killed.
class Reporter : public testing::EmptyTestEventListener {
    static void Mark(const char* kind, const std::string& name = "") {
        std::printf("\n\x1e%s %s\n", kind, name.c_str());
        alarm(300);
    }
    void OnTestSuiteStart(const testing::TestSuite& suite) override { Mark("suite", suite.name()); }
    void OnTestStart(const testing::TestInfo& test) override { Mark("test", NameOf(test)); }
    void OnTestPartResult(const testing::TestPartResult& part) override {
        if (!part.failed()) return;
        if (const char* file = part.file_name())
            std::printf("%s:%d: ", engine::Replace(file, "../", "").c_str(), part.line_number());
        std::printf("%s\n", part.message());
    }
    void OnTestEnd(const testing::TestInfo& test) override {
        const testing::TestResult& result = *test.result();
        if (result.Failed() && test.value_param()) std::printf("GetParam() = %s\n", test.value_param());
        if (result.Failed() && GTEST_FLAG_GET(shuffle))
            std::printf("GTEST_RANDOM_SEED=%d\n", testing::UnitTest::GetInstance()->random_seed());
        Mark(result.Failed() ? "failed" : result.Skipped() ? "skipped" : "passed", NameOf(test));
    }
    void OnTestSuiteEnd(const testing::TestSuite& suite) override {
        if (suite.ad_hoc_test_result().Failed()) Mark("failed", suite.name());
    }
    void OnTestProgramEnd(const testing::UnitTest& all) override {
        if (const testing::TestResult& result = all.ad_hoc_test_result(); result.Failed()) {    // of environments
            Mark("suite", "Environment");
            for (int i = 0; i < result.total_part_count(); ++i) OnTestPartResult(result.GetTestPartResult(i));
            Mark("failed", "Environment");
        }
        Mark("end", std::to_string(all.test_to_run_count()));
    }
};

// The filter for one part of the tests whose names contain the pattern. `begun` names tests and suites, separated by
// colons, that are left out: one of them ended the program.
std::string Choose(int part, int parts, const std::string& pattern, const std::string& begun) {
    const auto isBegun = [&](const std::string& name) {
        return (":" + begun + ":").find(":" + name + ":") != begun.npos;
    };
    const testing::UnitTest& all = *testing::UnitTest::GetInstance();
    std::string filter;
    for (int i = 0, matching = 0; i < all.total_test_suite_count(); ++i) {
        const testing::TestSuite& suite = *all.GetTestSuite(i);
        for (int j = 0; j < suite.total_test_count(); ++j) {
            const std::string name = NameOf(*suite.GetTestInfo(j));
            if (name.find(pattern) == name.npos || matching++ % parts != part) continue;
            if (!isBegun(name) && !isBegun(suite.name())) filter += name + ":";
        }
    }
    return filter.empty() ? "-*" : filter;
}

}    // namespace

extern "C" int fsync(int file) {
    std::error_code ignored;
    tests::Flush flush{std::filesystem::read_symlink("/proc/self/fd/" + std::to_string(file), ignored)};
    tests::OnFlush.Raise(flush);
    errno = flush.error;
    return flush.error ? -1 : 0;
}

extern "C" int link(const char* from, const char* to) noexcept {
    if (tests::hasHardLinks) return linkat(AT_FDCWD, from, AT_FDCWD, to, 0);
    errno = EPERM;
    return -1;
}

// By hand it takes what any program with gtest does. tools/run-tests.sh adds the arguments of Choose.
int main(int count, char** arguments) {
    engine::EnterHomeFolder();
    // No test has a window or a loudspeaker, and with a display but no session the bus library that SDL asks for leaks.
    unsetenv("DISPLAY");
    setenv("SDL_VIDEODRIVER", "dummy", true);
    setenv("SDL_AUDIODRIVER", "dummy", true);
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");    // or Ctrl-C is an event, which most tests never read
    std::setvbuf(stdout, nullptr, _IONBF, 0);         // a crash would take along what is not written yet

    testing::InitGoogleMock(&count, arguments);
    // A death test's process has that test as its filter.
    const bool isPart = count == 5 && GTEST_FLAG_GET(filter) == "*";
    if (isPart) {
        GTEST_FLAG_SET(filter, Choose(std::atoi(arguments[1]), std::atoi(arguments[2]), arguments[3], arguments[4]));
        auto& listeners = testing::UnitTest::GetInstance()->listeners();
        delete listeners.Release(listeners.default_result_printer());
        listeners.Append(new Reporter);
    }
    const int result = RUN_ALL_TESTS();
    while (!engine::files::FinishFlushes()) {}    // the flushing thread uses a global
    return isPart ? 0 : result;                   // the marks tell of failures, and the exit code of all else
}
