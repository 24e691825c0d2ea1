/*
 * Checks the storage functions against a real temporary directory: rights, listings, kinds of
 * errors, stream modes and, at most length, Replace, which puts the new file in place at once and
 * has it flushed on another thread. Tests of that path subscribe to tests::OnFlush, where they
 * hold a flush back or give it an error, and so choose what is on the disk at a given moment.
 * Calling FinishFlushes until it returns true drains the pending work; it is shared by the tests,
 * so those that count flushes drain it first. A power cut is played by overwriting files in place
 * and moving their folder, so that the next read meets them like the remains of an earlier run.
 */
#include "engine/storage/files.h"

#include <fcntl.h>
#include <gmock/gmock.h>
#include <linux/capability.h>
#include <pthread.h>
#include <sys/stat.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <array>
#include <atomic>
#include <filesystem>
#include <fstream>
#include <functional>
#include <latch>
#include <optional>
#include <random>
#include <semaphore>
#include <set>
#include <thread>

#include "engine/async/main_thread.h"
#include "engine/base/console.h"
#include "tests/support/flushes.h"
#include "tests/support/temporary_directory.h"

using namespace engine;
using testing::ElementsAre;

namespace {

class Files : public testing::Test {
protected:
    // The switch is global and one test ends with it off, so it is set back here, which also
    // happens after a failed assertion.
    ~Files() override { tests::hasHardLinks = true; }

    const tests::TemporaryDirectory directory;

    // Gives the kind as text so that a failed comparison is readable. Exceptions of other types
    // pass through and fail the test.
    template <class Action> static std::string KindOfError(Action action) {
        try {
            action();
        } catch (const FileError& error) {
            // Indexed by the value of the enumerator, so the order and number of names must follow
            // the enumeration.
            const char* names[] = {"Other", "NotFound", "Exists", "Access", "DiskFull"};
            return names[static_cast<int>(error.kind)];
        }
        return "none";
    }
    static unsigned Permissions(const std::string& path) {
        // The mask drops the bits for the file type. A failed stat gives 0, which matches neither
        // 0700 nor 0600, so a missing file can't pass.
        struct stat status{};
        return ::stat(path.c_str(), &status) == 0 ? status.st_mode & 0777 : 0;
    }
};

TEST_F(Files, EverythingWrittenIsPrivate) {
    // Makes two levels in one call, because the parent made on the way has to be private too.
    files::CreateDirectory(directory / "a/b");
    files::WriteText(directory / "a/b/written", "1");
    files::Replace(directory / "a/b/replaced", "1");
    files::Open(directory / "a/b/opened", FileMode::Create, FileAccess::Write);
    while (!files::FinishFlushes()) {}    // which remove the copies beside the files
    EXPECT_EQ(Permissions(directory / "a"), 0700u);
    EXPECT_EQ(Permissions(directory / "a/b"), 0700u);
    for (const auto& file : files::ListFiles(directory / "a/b")) EXPECT_EQ(Permissions(file), 0600u) << file;
}

TEST_F(Files, ListsDirectChildrenByName) {
    // The inner folder must not show up below, and the slash at the end must not become part of a
    // name.
    files::CreateDirectory(directory / "c/inner/");
    // Made after "c", so a listing in order of creation would fail.
    files::CreateDirectory(directory / "a");
    files::WriteText(directory / "b", "");
    files::WriteText(directory / "a.txt", "");
    EXPECT_THAT(files::ListFiles(directory.Path()), ElementsAre(directory / "a.txt", directory / "b"));
    EXPECT_THAT(files::ListDirectories(directory.Path()), ElementsAre(directory / "a", directory / "c"));
}

TEST_F(Files, ReadsWhatWasWritten) {
    const std::string path = directory / "file";
    // A line break ends a line and doesn't begin another: "\n" is one empty line, while the empty
    // text has none. The byte order mark is dropped at the start of the file only, so the second
    // line of the fourth case keeps its own.
    const struct {
        std::string text;
        std::vector<std::string> lines;
    } cases[] = {{"", {}},
                 {"\n", {""}},
                 {"a\r\nb\n\nc", {"a", "b", "", "c"}},
                 {"\uFEFFa\n\uFEFFb", {"a", "\uFEFFb"}},
                 {std::string(10'000, 'x') + '\n', {std::string(10'000, 'x')}}};
    for (const auto& [text, lines] : cases) {
        files::WriteText(path, text);
        // The text comes back unchanged, with the "\r" and the byte order mark that ReadLines
        // drops.
        EXPECT_EQ(files::ReadText(path), text);
        EXPECT_EQ(files::ReadLines(path), lines);
    }
    // Zeros, 10 and 13 would reveal a read that stops at a terminator or translates line breaks.
    const Bytes bytes{0, 255, 10, 13, 0};
    files::WriteBytes(path, bytes);
    files::AppendText(path, "end");
    EXPECT_EQ(files::ReadBytes(path), (Bytes{0, 255, 10, 13, 0, 'e', 'n', 'd'}));
    EXPECT_FALSE(files::ReadText("/proc/self/status").empty());    // reports the length 0
}

