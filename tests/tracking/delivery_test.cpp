/*
 * Checks the tracking queue from end to end: counts are logged, something goes wrong, the run
 * starts again, and what the backend holds is compared with what was logged. Log notes each count
 * as value, batch uuid and index in `expected`, and Delivered builds the same strings from the
 * backend's records, so the two sets compare directly. RestartAndDeliver is the common second
 * half. The table of mishaps feeds one parameterised test, while the kill test spawns its own
 * binary and learns from a witness file what had been stored.
 */
#include <spawn.h>
#include <sys/wait.h>

#include <csignal>
#include <ranges>
#include <set>

#include "core_runtime/json/Json.h"
#include "core_runtime/storage/FileSystem.h"
#include "engine/base/format.h"
#include "engine/base/text.h"
#include "tests/tracking/tracking_fixture.h"

// Nothing is lost and nothing renumbered, whatever happens to the line, the disk or the process.
namespace tests {
namespace {

namespace files = engine::files;

// The system's files. Tells `watcher` before a file is opened and after each line that is written to it.
class WatchedFiles : public Core::Util::FileSystem {
public:
    using Watcher = std::function<void(const std::string& path)>;
    explicit WatchedFiles(Watcher watcher) : _watcher(std::move(watcher)) {}

    std::unique_ptr<Core::Util::IFileStreamWrapper> FileStream(const std::string& path, engine::FileMode mode,
                                                               engine::FileAccess access,
                                                               engine::FileSharing share) override {
        // Comes before the open, so a watcher that throws keeps the file from being opened.
        _watcher(path);
        // The qualified call reaches the base class instead of this override. The callback keeps
        // `this`, so the WatchedFiles has to outlive the streams it gives out.
        return std::make_unique<Watched>(FileSystem::FileStream(path, mode, access, share),
                                         [this, path] { _watcher(path); });
    }

private:
    struct Watched : Core::Util::IFileStreamWrapper {
        Watched(std::unique_ptr<IFileStreamWrapper> file, std::function<void()> tell)
            : file(std::move(file)), tell(std::move(tell)) {}
        engine::FileStream& Stream() override { return file->Stream(); }
        // The inner flush comes first, so that a watcher that reads the file already finds the new
        // line.
        void Flush(bool toDisk) override { file->Flush(toDisk), tell(); }
        void Dispose() override { file->Dispose(); }

        std::unique_ptr<IFileStreamWrapper> file;
        std::function<void()> tell;
    };
    const Watcher _watcher;
};

struct Delivery : TrackingFixture {
    // Each count is told apart by its value, and expected under the position that it got first.
    void Log(int count) {
        for (int i = 0; i < count; ++i) {
            // The size before the insertion is the next unused value, 0 for the first count and 1
            // for the second, also across several calls of Log.
            const std::string value = std::to_string(expected.size());
            const auto call =
                JsonTrackCallFactory().CreateCountTrack({.Counter = "move", .Value = std::ssize(expected)});
            engine::ReportIfFails(Track().LogBatch({call}));
            expected.insert(value + " " + call->BatchUuid + " " + std::to_string(call->BatchIndex));
            // Log(2500) waits twice, after the 1000th and the 2000th count.
            if (i % 1000 == 999) run->AwaitWrites();    // the storage drops writes when too many wait
        }
    }

    // More attempts than an event has retries, while the game goes on counting.
    void LogAndFailOften() {
        SignIn();
        for (int attempt = 0; attempt < 9; ++attempt) {
            Log(20);
            EXPECT_FALSE(run->Flush());
        }
    }

    // Expects silence: the counts stay queued through 200 passes of 0.1, 20 seconds together,
    // without a drop or a request. The backend's list of requests has to be empty beforehand.
    void LogAndWait(int count) {
        Log(count);
        const auto dropped =
            Track().OnCallDropped.Subscribe([](auto&) { ADD_FAILURE() << "A waiting count was dropped"; });
        for (int frame = 0; frame < 200; ++frame) Pass(0.1);
        EXPECT_THAT(backend.Web().Requests(), IsEmpty());
    }

