#include "engine/storage/files.h"

#include <gmock/gmock.h>
#include <pthread.h>
#include <sys/stat.h>

#include <latch>

#include "engine/async/main_thread.h"
#include "engine/base/console.h"
#include "tests/support/flushes.h"
#include "tests/support/temporary_directory.h"

using namespace engine;
using testing::ElementsAre;

namespace {

class Files : public testing::Test {
protected:
    const tests::TemporaryDirectory directory;

    template <class Action> static std::string KindOfError(Action action) {
        try {
            action();
        } catch (const FileError& error) {
            const char* names[] = {"Other", "NotFound", "Exists", "Access", "DiskFull"};
            return names[static_cast<int>(error.kind)];
        }
        return "none";
    }
    static unsigned Permissions(const std::string& path) {
        struct stat status{};
        return ::stat(path.c_str(), &status) == 0 ? status.st_mode & 0777 : 0;
    }
};

TEST_F(Files, EverythingWrittenIsPrivate) {
    files::CreateDirectory(directory / "a/b");
    files::WriteText(directory / "a/b/written", "1");
    files::Replace(directory / "a/b/replaced", "1");
    files::Open(directory / "a/b/opened", FileMode::Create, FileAccess::Write);
    EXPECT_EQ(Permissions(directory / "a"), 0700u);
    EXPECT_EQ(Permissions(directory / "a/b"), 0700u);
    for (const auto& file : files::ListFiles(directory / "a/b")) EXPECT_EQ(Permissions(file), 0600u) << file;
}

TEST_F(Files, ListsDirectChildrenByName) {
    files::CreateDirectory(directory / "c/inner/");
    files::CreateDirectory(directory / "a");
    files::WriteText(directory / "b", "");
    files::WriteText(directory / "a.txt", "");
    EXPECT_THAT(files::ListFiles(directory.Path()), ElementsAre(directory / "a.txt", directory / "b"));
    EXPECT_THAT(files::ListDirectories(directory.Path()), ElementsAre(directory / "a", directory / "c"));
}

TEST_F(Files, ReadsWhatWasWritten) {
    const std::string path = directory / "file";
    const struct {
        std::string text;
        std::vector<std::string> lines;
    } cases[] = {{"", {}},
                 {"\n", {""}},
                 {"a\r\nb\n\nc", {"a", "b", "", "c"}},
                 {std::string(10'000, 'x') + '\n', {std::string(10'000, 'x')}}};
    for (const auto& [text, lines] : cases) {
        files::WriteText(path, text);
        EXPECT_EQ(files::ReadText(path), text);
        EXPECT_EQ(files::ReadLines(path), lines);
    }
    const Bytes bytes{0, 255, 10, 13, 0};
    files::WriteBytes(path, bytes);
    files::AppendText(path, "end");
    EXPECT_EQ(files::ReadBytes(path), (Bytes{0, 255, 10, 13, 0, 'e', 'n', 'd'}));
    EXPECT_FALSE(files::ReadText("/proc/self/status").empty());    // has no length
}

TEST_F(Files, ErrorsTellTheirKind) {
    files::CreateDirectory(directory / "full");
    files::WriteText(directory / "full/file", "");
    const auto none = directory / "none";
    EXPECT_EQ(KindOfError([&] { files::ReadText(none); }), "NotFound");
    EXPECT_EQ(KindOfError([&] { files::ListFiles(none); }), "NotFound");
    EXPECT_EQ(KindOfError([&] { files::DeleteDirectory(none, true); }), "NotFound");
    EXPECT_EQ(KindOfError([&] { files::Move(none, directory / "other"); }), "NotFound");
    EXPECT_EQ(KindOfError([&] { files::Move(directory / "full/file", directory / "full"); }), "Exists");
    EXPECT_EQ(KindOfError([&] { files::CreateDirectory(directory / "full/file"); }), "Exists");
    EXPECT_EQ(KindOfError([&] { files::Open(directory / "full/file", FileMode::CreateNew, FileAccess::Write); }),
              "Exists");
    EXPECT_EQ(KindOfError([&] { files::DeleteFile(directory / "full"); }), "Access");
    EXPECT_EQ(KindOfError([&] { files::CreateDirectory("/sys/none/inner"); }), "Access");
    EXPECT_EQ(KindOfError([&] { files::DeleteDirectory(directory / "full", false); }), "Other");
    EXPECT_EQ(KindOfError([&] { files::WriteText("/dev/full", "1"); }), "DiskFull");
    EXPECT_EQ(KindOfError([&] { files::DeleteFile(none); }), "none");

    files::DeleteDirectory(directory / "full", true);
    EXPECT_FALSE(files::DirectoryExists(directory / "full"));
}

