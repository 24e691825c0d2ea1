#include "engine/device/crash_note.h"

#include <fcntl.h>
#include <gmock/gmock.h>
#include <sys/ptrace.h>
#include <sys/stat.h>
#include <sys/wait.h>

#include <csignal>
#include <filesystem>
#include <latch>
#include <thread>

#include "engine/base/text.h"
#include "engine/device/program.h"
#include "tests/support/temporary_directory.h"

using namespace engine;
using testing::HasSubstr;

namespace {

int* volatile nowhere = nullptr;
void (*volatile gone)() = reinterpret_cast<void (*)()>(8);

[[gnu::noinline]] void WriteThroughNull() { *nowhere = 1; }
[[gnu::noinline]] void GiveUp() { std::abort(); }
[[gnu::noinline]] void ThrowToNobody() { throw std::out_of_range("no such tile"); }
[[gnu::noinline]] void CallWhatIsGone() {
    gone();
    nowhere = nullptr;    // or else it would be a jump
}
[[gnu::noinline]] int RecurseForEver(int depth) {
    volatile char more[1000] = {};
    return nowhere ? 0 : RecurseForEver(depth + 1) + more[depth % 1000];
}
[[gnu::noinline, gnu::no_sanitize("address")]] void OverrunBuffer() {
    auto* stack = static_cast<volatile char*>(__builtin_frame_address(0));
    for (int i = 0; i < 100; ++i) stack[i] = 1;    // with all that leads to the callers
    std::abort();
}
void OnThread(void (*crash)()) { std::thread(crash).join(); }
void OnTwoThreads() {
    std::latch both(2);
    const auto crash = [&] {
        both.arrive_and_wait();
        WriteThroughNull();
    };
    std::thread first(crash), second(crash);
    first.join();
}

[[noreturn]] void CrashWithNote(const std::string& folder, void (*crash)()) {
    for (const int signal : {SIGSEGV, SIGABRT}) std::signal(signal, SIG_DFL);    // instead of a sanitizer's
    KeepCrashNote(folder, "v1.2.3(45)");
    for (int i = 0; i < 100; ++i) {
        if (i == 90) ClearCrashNote();
        AddToCrashNote("line " + std::to_string(i));
    }
    crash();
    std::_Exit(0);
}

struct Way {
    const char* name;
    void (*crash)();
    int signal;
    const char *function, *title;
};

void PrintTo(const Way& way, std::ostream* out) { *out << way.name; }

class CrashNoteDeathTest : public testing::TestWithParam<Way> {
protected:
    CrashNoteDeathTest() {
        GTEST_FLAG_SET(death_test_style, "threadsafe");
        ::setenv("NOTES", _own.Path().c_str(), false);    // the process that crashes gets here, too
        folder = std::getenv("NOTES");
    }
    ~CrashNoteDeathTest() override { ::unsetenv("NOTES"); }

    [[noreturn]] void Crash() const { CrashWithNote(folder, GetParam().crash); }

    std::string folder;

private:
    const tests::TemporaryDirectory _own;
};

TEST_P(CrashNoteDeathTest, EndsTheProcessAsBeforeAndLeadsToTheFunction) {
    std::error_code exists;
    std::filesystem::create_symlink("/dev/full", folder + "/crash.txt", exists);
    EXPECT_EXIT(Crash(), testing::KilledBySignal(GetParam().signal), "") << "on a full disk";
    std::filesystem::remove(folder + "/crash.txt");
    EXPECT_EXIT(Crash(), testing::KilledBySignal(GetParam().signal), "");

    const timespec crashed{.tv_sec = DateTime(2026, 3, 9, 8, 7, 6, 0, DateKind::Utc).ToUnixSeconds(), .tv_nsec = 0};
    const timespec times[] = {crashed, crashed};
    ASSERT_EQ(::utimensat(AT_FDCWD, (folder + "/crash.txt").c_str(), times, 0), 0);
    const std::string note = TakeCrashNote(folder), program = std::filesystem::canonical("/proc/self/exe");
    EXPECT_THAT(note, testing::StartsWith("An earlier run crashed at 20260309 08:07:06. "));
    EXPECT_THAT(note, testing::AllOf(HasSubstr("build v1.2.3(45) " + BuildId()), HasSubstr("line 99\n"),
                                     HasSubstr(GetParam().title), testing::Not(HasSubstr("line 89\n"))));
    EXPECT_THAT(RunProgram("readelf", {"-n", program}).output, HasSubstr("Build ID: " + BuildId() + '\n'));
    EXPECT_LT(note.size(), 10'000);
    EXPECT_EQ(TakeCrashNote(folder), "");

    std::vector<std::string> arguments{"-Cfpie", program};
    for (const std::string& line : Split(note, "\n"))
        if (line.starts_with(std::filesystem::path(program).filename().string() + " 0x"))
            for (const std::string& word : Split(line, " ")) arguments.push_back(word);
    const std::string functions = RunProgram("addr2line", arguments).output;
    EXPECT_THAT(functions, HasSubstr(GetParam().function)) << note;
}

// The kernel's log and a core dump tell of the signal that ends the process, as whoever traces it does.
TEST(CrashNote, LeavesTheAddressOfAFaultToTheKernel) {
    const tests::TemporaryDirectory folder;
    for (const std::string& place : {folder.Path(), folder / "missing"}) {
        const pid_t process = ::fork();
        if (process == 0) {
            ::ptrace(PTRACE_TRACEME, 0, nullptr, nullptr);
            CrashWithNote(place, CallWhatIsGone);
        }
        siginfo_t last{};
        int status = 0;
        while (::waitpid(process, &status, 0) == process && WIFSTOPPED(status)) {
            ::ptrace(PTRACE_GETSIGINFO, process, nullptr, &last);
            ::ptrace(PTRACE_CONT, process, nullptr, WSTOPSIG(status));
        }
        EXPECT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGSEGV);
        EXPECT_GT(last.si_code, 0) << "it was sent";
        EXPECT_EQ(last.si_addr, reinterpret_cast<void*>(gone));
    }
    EXPECT_THAT(TakeCrashNote(folder.Path()), HasSubstr("SIGSEGV at 0x8"));
}

INSTANTIATE_TEST_SUITE_P(
    Ways, CrashNoteDeathTest,
    testing::Values(
        Way{"NullPointer", WriteThroughNull, SIGSEGV, "WriteThroughNull", "SIGSEGV at 0x0"},
        Way{"OnAnotherThread", [] { OnThread(WriteThroughNull); }, SIGSEGV, "WriteThroughNull", "SIGSEGV at 0x0"},
        Way{"OnTwoThreads", OnTwoThreads, SIGSEGV, "WriteThroughNull", "SIGSEGV at 0x0"},
        Way{"StackOverflow", [] { RecurseForEver(0); }, SIGSEGV, "RecurseForEver", "SIGSEGV at 0x"},
        Way{"CallOfWhatIsGone", CallWhatIsGone, SIGSEGV, "CallWhatIsGone", "SIGSEGV at 0x8"},
        Way{"Abort", [] { OnThread(GiveUp); }, SIGABRT, "GiveUp", "SIGABRT\n"},
        Way{"Exception", [] { OnThread(ThrowToNobody); }, SIGABRT, "ThrowToNobody", "out_of_range: no such tile\n"},
        Way{"InTheNoteItself", OverrunBuffer, SIGABRT, "OverrunBuffer", "SIGABRT\n"}),
    [](const auto& info) { return info.param.name; });

}    // namespace