    // The wait ends on equality, so `counts` has to be the exact number of stored events. A failed
    // assertion leaves only this method, not its caller.
    void StartAndLoad(std::size_t counts) {
        Start();
        std::size_t loaded = 0;
        const auto counting = Track().OnTrackCallLoaded.Subscribe([&](auto&) { ++loaded; });
        ASSERT_TRUE(TrackRun::Await([&] { return loaded == counts; }));
    }

    // A set folds repeated deliveries into one entry, so duplicates don't show here; the
    // parameterised test looks at `arrivals` for those.
    std::set<std::string> Delivered() const {
        std::set<std::string> delivered;
        for (const auto& record : Counts())
            delivered.insert(record.Member("value") + " " + record.batchUuid + " " + std::to_string(record.index));
        return delivered;
    }

    // The old run has to be gone before the backend is mended, or it could still deliver from
    // memory what should come from the disk. `counts` includes the records that the backend had
    // before the restart.
    void RestartAndDeliver(std::size_t counts) {
        run.reset();
        backend.Web().Mend();
        backend.Web().SetRefusing(false);
        options.Files = nullptr;
        options.Limits.MaxBatchesSentBeforeFlood = 0;    // no limit: while the clock stands still, every frame posts
        Start();
        Track().InitializeAppLoadId();
        SignIn();
        // Starts as true, so that the first poll looks at the records even if all of them arrived
        // before the restart.
        bool hasNews = true;
        const auto sent = Track().OnAfterSent.Subscribe([&](auto&) { hasNews = true; });
        EXPECT_TRUE(TrackRun::Await([&] {
            Track().SendImmediately();
            // The exchange clears the flag, so Counts() is evaluated again only after another
            // batch was sent.
            return std::exchange(hasNews, false) && Counts().size() >= counts;
        }));
    }

    std::string QueueFolder() const { return options.Folder + "/trackCallsNormal/trackCalls"; }