TEST_F(Files, AFailedReplaceLeavesNothingBehind) {
    files::CreateDirectory(directory / "taken/inner");
    EXPECT_THROW(files::Replace(directory / "taken", "new"), FileError);
    EXPECT_THAT(files::ListFiles(directory.Path()), ElementsAre());
}

TEST_F(Files, WhatIsReplacedGoesToTheDiskBehindTheCaller) {
    while (!files::FinishFlushes()) {}    // of other tests
    const std::string file = directory / "file", removed = directory / "removed/file";
    files::CreateDirectory(directory / "removed");
    std::vector<std::string> flushed, reports;
    std::latch begun(1), isReplaced(1);
    const auto onFlush = tests::OnFlush.Subscribe([&](tests::Flush& flush) {
        EXPECT_FALSE(mainThread.IsCurrent());
        flushed.push_back(flush.path);
        if (flushed.size() > 1) return;
        begun.count_down();
        if (!mainThread.IsCurrent()) isReplaced.wait();
        flush.error = EIO;
    });
    const auto listening = console.Written.Subscribe([&](const ConsoleLine& line) { reports.push_back(line.text); });
    files::Replace(file, "");
    begun.wait();
    for (const char* text : {"1", "2", "3"}) {
        files::Replace(file, text);
        files::Replace(removed, text);
        EXPECT_EQ(files::ReadText(file), text);
    }
    files::DeleteDirectory(directory / "removed", true);
    isReplaced.count_down();
    while (!files::FinishFlushes()) {}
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
    for (const char* text : {"1", "2"})
        EXPECT_EQ(KindOfError([&] { files::Replace(directory / "file", text); }), "none");
    ::pthread_setattr_default_np(&usual);
    EXPECT_EQ(files::ReadText(directory / "file"), "2");
    EXPECT_TRUE(files::FinishFlushes());

    files::Replace(directory / "file", "3");
    while (!files::FinishFlushes()) {}
    EXPECT_THAT(files::ListFiles(directory.Path()), ElementsAre(directory / "file"));
}

TEST_F(Files, APowerCutLeavesTheOldFileOrTheNewOne) {
    const std::string file = directory / "file", old(5000, 'a'), changed(5000, 'b');
    const std::string cutOff = changed.substr(0, 4096) + std::string(904, '\0');    // its last block wasn't written yet
    const std::pair<std::string, std::string> cases[] = {
        {changed, changed}, {cutOff, old}, {std::string(5000, '\0'), old}, {"", old}};
    for (const auto& [left, found] : cases) {
        files::Replace(file, old);
        while (!files::FinishFlushes()) {}
        std::latch isCut(1);
        const auto onFlush = tests::OnFlush.Subscribe([&](tests::Flush&) {
            if (!mainThread.IsCurrent()) isCut.wait();
        });
        for (const std::string& text : {std::string("in between"), changed}) files::Replace(file, text);
        files::WriteText(file, left);
        files::DeleteUnfinishedReplacements(file);
        isCut.count_down();
        while (!files::FinishFlushes()) {}
        EXPECT_EQ(files::ReadText(file), found);
        EXPECT_THAT(files::ListFiles(directory.Path()), ElementsAre(file));
    }
}

