/*
 * Checks that stored jobs survive the end of a program until their batch is ended, in files and in
 * preferences. For files, a StorageRun stands for one run: its destruction is a clean exit, and a
 * new one on the same folder is the next start. A worker thread does the file work and posts
 * loaded jobs to a main thread whose frames the test runs by hand. Loaded jobs have to be stored
 * again, since their old files go away once that is done. The tests then damage, block or fill up
 * the storage and look at what the next run finds.
 */
#include <gmock/gmock.h>

#include <filesystem>
#include <future>

#include "core_runtime/storage/FileSystem.h"
#include "core_runtime/storage/InMemoryPreferences.h"
#include "sdk_services/jobstorage/FileJobStorage.h"
#include "sdk_services/jobstorage/PreferencesJobStorage.h"
#include "tests/sdk_services/reports.h"
#include "tests/support/temporary_directory.h"

namespace {

using namespace Vantor::Orvik::Services::Common;
using namespace Vantor::Core::Util;
using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty, testing::SizeIs;
using TextJob = std::optional<std::string>;

// A line is the job, a comma and "v1", as in "a,v1". Other endings stand for the two ways a line
// can be unreadable: "throws" raises an error, and anything else gives no job. Serialize needs a
// job that isn't empty.
struct TextJobs : IJobSerializer<TextJob> {
    std::string Serialize(const TextJob& job) const override { return *job + ",v1"; }
    TextJob Deserialize(const std::string& data, const std::string& additional) const override {
        if (additional == "throws") throw std::runtime_error("unreadable");
        return additional == "v1" ? TextJob(data) : std::nullopt;
    }
};

// A main thread whose frames the test runs: what an action posts waits for the next one.
struct FrameByFrame : PoolTimedDispatcher {
    void Invoke(std::function<void()> action) override { posted.Post(std::move(action)); }
    engine::MainThread posted;
};

// One run of a program with a file storage. Like any owner it stores the loaded jobs again.
struct StorageRun {
    explicit StorageRun(const std::string& path, int maxQueued = 1000, std::shared_ptr<IFileSystem> files = {})
        : storage({frames, "jobs", path, "Jobs", std::make_shared<BatcherSettings>(maxQueued, 2, 10, 5.f, 3), worker,
                   std::move(files)},
                  std::make_shared<TextJobs>()) {
        // The subscription at the end of the class is already in place here, because members are
        // initialized before this body runs.
        storage.Init();
        worker->WaitToFinish();
    }

    bool Frame() {    // true if jobs were loaded in this frame
        const std::size_t before = loaded.size();
        // The first wait lets the worker post what it has read, so that this frame can deliver it.
        // The second lets it write what the handler stored again, so the files are up to date when
        // the frame ends.
        worker->WaitToFinish();
        frames->posted.RunPosted();
        worker->WaitToFinish();
        return loaded.size() > before;
    }
    std::vector<std::string> LoadAll() {
        // Loading is taken to be over at the first frame that brings no job.
        while (Frame()) {}
        return loaded;
    }

    // This and the worker must stay above storage, whose initializer uses both.
    const std::shared_ptr<FrameByFrame> frames = std::make_shared<FrameByFrame>();
    const std::shared_ptr<SingleThreadDispatcher> worker = JobFileQueue::MakeWorker();
    FileJobStorage<TextJob> storage;
    std::vector<std::string> loaded;
    // Declared last so that it goes first, before the list and the storage that its handler uses.
    engine::Subscription onLoaded = storage.OnJobLoaded.Subscribe([this](const auto& event) {
        loaded.push_back(event.Job.value());
        storage.Store(event.Job);
    });
};

struct FileJobStorageTest : testing::Test {
    void Write(const std::string& name, const std::string& text) {
        engine::files::CreateDirectory(folder / "jobs");
        engine::files::WriteText(folder / ("jobs/" + name), text);
    }