    std::set<std::string> expected;
};

// Only a lambda without captures converts to this pointer, so a mishap gets all it needs through
// its argument. The names end up in test names and have to be unique, of letters, digits and
// underscores.
struct Mishap {
    const char* Name;
    void (*Happen)(Delivery&);
};
void PrintTo(const Mishap& mishap, std::ostream* out) { *out << mishap.Name; }

// An entry is called after Start and may end or replace the run itself, as DamagedLines does. A
// failed ASSERT leaves only the lambda, so the test body still goes on.
const Mishap Mishaps[] = {
    {"BackendDown",
     [](Delivery& test) {
         test.backend.Web().Fail(test.EventsPath, WebFault::Status(503));
         test.LogAndFailOften();
     }},
    {"ConnectionRefused",
     [](Delivery& test) {
         test.backend.Web().SetRefusing(true);
         test.LogAndFailOften();
     }},
    {"LineClosed",
     [](Delivery& test) {
         test.backend.Web().Fail(test.EventsPath, WebFault::ClosedLine());
         test.LogAndFailOften();
     }},
    {"TimeOut",
     [](Delivery& test) {
         test.backend.Web().Fail(test.EventsPath, WebFault::Hanging());
         test.SignIn();
         test.Log(150);
         std::vector<bool> flushes;
         const auto listening =
             test.Track().OnBatchFlush.Subscribe([&](auto& flush) { flushes.push_back(flush.Success); });
         test.Track().SendImmediately();
         // The request has to be at the backend before the time passes, so that the eleven seconds
         // are spent waiting for its answer.
         ASSERT_TRUE(TrackRun::Await([&] { return !test.backend.Web().Requests().empty(); }));
         for (int second = 0; second < 11; ++second) test.Pass(1);
         ASSERT_TRUE(TrackRun::Await([&] { return !flushes.empty(); }));
         EXPECT_THAT(flushes, ElementsAre(false));
     }},
    {"OfflineWithTenThousandWaiting",
     [](Delivery& test) {
         test.SignIn();
         test.run->SetOnline(false);
         test.LogAndWait(10'000);
     }},
    {"NotSignedIn", [](Delivery& test) { test.LogAndWait(1500); }},
    {"SessionExpired",
     [](Delivery& test) {
         test.SignIn();
         test.backend.ExpireSessions();
         test.Log(150);
         EXPECT_FALSE(test.run->Flush());
         // LogAndWait wants an empty list, so requests from the failed flush must not be left in
         // it.
         test.backend.Web().ForgetRequests();
         test.LogAndWait(1000);
     }},
    {"ExitRightAfterACount", [](Delivery& test) { test.Log(1); }},
    {"ExitAfterTheFirstPostOfABacklog",
     [](Delivery& test) {
         test.Log(2500);
         test.SignIn();
         test.Track().PauseBatchers();
         EXPECT_TRUE(test.run->Flush());
         // With fewer than 1000 of the 2500 counts delivered, more than 1500 are left to come from
         // the disk.
         EXPECT_LT(test.Counts().size(), 1000u);
     }},
    {"DamagedLines",
     [](Delivery& test) {
         test.Log(150);
         // Ends the run before its file is read and rewritten, so that it can't write in between.
         test.run.reset();
         const std::string path = test.QueueFolder() + "/TrackCalls0.txt";
         auto lines = files::ReadLines(path);
         // Six damaged lines go between whole ones. The arguments are evaluated before the
         // insertion, so lines[60] still has its old index; only a copy of it is cut to 40
         // characters, and all 150 counts stay deliverable.
         lines.insert(lines.begin() + 50, {"xy", std::string(40, '\0') + ",count|v1",
                                           R"({"trackCall":"\"a\":{"},count|v1)", R"({"trackCall":"\"a\""},count|v1)",
                                           R"({"trackEvent":"\"a\":1"},|v2)", lines[60].substr(0, 40)});
         files::WriteText(path, engine::Join(lines, "\n"));
         test.Start();
         std::vector<std::string> errors;
         ASSERT_TRUE(TrackRun::Await([&] { return !(errors = test.ErrorLines()).empty(); }));
         EXPECT_THAT(errors, ElementsAre(HasSubstr("6 damaged")));
     }},
    {"DiskFullAtTheNextStart",
     [](Delivery& test) {
         test.Log(150);
         // 70 opens and flushes pass; the 71st and all after it throw.
         test.options.Files = std::make_shared<WatchedFiles>([calls = 0](auto&) mutable {
             if (++calls > 70) throw engine::FileError(engine::FileError::Kind::DiskFull, "No space left on device");
         });
         test.StartAndLoad(150);
         test.run->AwaitWrites();
     }},
};

struct DeliveryAfter : Delivery, testing::WithParamInterface<Mishap> {};

TEST_P(DeliveryAfter, ARestartDeliversEveryEventUnderItsFirstUuidAndIndex) {
    Start();
    GetParam().Happen(*this);
    const auto payment = JsonTrackCallFactory().CreatePaymentTrack({.Amount1 = 499, .Currency1 = "TRY"});
    engine::ReportIfFails(Track().LogBatch({payment}));    // it has a queue of its own
    const std::size_t before = Counts().size();            // these may come again, under the same number
    RestartAndDeliver(expected.size());
    // A plain comparison, so that a failure prints two sizes and not thousands of strings.
    EXPECT_TRUE(Delivered() == expected) << Counts().size() << " of " << expected.size();
    for (const auto& record : Counts() | std::views::drop(before)) ASSERT_EQ(record.arrivals, 1) << record.json;
    const auto payments = [this] { return backend.Tracked("payment"); };
    // RestartAndDeliver waits for counts only, so the payment may still be on its way. Each poll
    // sends first and then looks.
    ASSERT_TRUE(TrackRun::Await([&] { return Track().SendImmediately(), !payments().empty(); }));
    EXPECT_EQ(payments()[0].batchUuid, payment->BatchUuid);
}
INSTANTIATE_TEST_SUITE_P(Tracking, DeliveryAfter, testing::ValuesIn(Mishaps), testing::PrintToStringParamName());

TEST_F(Delivery, WhatWasDeliveredLeavesTheDiskAndTheRestIsPrivate) {
    StartSettled();
    Log(1);
    run->AwaitWrites();    // which also end the deletion before them
    using std::filesystem::perms;
    // The mask keeps the bits of group and others: 0600 gives 0, while 0640 would give 040.
    // Folders are visited too, but not trackCallsNormal itself.
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder.Path() + "/trackCallsNormal"))
        EXPECT_EQ(entry.status().permissions() & (perms::group_all | perms::others_all), perms::none) << entry.path();
    ASSERT_TRUE(run->Flush());
    run.reset();
    EXPECT_FALSE(files::DirectoryExists(QueueFolder()));
}