TEST_F(Files, ErrorsTellTheirKind) {
    files::CreateDirectory(directory / "full");
    files::WriteText(directory / "full/file", "");
    const auto none = directory / "none";
    EXPECT_EQ(KindOfError([&] { files::ReadText(none); }), "NotFound");
    EXPECT_EQ(KindOfError([&] { files::ListFiles(none); }), "NotFound");
    EXPECT_EQ(KindOfError([&] { files::DeleteDirectory(none, /*recursive=*/true); }), "NotFound");
    EXPECT_EQ(KindOfError([&] { files::Move(none, directory / "other"); }), "NotFound");
    // A file can't take the place of a folder, not even of the one it lies in.
    EXPECT_EQ(KindOfError([&] { files::Move(directory / "full/file", directory / "full"); }), "Exists");
    EXPECT_EQ(KindOfError([&] { files::CreateDirectory(directory / "full/file"); }), "Exists");
    EXPECT_EQ(KindOfError([&] { files::Open(directory / "full/file", FileMode::CreateNew, FileAccess::Write); }),
              "Exists");
    EXPECT_EQ(KindOfError([&] { files::DeleteFile(directory / "full"); }), "Access");
    // Nobody can make folders in sysfs, so this fails for root as well.
    EXPECT_EQ(KindOfError([&] { files::CreateDirectory("/sys/none/inner"); }), "Access");
    // The folder still holds "file". There is no kind of its own for that, hence "Other".
    EXPECT_EQ(KindOfError([&] { files::DeleteDirectory(directory / "full", /*recursive=*/false); }), "Other");
    // Linux answers each write to this device with ENOSPC, so no disk has to be filled.
    EXPECT_EQ(KindOfError([&] { files::WriteText("/dev/full", "1"); }), "DiskFull");
    // Deleting a file that isn't there counts as done, unlike deleting a missing folder above.
    EXPECT_EQ(KindOfError([&] { files::DeleteFile(none); }), "none");

    files::DeleteDirectory(directory / "full", /*recursive=*/true);
    EXPECT_FALSE(files::DirectoryExists(directory / "full"));
}

TEST_F(Files, AFailedReplaceLeavesNothingBehind) {
    // A folder at the target makes the last step of Replace fail, when the new text may already
    // lie in a file beside it.
    files::CreateDirectory(directory / "taken/inner");
    EXPECT_THROW(files::Replace(directory / "taken", "new"), FileError);
    // The folder "taken" is not listed, so anything found here would be a leftover of Replace.
    EXPECT_THAT(files::ListFiles(directory.Path()), ElementsAre());
}