    tests::KitReports reports;
    const tests::TemporaryDirectory folder;
};

TEST_F(FileJobStorageTest, WhatWasNotEndedComesBackAfterACleanExit) {
    {
        StorageRun run(folder.Path());
        run.storage.Store("sent");
        const int sent = run.storage.BeginBatch();
        run.storage.Store("unanswered, with a comma");
        run.storage.BeginBatch();
        // Ends only the first batch. The second was begun but never answered, and "last" belongs
        // to none yet, so both must come back.
        run.storage.EndBatch(sent);
        run.storage.Store("last");
    }
    using std::filesystem::perms;
    // Jobs can hold private data, so other users of the system may not read the file.
    EXPECT_EQ(std::filesystem::status(folder / "jobs/Jobs1.txt").permissions(), perms::owner_read | perms::owner_write);
    StorageRun run(folder.Path());
    EXPECT_THAT(run.LoadAll(), ElementsAre("unanswered, with a comma", "last"));
    // The loaded jobs were stored again and now count as sent, which leaves Dispose nothing to
    // keep and lets it remove the directory.
    run.storage.EndBatch(run.storage.BeginBatch());
    run.storage.Dispose();
    EXPECT_FALSE(engine::files::DirectoryExists(folder / "jobs"));
    EXPECT_THAT(reports.Take(), IsEmpty());
}

TEST_F(FileJobStorageTest, TheFilesHoldEveryJobAtEachFrameOfLoading) {
    constexpr std::size_t perFile = 120;
    for (const std::string batch : {"0", "1"}) {
        std::string lines;
        for (std::size_t i = 0; i < perFile; ++i) lines += batch + "." + std::to_string(i) + ",v1\n";
        Write("Jobs" + batch + ".txt", lines);
    }
    StorageRun run(folder.Path());
    std::size_t before = 0;
    do {
        // The exchange hands back the old count and stores the new one, so the difference is what
        // the last frame loaded.
        EXPECT_LE(run.loaded.size() - std::exchange(before, run.loaded.size()), JobFileQueue::JobsPerFrame);
        const tests::TemporaryDirectory afterAKill;
        // A copy of the folder is what a program killed at this moment would leave behind.
        std::filesystem::copy(folder.Path(), afterAKill.Path(), std::filesystem::copy_options::recursive);
        const auto found = StorageRun(afterAKill.Path()).LoadAll();
        // The set hides jobs that are in an old and a new file at once: doubles are allowed here,
        // but none of the 240 may be missing.
        EXPECT_THAT(std::set(found.begin(), found.end()), SizeIs(2 * perFile)) << "after " << before;
    } while (run.Frame());
    EXPECT_THAT(engine::files::ListFiles(folder / "jobs"), ElementsAre(folder / "jobs/Jobs0.txt"));
}

TEST_F(FileJobStorageTest, DamagedLinesCostOneErrorAndNoNeighbour) {
    // There are seven lines and room for six, so the oldest is dropped without a report. Of the
    // rest, "xy" has no comma, "throws" and "none" can't be read and one starts with a control
    // character, which makes 4. The carriage return after "a,v1" does no harm.
    Write("Jobs1.txt", "too old,v1\na,v1\r\nxy\nb,throws\nc,none\n\x01z,v1\nd,v1\n");
    Write("notes.txt", "foreign,v1\n");
    EXPECT_THAT(StorageRun(folder.Path(), 6).LoadAll(), ElementsAre("a", "d"));
    EXPECT_THAT(reports.Take(), ElementsAre(HasSubstr("Skipped 4 damaged")));
    // Files whose names don't fit are neither read nor deleted.
    EXPECT_TRUE(engine::files::FileExists(folder / "jobs/notes.txt"));
}

TEST_F(FileJobStorageTest, AFileThatCannotBeRenamedCostsNoOldJob) {
    Write("Jobs0.txt", "first,v1\n");
    Write("Jobs1.txt", "second,v1\n");
    // A folder in the place that the first file is to go to.
    const std::string inTheWay = folder / "jobs/Jobs.loading.0000.txt";
    engine::files::CreateDirectory(inTheWay);
    {
        StorageRun run(folder.Path());
        EXPECT_THAT(run.LoadAll(), ElementsAre("second"));
        run.storage.EndBatch(run.storage.BeginBatch());    // the second job was sent
        // Neither ending the batch nor storing this job may touch Jobs0.txt, which still holds the
        // job that wasn't loaded.
        run.storage.Store("third");
    }
    engine::files::DeleteDirectory(inTheWay, /*recursive=*/true);
    EXPECT_THAT(StorageRun(folder.Path()).LoadAll(), testing::UnorderedElementsAre("first", "third"));
}

TEST(JobLines, SayWhyTheyAreRefused) {
    // Length is counted in characters: "ç," has three bytes in UTF-8 but is too short, while "abc"
    // is long enough. With codes 1 and 2 in one line the later one is named. A wrong character
    // after 32 good ones is let through.
    const std::pair<std::string, std::optional<std::string>> cases[] = {
        {"", "Serialized string is null or empty"},
        {"ç,", "Serialized string is too short"},
        {"\x01\t\x02,a", "Serialized string contains wrong char with code 2 at position 2"},
        {std::string(32, 'a') + "\x01,a", std::nullopt},
        {"abc", "Serialized string does not contain 'comma' as separator"},
        {"abc,", "Serialized string ends with 'comma'"}};
    for (const auto& [line, reason] : cases) EXPECT_EQ(ValidateSerializedJobTextLine(line), reason) << line;
}

TEST_F(FileJobStorageTest, AnUnansweredBatchKeepsItsIdUnlessAllAreTaken) {
    StorageRun run(folder.Path());
    auto& storage = run.storage;
    EXPECT_EQ(storage.BeginBatch(), 0);
    storage.EndBatch(storage.BeginBatch());
    // Ids go round from 0 to 2. Batch 0 is unanswered and 1 was ended, so after 2 the turn skips 0
    // and gives 1. Now all three are taken, and the next in turn, 2 and then 0, are used again.
    for (const int id : {2, 1, 2, 0}) EXPECT_EQ(storage.BeginBatch(), id);
}

TEST_F(FileJobStorageTest, ABusyWorkerDropsWritesButNoSwitch) {
    {
        StorageRun run(folder.Path(), 2);
        std::promise<void> goOn;
        // Holds the worker up so that the writes below pile up in its queue.
        run.worker->Invoke([&] { goOn.get_future().wait(); });
        for (const char* job : {"sent 1", "sent 2", "dropped"}) run.storage.Store(job);
        EXPECT_EQ(run.storage.QueuedCount(), 2);
        // The queue is full with two writes, but the end of a batch must still get through, or
        // "sent 1" and "sent 2" would come back in the next run.
        run.storage.EndBatch(run.storage.BeginBatch());
        goOn.set_value();
        // Waits for the worker, which is done with the promise before that goes out of scope.
        run.Frame();
        EXPECT_EQ(run.storage.QueuedCount(), 0);
        run.storage.Store("next");
    }
    EXPECT_THAT(StorageRun(folder.Path()).LoadAll(), ElementsAre("next"));
}

// The system's files, on a disk that can be full.
struct FillableDisk : FileSystem {
    struct Output : IFileStreamWrapper {
        Output(const FillableDisk& disk, std::unique_ptr<IFileStreamWrapper> file)
            : disk(disk), file(std::move(file)) {}
        engine::FileStream& Stream() override {
            // Checked whenever the stream is asked for, so a change of isFull also reaches files
            // that are already open.
            if (disk.isFull) throw engine::FileError(engine::FileError::Kind::DiskFull, "No space left");
            return file->Stream();
        }
        void Flush(bool toDisk) override { file->Flush(toDisk); }
        void Dispose() override { file->Dispose(); }