TEST_F(Files, APowerCutNeverTakesWhatWasFlushedNow) {
    const std::string file = directory / "file";
    files::Replace(file, "old");
    while (!files::FinishFlushes()) {}
    std::latch begun(1), isCut(1);
    bool isFirst = true;
    const auto onFlush = tests::OnFlush.Subscribe([&](tests::Flush&) {
        if (mainThread.IsCurrent()) return;
        if (std::exchange(isFirst, false)) begun.count_down();
        isCut.wait();
    });
    files::Replace(file, "changed");
    begun.wait();
    files::Replace(file, "paid", files::Flushing::Now);
    files::Replace(file, "later");
    files::WriteText(file, std::string(5, '\0'));
    files::DeleteUnfinishedReplacements(file);
    EXPECT_EQ(files::ReadText(file), "paid");
    isCut.count_down();
    while (!files::FinishFlushes()) {}
}

TEST_F(Files, TheFlushedFileStaysUntilTheNewOneOfAKilledProgramIsFlushed) {
    while (!files::FinishFlushes()) {}    // of other tests
    const std::string file = directory / "file", old = file + ".flushed";
    files::WriteText(file, "new");
    files::WriteText(old, "old");
    std::vector<std::string> flushed;
    int error = EIO;
    const auto onFlush = tests::OnFlush.Subscribe([&](tests::Flush& flush) {
        EXPECT_EQ(files::ReadText(old), "old");
        flushed.push_back(flush.path);
        flush.error = std::exchange(error, 0);
    });
    files::DeleteUnfinishedReplacements(file);
    EXPECT_THAT(files::ListFiles(directory.Path()), ElementsAre(file, old));
    files::DeleteUnfinishedReplacements(file);
    EXPECT_THAT(files::ListFiles(directory.Path()), ElementsAre(file));
    EXPECT_THAT(flushed, ElementsAre(file, file, directory.Path()));
    EXPECT_EQ(files::ReadText(file), "new");
}

TEST_F(Files, StreamsFollowTheirMode) {
    const std::string path = directory / "file";
    const auto write = [&](FileMode mode, std::string_view text) {
        const auto stream = files::Open(path, mode, FileAccess::Write);
        stream->Write(reinterpret_cast<const std::uint8_t*>(text.data()), text.size());
        stream->Flush();
        EXPECT_EQ(stream->Length(), files::GetInfo(path).length);
        return files::ReadText(path);
    };
    EXPECT_EQ(write(FileMode::CreateNew, "123456"), "123456");
    EXPECT_EQ(write(FileMode::Open, "ab"), "ab3456");
    EXPECT_EQ(write(FileMode::OpenOrCreate, "c"), "cb3456");
    EXPECT_EQ(write(FileMode::Append, "7"), "cb34567");
    EXPECT_EQ(write(FileMode::Truncate, "8"), "8");
    EXPECT_EQ(write(FileMode::Create, "9"), "9");

    const auto stream = files::Open(path, FileMode::Open, FileAccess::ReadWrite);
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
        const auto alone = open(FileMode::Open, FileSharing::None);
        EXPECT_THROW(open(FileMode::Create, FileSharing::Read), FileError);
        EXPECT_EQ(files::ReadText(path), "kept");
    }
    const auto shared = open(FileMode::Open, FileSharing::Read);
    EXPECT_NO_THROW(open(FileMode::Open, FileSharing::Read));
    EXPECT_THROW(open(FileMode::Open, FileSharing::None), FileError);
}

TEST_F(Files, TheDataDirectoryIsMadeOrThereIsNone) {
    files::SetDataDirectory(directory / "data/inner");
    EXPECT_TRUE(files::DirectoryExists(directory / "data/inner"));
    EXPECT_EQ(files::DataDirectory(), directory / "data/inner");

    files::WriteText(directory / "file", "");
    files::SetDataDirectory(directory / "file/inner");
    EXPECT_EQ(files::DataDirectory(), "");
}

}    // namespace
