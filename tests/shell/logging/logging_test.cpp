#include <gmock/gmock.h>
#include <sys/stat.h>

#include <thread>

#include "core_runtime/logging/AppenderBase.h"
#include "engine/base/console.h"
#include "engine/base/errors.h"
#include "shell/logging/InMemoryLoggingSystem.h"
#include "shell/logging/LoggingSystem.h"
#include "tests/support/temporary_directory.h"

using namespace Tessaro::Logging;
using engine::DateTime, engine::DateKind, engine::TimeSpan;
using testing::AllOf, testing::ElementsAre, testing::HasSubstr, testing::IsEmpty, testing::StartsWith;
namespace files = engine::files;

namespace {

class GameLog : public testing::Test {
protected:
    GameLog() { engine::clock.TakeInHand(DateTime(2026, 3, 9, 8, 7, 6, 5, DateKind::Utc)); }
    ~GameLog() override {
        Logger::SetLogger(nullptr);
        engine::clock.Release();
    }

    void Start(int autoSaveSeconds = 5, int days = 7) {
        LoggerConfig::Builder builder;
        builder.Path = folder.Path();
        builder.LogPrefix = "tessaro-";
        builder.Heading = heading;
        builder.CrashNote = crashNote;
        builder.RotationThreshold = days;
        builder.AutoSaveInterval = TimeSpan::FromSeconds(autoSaveSeconds);
        builder.EnableNativeLogs = true;
        const auto system = std::make_shared<LoggingSystem>();
        system->Initialize(builder.Build());
        Logger::SetLogger(system);
    }
    std::vector<std::string> Names() const {
        std::vector<std::string> names = files::ListFiles(folder.Path());
        for (std::string& name : names) name.erase(0, folder.Path().size() + 1);
        return names;
    }
    std::string Written() const {
        std::string all;
        for (const std::string& name : Names()) all += files::ReadText(folder / name);
        return all;
    }