        // Only a reference, so the disk has to outlive the files opened on it.
        const FillableDisk& disk;
        const std::unique_ptr<IFileStreamWrapper> file;
    };
    std::unique_ptr<IFileStreamWrapper> FileStream(const std::string& path, FileMode mode, FileAccess access,
                                                   FileSharing share) override {
        return std::make_unique<Output>(*this, FileSystem::FileStream(path, mode, access, share));
    }

    // Atomic because the test changes it while the worker thread may read it.
    std::atomic<bool> isFull = true;
};

TEST_F(FileJobStorageTest, AFullDiskIsToldOnceAndCostsNoOldJob) {
    Write("Jobs0.txt", "old 1,v1\nold 2,v1\n");
    {
        const auto disk = std::make_shared<FillableDisk>();
        StorageRun run(folder.Path(), 10, disk);
        std::vector<TextJob> told;
        const auto onFull =
            run.storage.OnInsufficientJobStorage.Subscribe([&](const auto& e) { told.push_back(e.JobCall); });
        run.LoadAll();
        // Storing both old jobs again fails, but only the first failure is told.
        EXPECT_THAT(told, ElementsAre("old 1"));
        disk->isFull = false;
        // Space alone doesn't revive a batch whose file has failed: this job is lost, and writing
        // works again only after BeginBatch. The old jobs are still in their first file.
        run.storage.Store("of the failed batch");
        run.storage.BeginBatch();
        run.storage.Store("of the next batch");
    }
    EXPECT_THAT(StorageRun(folder.Path()).LoadAll(), ElementsAre("old 1", "old 2", "of the next batch"));
}

TEST_F(FileJobStorageTest, ASecondStorageTakesTheDirectoryOver) {
    StorageRun first(folder.Path());
    first.storage.Store("a");
    StorageRun second(folder.Path());
    // The second storage has ended the first one, so this job is refused with a report and written
    // nowhere.
    first.storage.Store("b");
    second.storage.Store(std::nullopt);
    EXPECT_THAT(second.LoadAll(), ElementsAre("a"));
    EXPECT_THAT(reports.Take(),
                ElementsAre(HasSubstr("initialized && !disposed"), HasSubstr("!job.Equals(default(TJob))")));
}

TEST(PreferencesJobStorageTest, KeepsTheNewestJobsOfUnendedBatchesOverEveryRestart) {
    const auto prefs = std::make_shared<InMemoryPreferences>();
    const auto run = [&](const std::function<void(IBatchedJobStorage<TextJob>&)>& work) {
        PreferencesJobStorage<TextJob> storage(prefs, std::make_shared<BatcherSettings>(10, 2, 10, 5.f, 3), "Jobs",
                                               std::make_shared<TextJobs>());
        // With room for three, the fourth job pushes out "a", yet the stored count still says 4.
        storage.MaxCallsPerBatch = 3;
        std::vector<std::string> loaded;
        const auto onLoaded = storage.OnJobLoaded.Subscribe([&](const auto& event) {
            loaded.push_back(event.Job.value());
            storage.Store(event.Job);
        });
        // Loading happens inside Init, so the handler must be subscribed before it.
        storage.Init();
        if (work) work(storage);
        return loaded;
    };
    run([](auto& storage) {
        for (const char* job : {"a", "b", "c", "d"}) storage.Store(job);
        storage.BeginBatch();
        storage.Store("sent");
        storage.EndBatch(storage.BeginBatch());
    });
    EXPECT_EQ(prefs->GetString("Jobs0"), "b,v1\nc,v1\nd,v1");
    EXPECT_EQ(prefs->GetInt("Jobs0-cnt"), 4);
    // The second restart finds the jobs only because the first one stored them again.
    for (int restarts = 0; restarts < 2; ++restarts) EXPECT_THAT(run({}), ElementsAre("b", "c", "d"));
}

}    // namespace