TEST_F(Delivery, AnExpiredSessionCostsNoRetriesAndTheNextSignInSendsTheRest) {
    // With no retries, a failed post that was charged to the events would cost all three, and the
    // last comparison would show it.
    options.Limits.NormalPrioritySettings->MaxRetries = 0;
    StartSettled();
    backend.ExpireSessions();
    Log(3);
    EXPECT_FALSE(run->Flush());
    SignIn();
    EXPECT_TRUE(run->Flush());
    EXPECT_EQ(Delivered(), expected);
}

TEST_F(Delivery, AReloadedEventKeepsItsPlayerOrGetsTheOneWhoIsSignedIn) {
    Start();
    Log(1);
    // The first count was logged before this sign-in, the second belongs to 500. RestartAndDeliver
    // signs in the default player, whose number the first count then carries.
    SignIn(500);
    Log(1);
    RestartAndDeliver(2);
    const auto counts = Counts();
    ASSERT_THAT(counts, SizeIs(2));
    EXPECT_EQ(counts[0].playerId, "12001");
    EXPECT_EQ(counts[1].playerId, "500");
}

// The test runs itself as the process that is killed: that one finds its orders in the environment.
struct KilledProcess : Delivery {
    static constexpr const char* OrdersVariable = "TRACKING_TEST_KILL";
    static constexpr int Backlog = 4, NewCounts = 3;

    std::string WitnessPath() const { return options.Folder + "/witness.txt"; }

    // Loads the backlog, counts, and posts in small batches; at the given file operation it dies.
    [[noreturn]] void LiveAndDie(const std::vector<std::string>& orders) {
        // The orders are the operation, the folder, the backend's address and the session, as
        // RunUntilOperation formats them.
        options.Folder = orders[1];
        options.Address = orders[2];
        options.Limits.NormalPrioritySettings->MaxBatchSize = 3;
        options.Files =
            std::make_shared<WatchedFiles>([this, left = std::stoi(orders[0])](const std::string& path) mutable {
                // Copies the file as it stands before a possible kill, so the parent learns what
                // was stored by then. `files` is used directly, which doesn't call the watcher
                // again.
                if (files::FileExists(path)) files::AppendText(WitnessPath(), files::ReadText(path));
                // 0 dies at the first operation, 5 at the sixth. SIGKILL can't be caught, so no
                // destructor runs.
                if (left-- == 0) std::raise(SIGKILL);
            });
        StartAndLoad(Backlog);
        for (int i = 0; i < NewCounts; ++i) engine::ReportIfFails(Track().LogCount({.Counter = "move"}));
        run->AwaitWrites();    // so that the backend gets nothing that wasn't stored
        run->SignIn(Player, orders[3]);
        int sent = 0;
        const auto counting = Track().OnAfterSent.Subscribe([&](auto& batch) { sent += std::ssize(batch.TrackCalls); });
        const bool isDone = TrackRun::Await([&] { return Track().SendImmediately(), sent == Backlog + NewCounts; });
        // Comes before the exit, so that file operations of the shutdown can be hit as well.
        run.reset();
        std::_Exit(isDone ? 0 : 1);
    }