    tests::TemporaryDirectory folder;
    std::string heading, crashNote;
};

TEST_F(GameLog, LinesAreStampedAndWrittenTogether) {
    Logger::Info("nobody listens yet");
    Start();
    std::vector<std::string> heard;
    const auto subscription = Logger::Subscribe([&](const std::string& line) { heard.push_back(line); });
    Logger::Info("[Table]::Open {0}");
    Logger::Warn("[Table]::Open {0}, {1}", 7, "{0}");
    Logger::Error("[Table]::Open {0}, {1}", 7);
    const auto why = std::make_exception_ptr(engine::FormatError("why"));
    Logger::GetSorvelAppender()->WriteMessage(Vantor::Core::Sorvel::LogLevel::Debug, "Kit.Batcher", "late", why, {},
                                              DateTime(2025, 12, 31));
    engine::console.Warning("not ours");
    engine::console.Write({"broken", "here\nand there", engine::ConsoleKind::Error});
    const std::string lines =
        "20260309 08:07:06.005 | INFO | [Table]::Open {0}\n"
        "20260309 08:07:06.005 | WARN | [Table]::Open 7, {0}\n"
        "20260309 08:07:06.005 | ERROR | [Table]::Open {0}, {1}\n"
        "20251231 00:00:00.000 | DEBUG | [Kit.Batcher]: late - with exception: engine.FormatError: why\n"
        "20260309 08:07:06.005 | ERROR | broken\nhere\nand there\n";
    EXPECT_EQ(heard.size(), 5);
    EXPECT_EQ(Written(), "");
    engine::clock.Advance(5);    // saved in the background
    EXPECT_EQ(Written(), lines);
    EXPECT_EQ(Logger::ReadLogs(), lines);
    for (int i = 0; i < 9; ++i) Logger::Info("few");
    EXPECT_EQ(Written(), lines);
    Logger::Info("the tenth");
    EXPECT_THAT(Written(), testing::EndsWith("INFO | the tenth\n"));
    Logger::Info("the last");
    Logger::SetLogger(nullptr);
    EXPECT_THAT(Written(), testing::EndsWith("INFO | the last\n"));

    ASSERT_THAT(Names(), ElementsAre("tessaro-20260309-08.07.06.005.log"));
    struct stat status;
    ASSERT_EQ(::stat((folder / Names()[0]).c_str(), &status), 0);
    EXPECT_EQ(status.st_mode & 0777, 0600);
}

TEST_F(GameLog, ANewFileBeginsAfterADayOrWhenOneIsFull) {
    heading = "System: Linux\n";
    Start(0);
    const std::string line(LoggerConfig().MaxFileSize - 30, 'x');    // the stamp is shorter
    Logger::Info("{0}", line);
    Logger::Info("fits");
    engine::clock.Advance(1);
    Logger::Info("full");
    engine::clock.Advance(24 * 60 * 60 - 1);
    Logger::Info("late");
    EXPECT_EQ(Names().size(), 2);
    engine::clock.Advance(1);
    Logger::Info("next day");
    EXPECT_THAT(Names(), ElementsAre("tessaro-20260309-08.07.06.005.log", "tessaro-20260309-08.07.07.005.log",
                                     "tessaro-20260310-08.07.07.005.log"));
    for (const std::string& name : Names()) EXPECT_THAT(files::ReadText(folder / name), StartsWith(heading));
    EXPECT_EQ(Logger::ReadLogs(), Written());
}

TEST_F(GameLog, OldFilesGo) {
    const struct {
        const char* what;
        int days;
        std::vector<std::pair<std::string, int>> before;    // dates, and sizes in KiB
        std::vector<std::string> left;
    } cases[] = {
        {"too many",
         7,
         {{"20260303", 1}, {"20260304", 1}, {"20260305", 1}, {"20260306", 1}, {"20260307", 1}, {"20260308", 1}},
         {"20260305", "20260306", "20260307", "20260308"}},
        {"too old", 7, {{"20260301", 1}, {"20260302", 1}, {"20260303", 1}}, {"20260303"}},
        {"too large together",
         7,
         {{"20260305", 1}, {"20260306", 600}, {"20260307", 1000}, {"20260308", 100}},
         {"20260307", "20260308"}},
        {"age doesn't count", 0, {{"20240101", 1}}, {"20240101"}},
        {"from the future",
         7,
         {{"20300101", 1}, {"20300102", 1}, {"20300103", 1}, {"20300104", 1}, {"20300105", 1}},
         {"20300101", "20300102", "20300103", "20300104", "20300105"}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        const auto path = [&](const std::string& date) { return folder / ("tessaro-" + date + "-08.07.06.005.log"); };
        for (const auto& [date, size] : c.before) files::WriteText(path(date), std::string(size * 1024, 'x'));
        files::WriteText(folder / "tessaro-notes.txt", "");
        Start(0, c.days);
        Logger::Info("written");
        Logger::SetLogger(nullptr);
        EXPECT_THAT(files::ReadText(path("20260309")), HasSubstr("written"));
        files::DeleteFile(path("20260309"));
        std::vector<std::string> left{};
        for (const std::string& date : c.left) left.push_back("tessaro-" + date + "-08.07.06.005.log");
        left.push_back("tessaro-notes.txt");
        EXPECT_EQ(Names(), left);
        for (const std::string& name : Names()) files::DeleteFile(folder / name);
    }
}

TEST_F(GameLog, NothingIsLeftOfWhatIsDeleted) {
    heading = "System: Linux\n";
    crashNote = "An earlier run crashed. Its last lines:\nhis words\n";
    files::WriteText(folder / "tessaro-20260308-08.07.06.005.log", "his words of yesterday\n");
    Start();
    Logger::Info("his words");
    engine::clock.Advance(5);
    Logger::Info("his last words, which aren't written yet");
    ASSERT_THAT(Written(),
                AllOf(HasSubstr("yesterday"), HasSubstr(heading + crashNote), HasSubstr("INFO | his words")));
    Logger::DeleteLogs();
    EXPECT_EQ(Written(), heading);
    Logger::Info("the next player's");
    engine::clock.Advance(24 * 60 * 60);
    Logger::Info("the next day's");
    engine::clock.Advance(5);
    EXPECT_EQ(Written(), heading + "20260309 08:07:11.005 | INFO | the next player's\n" + heading +
                             "20260310 08:07:11.005 | INFO | the next day's\n");
}

TEST_F(GameLog, AFileWithAnotherNameStaysAndIsReported) {
    files::WriteText(folder / "tessaro-notes.log", "mine\n");
    std::vector<std::string> reports;
    const auto subscription =
        engine::console.Written.Subscribe([&](const engine::ConsoleLine& line) { reports.push_back(line.text); });
    Start();
    EXPECT_THAT(reports, ElementsAre(StartsWith("Error occured while checking a log file: ")));
    EXPECT_EQ(Logger::ReadLogs(), "mine\n");
}

// Each failure is reported to the console, from where it comes back as a line.
TEST_F(GameLog, FailuresDontFeedThemselvesAndEnd) {
    Start();
    const std::string path = folder.Path(), aside = path + ".aside";
    engine::clock.SetUtcNow(DateTime(2026, 3, 11, 0, 0, 0, 0, DateKind::Utc));
    files::Move(path, aside);
    std::size_t heard = 0;
    const auto subscription = Logger::Subscribe([&](const std::string&) { ++heard; });
    for (int i = 0; i < 100; ++i) Logger::Info("lost");
    EXPECT_EQ(heard, 101) << "one line about it";
    EXPECT_EQ(Logger::ReadLogs(), "");
    files::Move(aside, path);
    engine::clock.Advance(5);
    Logger::Info("here again");
    engine::clock.Advance(5);
    EXPECT_THAT(Written(), HasSubstr("here again"));
}

TEST_F(GameLog, EveryThreadsLinesKeepTheirOrder) {
    Start();
    constexpr int threads = 4, count = 2000;
    std::vector<std::thread> running;
    for (int thread = 0; thread < threads; ++thread)
        running.emplace_back([thread] {
            for (int i = 0; i < count; ++i) Logger::Info("{0}:{1}", thread, i);
        });
    for (int i = 0; i < 20; ++i) Logger::ReadLogs(), engine::clock.Advance(5);
    for (std::thread& thread : running) thread.join();
    engine::clock.Advance(5);
    int next[threads] = {}, lines = 0;
    std::istringstream all(Written());
    for (std::string line; std::getline(all, line); ++lines) {
        const std::string text = line.substr(line.rfind(' ') + 1);
        EXPECT_EQ(next[text[0] - '0']++, std::stoi(text.substr(2)));
    }
    EXPECT_EQ(lines, threads * count);
}

TEST_F(GameLog, CanBeKeptInMemory) {
    Logger::SetLogger(std::make_shared<InMemoryLoggingSystem>());
    Logger::Trace("one");
    Logger::Debug("two");
    EXPECT_EQ(Logger::ReadLogs(), "20260309 08:07:06.005 | TRACE | one\n20260309 08:07:06.005 | DEBUG | two\n");
}

}    // namespace