TEST_F(Files, WhatIsNoPlainFileIsWrittenTo) {
    const std::string pipe = directory / "pipe", file = directory / "file", link = directory / "link";
    ASSERT_EQ(::mkfifo(pipe.c_str(), 0600), 0);
    // The first round writes to the pipe itself, the second to a file through a link to its open
    // descriptor, the way /dev/stdout leads to one.
    for (const std::string& written : {pipe, file}) {
        // Opening a pipe for both directions doesn't block on Linux, and it leaves a reader in
        // place, so that Replace can write without waiting for one.
        const int end = ::open(written.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
        const std::string path = written == file ? link : pipe;
        if (path == link) std::filesystem::create_symlink("/proc/self/fd/" + std::to_string(end), link);
        // symlink_status doesn't follow the link, so a link that was swapped for a plain file
        // changes the type.
        const auto type = std::filesystem::symlink_status(path).type();
        files::Replace(path, "new");
        EXPECT_EQ(std::filesystem::symlink_status(path).type(), type) << path;
        std::array<char, 4> text;
        // This descriptor was opened before Replace, so it sees the text only if that went into
        // the same pipe or file. The buffer has room for a fourth byte, which would show that too
        // much was written.
        EXPECT_EQ(::read(end, text.data(), text.size()), 3) << path;
        ::close(end);
    }
}

TEST_F(Files, CanBeReplacedBySeveralThreadsAtOnce) {
    std::atomic<int> failures = 0;
    for (int round = 0; round < 50; ++round) {
        // Declared before the threads, which are joined at the end of each round while the latch
        // still exists. It releases all eight at once to make them collide on one path.
        std::latch together(8);
        std::vector<std::jthread> threads;
        while (threads.size() < 8)
            threads.emplace_back([&, file = directory / std::to_string(round)] {
                together.arrive_and_wait();
                if (KindOfError([&] { files::Replace(file, "new"); }) != "none") ++failures;
            });
    }
    EXPECT_EQ(failures, 0);
}

TEST_F(Files, WhatIsReplacedGoesToTheDiskBehindTheCaller) {
    while (!files::FinishFlushes()) {}    // of other tests
    const std::string file = directory / "file", removed = directory / "removed/file";
    files::CreateDirectory(directory / "removed");
    std::vector<std::string> flushed, reports;
    std::latch begun(1), isReplaced(1);
    // The first flush waits until the file has been replaced three more times and then fails;
    // later ones go through. The lists are compared only after FinishFlushes has returned true.
    const auto onFlush = tests::OnFlush.Subscribe([&](tests::Flush& flush) {
        EXPECT_FALSE(mainThread.IsCurrent());
        flushed.push_back(flush.path);
        if (flushed.size() > 1) return;
        begun.count_down();
        // On the main thread this would wait for itself, since isReplaced is counted down there.
        // With the check a wrong thread is a failed test and not a hang.
        if (!mainThread.IsCurrent()) isReplaced.wait();
        flush.error = EIO;
    });
    const auto listening = console.Written.Subscribe([&](const ConsoleLine& line) { reports.push_back(line.text); });
    files::Replace(file, "");
    // The first flush has to be under way before the next replacements, or they could be merged
    // with it and one path would be missing from the list.
    begun.wait();
    for (const char* text : {"1", "", "3"}) {
        files::Replace(file, text);
        files::Replace(removed, text);
        // Readers see the new text at once, although the flush is still held back.
        EXPECT_EQ(files::ReadText(file), text);
    }
    // The file waiting for its flush disappears with its folder. That must cause neither a flush
    // nor a report, as the two lists below show.
    files::DeleteDirectory(directory / "removed", /*recursive=*/true);
    isReplaced.count_down();
    while (!files::FinishFlushes()) {}
    // Four replacements of the file give two flushes: the first, which fails, and one for "1", ""
    // and "3" together. The folder follows once the file has succeeded.
    EXPECT_THAT(flushed, ElementsAre(file, file, directory.Path())) << "the last one is all that matters";
    EXPECT_THAT(reports, ElementsAre(testing::HasSubstr(file + ": Input/output error")));
}

TEST_F(Files, AreReplacedAlsoWhereNoMoreThreadsCanBegin) {
    while (!files::FinishFlushes()) {}    // of other tests
    pthread_attr_t usual, tooLarge;
    ::pthread_getattr_default_np(&usual);
    ::pthread_attr_init(&tooLarge);
    ::pthread_attr_setstacksize(&tooLarge, std::size_t(1) << 60);    // nowhere is room for such a stack
    ::pthread_setattr_default_np(&tooLarge);
    // New threads take the default stack size, so none can start here and Replace has to manage
    // without one. The second round replaces a file that was itself written this way.
    for (const char* text : {"1", "2"})
        EXPECT_EQ(KindOfError([&] { files::Replace(directory / "file", text); }), "none");
    ::pthread_setattr_default_np(&usual);
    EXPECT_EQ(files::ReadText(directory / "file"), "2");
    // True at the first call, as nothing was left waiting for a thread.
    EXPECT_TRUE(files::FinishFlushes());

    // With the usual stack size back, flushing on another thread works again and the copies beside
    // the file are removed.
    files::Replace(directory / "file", "3");
    while (!files::FinishFlushes()) {}
    EXPECT_THAT(files::ListFiles(directory.Path()), ElementsAre(directory / "file"));
}

TEST_F(Files, APowerCutLeavesTheOldFileOrTheNewOne) {
    const std::string run = directory / "run", nextRun = directory / "next run";
    const std::string old(5000, 'a'), changed(5000, 'b');
    const std::string cutOff = changed.substr(0, 4096) + std::string(904, '\0');    // its last block wasn't written yet
    // Each case names the flushed text, what the cut leaves at the path and what the next run must
    // read. A whole new file is kept, while one that is cut off, zeroed or empty gives way to the
    // old one. Where there was no old one, the damaged file reads as empty.
    const struct {
        std::string before, left, found;
    } cases[] = {{old, changed, changed}, {old, cutOff, old},     {old, std::string(5000, '\0'), old},
                 {old, "", old},          {"", changed, changed}, {"", cutOff, ""}};
    for (const auto& [before, left, found] : cases) {
        files::CreateDirectory(run);
        if (!before.empty()) files::Replace(run + "/file", before);
        while (!files::FinishFlushes()) {}
        // One permit per flush in each direction: begun tells that a flush has started, mayEnd
        // lets it finish. Both outlive the subscription declared after them.
        std::counting_semaphore begun(0), mayEnd(0);
        const auto onFlush = tests::OnFlush.Subscribe([&](tests::Flush&) {
            // The main thread hands out the permits, so it must not wait for one.
            if (mainThread.IsCurrent()) return;
            begun.release();
            mayEnd.acquire();
        });
        files::Replace(run + "/file", "in between");
        // Makes sure that the flush of "in between" has begun before the next text arrives;
        // otherwise the two could be merged and the steps below would not fit.
        begun.acquire();
        files::Replace(run + "/file", changed);
        // After both rounds the flush of the changed text has begun and is held. That "in between"
        // was flushed says nothing about the file now at the path, so the old copy must still be
        // there.
        for (int i = 0; i < 2; ++i) {    // the file in between, and its folder
            mayEnd.release();
            begun.acquire();
        }
        // Writes in place, unlike Replace, and so damages the file without making a copy.
        files::WriteText(run + "/file", left);
        files::Move(run, nextRun);
        EXPECT_EQ(files::ReadText(nextRun + "/file"), found);
        // More permits than the remaining flushes need, so that none of them blocks the loop
        // below.
        mayEnd.release(100);
        while (!files::FinishFlushes()) {}
        EXPECT_THAT(files::ListFiles(nextRun), ElementsAre(nextRun + "/file"));
        files::DeleteDirectory(nextRun, /*recursive=*/true);
    }
}

TEST_F(Files, APowerCutNeverTakesWhatWasFlushedNow) {
    const std::string run = directory / "run", nextRun = directory / "next run", file = run + "/file";
    files::CreateDirectory(run);
    files::Replace(file, "old");
    while (!files::FinishFlushes()) {}
    std::latch begun(1), isCut(1);
    bool isFirst = true;
    // Holds each flush of the other thread until the end, but lets those of the main thread pass,
    // which is where Flushing::Now does its work.
    const auto onFlush = tests::OnFlush.Subscribe([&](tests::Flush&) {
        if (mainThread.IsCurrent()) return;
        // A latch must not be counted down below zero, so only the first flush does it.
        if (std::exchange(isFirst, false)) begun.count_down();
        isCut.wait();
    });
    files::Replace(file, "changed");
    begun.wait();
    files::Replace(file, "changed again");
    // Must not wait for the flush that is held back, since isCut opens only after this call. From
    // here on a cut may cost "later" but not "paid".
    files::Replace(file, "paid", files::Flushing::Now);
    files::Replace(file, "later");
    // Five zeros are as long as "later": the length reached the disk, the data did not.
    files::WriteText(file, std::string(5, '\0'));
    files::Move(run, nextRun);
    EXPECT_EQ(files::ReadText(nextRun + "/file"), "paid");
    isCut.count_down();
    while (!files::FinishFlushes()) {}
}

TEST_F(Files, TheFlushedFileStaysUntilTheNewOneOfAKilledProgramIsFlushed) {
    while (!files::FinishFlushes()) {}    // of other tests
    const std::string file = directory / "file", old = file + ".flushed";
    // The two files lie as a killed program leaves them: the new text in place, the last flushed
    // one beside it.
    files::WriteText(file, "new");
    files::WriteText(old, "old");
    std::vector<std::string> flushed;
    int error = EIO;
    const auto onFlush = tests::OnFlush.Subscribe([&](tests::Flush& flush) {
        EXPECT_FALSE(mainThread.IsCurrent());
        // Checked at each flush, that of the folder included: the old copy may go only when both
        // the new file and its entry are on the disk.
        EXPECT_EQ(files::ReadText(old), "old");
        flushed.push_back(flush.path);
        // The first flush fails with EIO, the later ones succeed.
        flush.error = std::exchange(error, 0);
    });
    // Reading is enough to have the file flushed. As that fails, the folder is not flushed and the
    // old copy stays.
    EXPECT_EQ(files::ReadText(file), "new");
    while (!files::FinishFlushes()) {}
    EXPECT_THAT(files::ListFiles(directory.Path()), ElementsAre(file, old));
    // Opening the file starts another attempt, even though it is for reading only.
    files::Open(file, FileMode::Open, FileAccess::Read);
    while (!files::FinishFlushes()) {}
    EXPECT_THAT(files::ListFiles(directory.Path()), ElementsAre(file));
    EXPECT_THAT(flushed, ElementsAre(file, file, directory.Path()));
}

// Each file has a number. The disk is so slow that none is on it before somebody waits for that.
TEST_F(Files, NoOrderOfKillsAndPowerCutsTakesWhatWasOnTheDisk) {
    while (!files::FinishFlushes()) {}    // of other tests
    // Reads the bytes as they are. files::ReadText could answer with the flushed copy and start
    // flushes of its own.
    const auto read = [](const std::string& path) {
        std::ifstream file(path);
        return std::string(std::istreambuf_iterator(file), {});
    };
    std::set<std::string> onDisk;
    std::atomic<bool> isSlow = true;
    // Flushes on other threads wait for the disk, those on the main thread don't. The content is
    // noted when the flush is let through; folders have none to note.
    const auto onFlush = tests::OnFlush.Subscribe([&](const tests::Flush& flush) {
        if (!mainThread.IsCurrent()) isSlow.wait(true);
        if (!files::DirectoryExists(flush.path)) onDisk.insert(read(flush.path));
    });
    const auto waitForDisk = [&] {
        isSlow = false;
        // Changing the value alone does not wake a thread that waits on an atomic.
        isSlow.notify_all();
        while (!files::FinishFlushes()) {}
        isSlow = true;
    };
    // The fixed seed repeats the same events in each run, so a failure can be reproduced.
    std::mt19937 random(1);
    for (const bool hasHardLinks : {true, false}) {
        tests::hasHardLinks = hasHardLinks;
        std::string run = directory / (hasHardLinks ? "0" : "0 without links"), events;
        files::CreateDirectory(run);
        // The numbers rise, so a lower one is an older file. safe is the lowest that may still be
        // found after a power cut.
        int newest = 0, safe = 0;
        std::optional<int> current = 0;    // none after a power cut
        bool isKnown = true;               // whether this run has read or changed the file
        for (int step = 0; step < 400 && !HasFailure(); ++step) {
            const std::string file = run + "/file";
            // Of nine equal chances, three are a Replace flushed later, one a Replace flushed now,
            // one a wait for the disk, two a read, one a kill and one a power cut.
            const char event = "LLLNWRRKP"[random() % 9];
            events += event;
            switch (event) {
                case 'L':
                case 'N':
                    files::Replace(file, std::to_string(++newest),
                                   event == 'N' ? files::Flushing::Now : files::Flushing::Later);
                    current = newest;
                    isKnown = true;
                    if (event == 'N') safe = newest;
                    break;
                case 'W':
                    waitForDisk();
                    // Without a read or change in this run, nothing had the file flushed, so
                    // waiting secures nothing. Where isKnown is true, current has a value: the
                    // events that set one set the other.
                    if (isKnown) safe = *current;
                    break;
                case 'R': {
                    if (!newest) break;
                    const std::string text = files::ReadText(file);
                    const int found = text.empty() ? 0 : std::atoi(text.c_str());
                    // If 4 was flushed now and 5 later, a cut may leave 4 or 5, but 3 fails.
                    // Without a cut, the newest number must be found.
                    EXPECT_GE(found, current.value_or(safe)) << events;
                    // What was read after a cut must not be lost by the next one.
                    if (!current) safe = found;
                    current = found;
                    isKnown = true;
                    break;
                }
                case 'P':
                    // Each file whose content has not reached the disk becomes empty or zeros of
                    // the same length, by chance.
                    for (const std::string& each : files::ListFiles(run))
                        if (const std::string text = read(each); !onDisk.contains(text))
                            files::WriteText(each, std::string(random() % 2 * text.size(), '\0'));
                    current.reset();
                    [[fallthrough]];
                case 'K':    // and the next run begins much later
                    for (const std::string& each : files::ListFiles(run)) onDisk.insert(read(each));
                    // A kill loses nothing that was written, so the current number becomes safe.
                    // After a cut current is empty and safe stays as it was.
                    safe = current.value_or(safe);
                    run = directory / std::to_string(step + 1) + (hasHardLinks ? "" : " without links");
                    // run already holds the new name here, so the old folder is taken from the
                    // path of the file.
                    files::Move(std::filesystem::path(file).parent_path(), run);
                    waitForDisk();    // the flushes of this run can't reach the next one
                    isKnown = false;
            }
        }
    }
}

TEST_F(Files, StreamsFollowTheirMode) {
    const std::string path = directory / "file";
    const auto write = [&](FileMode mode, std::string_view text) {
        // The stream is still open when the file is read below, hence the Flush.
        const auto stream = files::Open(path, mode, FileAccess::Write);
        stream->Write(reinterpret_cast<const std::uint8_t*>(text.data()), text.size());
        stream->Flush();
        EXPECT_EQ(stream->Length(), files::GetInfo(path).length);
        return files::ReadText(path);
    };
    EXPECT_EQ(write(FileMode::CreateNew, "123456"), "123456");
    // Open starts at the beginning and keeps the rest: "ab" over "123456" gives "ab3456". Append
    // goes to the end, while Truncate and Create empty the file first.
    EXPECT_EQ(write(FileMode::Open, "ab"), "ab3456");
    EXPECT_EQ(write(FileMode::OpenOrCreate, "c"), "cb3456");
    EXPECT_EQ(write(FileMode::Append, "7"), "cb34567");
    EXPECT_EQ(write(FileMode::Truncate, "8"), "8");
    EXPECT_EQ(write(FileMode::Create, "9"), "9");

    const auto stream = files::Open(path, FileMode::Open, FileAccess::ReadWrite);
    // Lengthens "9" with zeros to three bytes; the "z" then replaces the last of them.
    stream->SetLength(3);
    stream->Seek(2);
    const std::uint8_t last = 'z';
    stream->Write(&last, 1);
    EXPECT_EQ(stream->Position(), 3);
    EXPECT_EQ(files::ReadText(path), std::string("9\0z", 3));
}

TEST_F(Files, AFileOpenedAloneIsClosedToOthers) {
    const std::string path = directory / "file";
    const auto open = [&](FileMode mode, FileSharing sharing) {
        return files::Open(path, mode, FileAccess::Write, sharing);
    };
    files::WriteText(path, "kept");
    {
        // Ends with this block, which is what lets the shared opening below succeed.
        const auto alone = open(FileMode::Open, FileSharing::None);
        // Create empties a file, so the refusal has to come before that. The text is read
        // afterwards to prove it.
        EXPECT_THROW(open(FileMode::Create, FileSharing::Read), FileError);
        EXPECT_EQ(files::ReadText(path), "kept");
    }
    const auto shared = open(FileMode::Open, FileSharing::Read);
    EXPECT_NO_THROW(open(FileMode::Open, FileSharing::Read));
    // Refused because the shared stream above is still open; the one opened in between is closed
    // already.
    EXPECT_THROW(open(FileMode::Open, FileSharing::None), FileError);
}

TEST_F(Files, WhetherOneExistsIsNeverGuessed) {
    files::WriteText(directory / "file", "");
    // The link names itself, so following it fails and neither yes nor no would be true. A missing
    // file, or a path that leads through a file, is a plain no.
    std::filesystem::create_symlink("loop", directory / "loop");
    EXPECT_TRUE(files::FileExists(directory / "file"));
    EXPECT_FALSE(files::FileExists(directory / "other") || files::FileExists(directory / "file/inner"));
    EXPECT_EQ(KindOfError([&] { files::FileExists(directory / "loop"); }), "Other");
    EXPECT_EQ(KindOfError([&] { files::DirectoryExists(directory / "loop"); }), "Other");
}

// Root may read and write what it likes, but not in a thread that gives up its privileges.
void RunWhereRightsCount(const std::function<void()>& action) {
    // Linux keeps capabilities per thread, and the raw system call changes those of the calling
    // thread alone. An exception that leaves the action would end the program, so the action has
    // to catch its own.
    std::thread([&] {
        __user_cap_header_struct header{_LINUX_CAPABILITY_VERSION_3, 0};
        // All sets are empty. Version 3 of the interface splits them into two elements of 32 bits
        // each.
        const std::array<__user_cap_data_struct, _LINUX_CAPABILITY_U32S_3> none{};
        ::syscall(SYS_capset, &header, none.data());
        action();
    }).join();
}

TEST_F(Files, TheDataDirectoryIsReadWhereItCannotBeWrittenAndNamedWhereItIsClosed) {
    const std::string data = directory / "data";
    files::CreateDirectory(data);
    // A folder has to allow both listing and entering: 0555 does and is accepted without the right
    // to write, 0111 can't be listed and 0444 can't be entered.
    const std::pair<int, std::string> cases[] = {
        {0555, "none" + data}, {0111, "Access"}, {0444, "Access"}, {0000, "Access"}};
    for (const auto& [rights, expected] : cases) {
        files::SetDataDirectory("");
        std::filesystem::permissions(data, std::filesystem::perms(rights));
        std::string error;
        RunWhereRightsCount([&] { error = KindOfError([&] { files::SetDataDirectory(data); }); });
        // Joins the kind of error and the resulting directory, so "Access" alone also says that no
        // directory was set.
        EXPECT_EQ(error + files::DataDirectory(), expected) << rights;
    }
    // Gives the rights back so that the temporary directory can be removed.
    std::filesystem::permissions(data, std::filesystem::perms(0700));
    files::SetDataDirectory("");
}

TEST_F(Files, TheDataDirectoryIsMadeOrThereIsNone) {
    files::SetDataDirectory(directory / "data/inner");
    EXPECT_TRUE(files::DirectoryExists(directory / "data/inner"));
    EXPECT_EQ(files::DataDirectory(), directory / "data/inner");

    files::WriteText(directory / "file", "");
    // The path leads through a file and can't be made. This throws nothing, but the directory set
    // before must not stay in use.
    files::SetDataDirectory(directory / "file/inner");
    EXPECT_EQ(files::DataDirectory(), "");
}

}    // namespace