    int RunUntilOperation(int operation) {    // gives the status of the process
        const auto* test = testing::UnitTest::GetInstance()->current_test_info();
        std::string program = "/proc/self/exe", filter = std::string("--gtest_filter=*.") + test->name();
        // The child splits the value at spaces, so neither the folder, the address nor the session
        // may contain one.
        std::string orders = engine::Format("{0}={1} {2} {3} {4}", OrdersVariable, operation, options.Folder,
                                            backend.Address(), backend.OpenSession(Player));
        std::string temporary = "TMPDIR=" + folder.Path();
        // The child gets these two variables and nothing else of the parent's environment. Both
        // arrays have to end in nullptr.
        char *arguments[] = {program.data(), filter.data(), nullptr},
             *environment[] = {orders.data(), temporary.data(), nullptr};
        pid_t process = 0;
        // Stays -1 if the process can't be started, which is neither a kill nor 0 and so fails the
        // caller's assertion.
        int status = -1;
        if (::posix_spawn(&process, program.c_str(), nullptr, nullptr, arguments, environment) == 0)
            ::waitpid(process, &status, 0);
        return status;
    }

    // The positions of all counts that have been in a file.
    void AddWitnessed(std::set<std::string>& positions) const {
        if (!files::FileExists(WitnessPath())) return;
        for (const std::string& line : files::ReadLines(WitnessPath())) {
            // The witness holds copies of whatever was opened, so other lines are passed over. The
            // same count can turn up many times, which the set absorbs.
            if (!line.ends_with(",count|v1")) continue;
            const auto stored = Core::JsonUtil::Json::Deserialize(line).Map();
            positions.insert(*(*stored)["bUuid"].Text() + " " + engine::ValueText((*stored)["bIndex"]));
        }
    }
};

TEST_F(KilledProcess, LosesNoStoredEventAtAnyMomentOfLoadingStoringOrPosting) {
    // LiveAndDie doesn't return, so everything below runs in the parent alone.
    if (const char* orders = std::getenv(OrdersVariable)) LiveAndDie(engine::Split(orders, " "));
    // Grows over all rounds, as the backend keeps its records; the uuids run0, run1 and so on tell
    // the rounds apart.
    std::set<std::string> stored;
    int kills = 0;
    // Each operation at first; those of the start-up events and the later posts are much alike.
    for (int operation = 0;; operation += operation < 10 ? 1 : 3, ++kills) {
        SCOPED_TRACE(operation);
        options.Folder = folder / std::to_string(operation);
        std::string backlog;
        for (int index = 0; index < Backlog; ++index) {
            backlog += engine::Format(R"({{"trackCall":"\"counter\":\"old\"","bUuid":"run{0}","bIndex":{1}}},count|v1)"
                                      "\n",
                                      operation, index);
            stored.insert(engine::Format("run{0} {1}", operation, index));
        }
        files::CreateDirectory(QueueFolder());
        files::WriteText(QueueFolder() + "/TrackCalls0.txt", backlog);

        const int status = RunUntilOperation(operation);
        const bool isKilled = WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL;
        ASSERT_TRUE(isKilled || status == 0) << status;
        AddWitnessed(stored);
        RestartAndDeliver(stored.size());
        std::set<std::string> delivered;
        for (const auto& record : Counts()) delivered.insert(record.batchUuid + " " + std::to_string(record.index));
        // Works both ways: a missing position is a lost event, an extra one was posted without
        // having been seen in a file.
        ASSERT_EQ(delivered, stored);
        if (!isKilled) break;
    }
    // More than 7 kills, so the process can't have finished after a mere handful of file
    // operations.
    EXPECT_GT(kills, Backlog + NewCounts);
}

}    // namespace
}    // namespace tests
