/*
 * Checks that the file system on disk and the one in memory behave alike, so that code can be
 * tested with the second and run with the first. One routine takes either through creating,
 * reading, moving and deleting below a given root, and compares the kinds of failure rather than
 * their messages. Separate tests cover what is special to one of them, such as a full disk in
 * memory. The rest deals with walking through folders and with file syncing.
 */
#include <gmock/gmock.h>

#include "core_runtime/storage/FileSystem.h"
#include "core_runtime/storage/FileSystemInMemory.h"
#include "core_runtime/storage/FileUtil.h"
#include "core_runtime/storage/WebFileSyncWrapper.h"
#include "tests/support/temporary_directory.h"

namespace Vantor::Core::Util {
namespace {

using engine::FileError;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::ThrowsMessage;
using Kind = FileError::Kind;

// Gives the kind of FileError that the operation threw, or nothing if it succeeded. Other
// exceptions pass through and fail the test. Where the kind does not matter, callers only check
// that there is one.
template <class Operation> std::optional<Kind> FailureOf(Operation operation) {
    try {
        operation();
        return {};
    } catch (const FileError& error) { return error.kind; }
}

// Writes through the stream interface instead of WriteAllText, so that opening, flushing and
// disposing are exercised too.
void Write(IFileSystem& files, const std::string& path, std::string_view text) {
    const auto file = files.FileStream(path, FileMode::Create, FileAccess::Write, FileSharing::None);
    file->Stream().Write(reinterpret_cast<const std::uint8_t*>(text.data()), text.size());
    file->Flush(true);
    file->Dispose();
}

// What callers may rely on with both file systems.
void BehavesLikeFiles(IFileSystem& files, const std::string& root) {
    // The root has to exist already and must not yet hold "a", "d" or "moved".
    const std::string folder = root + "/a/b", path = folder + "/c.txt";
    // Writing a file does not create its folders.
    EXPECT_EQ(FailureOf([&] { files.File().WriteAllText(path, "x"); }), Kind::NotFound);
    files.Directory().CreateDirectory(folder);
    // Creating a folder that is already there is no error.
    files.Directory().CreateDirectory(folder);
    // The longer text goes in first, so the lines read below prove that FileMode::Create cuts the
    // old content off.
    files.File().WriteAllText(path, "a longer text");
    Write(files, path, "one\ntwo\n");
    EXPECT_THAT(files.File().ReadAllLines(path), ElementsAre("one", "two"));
    EXPECT_THAT(files.Directory().GetFiles(folder), ElementsAre(path));
    EXPECT_THAT(files.Directory().GetDirectories(root + "/a"), ElementsAre(folder));
    // Files in subfolders are not listed.
    EXPECT_TRUE(files.Directory().GetFiles(root + "/a").empty());

    std::uint8_t bytes[8];
    const auto file = files.FileStream(path, FileMode::Open, FileAccess::Read, FileSharing::None);
    // The file has 8 bytes, so from position 4 just "two\n" is left. The first read gives 4 bytes
    // although 8 were asked for, and the next gives 0 to mark the end.
    file->Stream().Seek(4);
    EXPECT_EQ(file->Stream().Read(bytes, sizeof bytes), 4u);
    EXPECT_EQ(file->Stream().Read(bytes, sizeof bytes), 0u);
    EXPECT_EQ(bytes[0], 't');
    EXPECT_TRUE(FailureOf([&] { file->Stream().Seek(-1); }));
    file->Dispose();

    const std::string moved = root + "/moved";
    files.File().Move(path, moved);
    EXPECT_FALSE(files.File().Exists(path));
    EXPECT_EQ(files.File().ReadAllText(moved), "one\ntwo\n");
    files.File().WriteAllBytes(path, {1, 0, 2});
    // Moving does not overwrite an existing target, and the source must still be intact
    // afterwards.
    EXPECT_EQ(FailureOf([&] { files.File().Move(path, moved); }), Kind::Exists);
    EXPECT_EQ(files.File().ReadAllBytes(path), (engine::Bytes{1, 0, 2}));

    // A folder that is not empty can be deleted only recursively, and no folder can be moved into
    // itself.
    EXPECT_TRUE(FailureOf([&] { files.Directory().Delete(root + "/a"); }));
    EXPECT_TRUE(FailureOf([&] { files.Directory().Move(root + "/a", folder + "/d"); }));
    // A slash at the end of the source makes no difference.
    files.Directory().Move(root + "/a/", root + "/d");
    EXPECT_TRUE(files.File().Exists(root + "/d/b/c.txt"));
    EXPECT_FALSE(files.Directory().Exists(root + "/a"));
    files.Directory().Delete(root + "/d", /*recursive=*/true);
    EXPECT_FALSE(files.File().Exists(root + "/d/b/c.txt"));
    // Deleting a missing file is no error, unlike reading one.
    files.File().Delete(root + "/none");
    EXPECT_EQ(FailureOf([&] { files.File().ReadAllText(root + "/none"); }), Kind::NotFound);
}

TEST(FileSystems, BehaveAlike) {
    const tests::TemporaryDirectory directory;
    FileSystem system;
    BehavesLikeFiles(system, directory.Path());
    FileSystemInMemory inMemory;
    // The memory starts without this folder, whereas the temporary directory is already on disk.
    inMemory.Directory().CreateDirectory("/root");
    BehavesLikeFiles(inMemory, "/root");
}

TEST(FileSystems, AClosedFileSaysSo) {
    const tests::TemporaryDirectory directory;
    const auto file = FileSystem().FileStream(directory / "file", FileMode::Create);
    file->Dispose();
    EXPECT_TRUE(FailureOf([&] { file->Flush(true); }));
}

TEST(FileSystems, AReadOnlyFileCanBeMadeNormalAgain) {
    const tests::TemporaryDirectory directory;
    FileSystem files;
    const std::string path = directory / "file";
    files.File().WriteAllText(path, "x");
    files.File().SetAttributes(path, FileAttributes::ReadOnly);
    EXPECT_TRUE(engine::files::GetInfo(path).isReadOnly);
    files.File().SetAttributes(path, FileAttributes::Normal);
    EXPECT_FALSE(engine::files::GetInfo(path).isReadOnly);
}

TEST(FileSystemInMemory, AFullDiskLosesNothing) {
    // The second argument is the current folder, so "file" below means /home/file.
    FileSystemInMemory files({}, "/home");
    files.Directory().CreateDirectory("/home");
    Write(files, "file", "old");
    EXPECT_TRUE(files.File().Exists("/home/file"));
    // Opening with Create does not touch the stored content yet. The written byte waits in `open`,
    // and the old text stays readable.
    const auto open = files.FileStream("file", FileMode::Create);
    const std::uint8_t byte = 'x';
    open->Stream().Write(&byte, 1);
    EXPECT_EQ(files.File().ReadAllText("file"), "old");    // until `open` is disposed

    files.SetStorageIsFull(true);
    EXPECT_THAT([&] { open->Flush(false); }, ThrowsMessage<FileError>("Disk Full"));
    EXPECT_EQ(FailureOf([&] { open->Dispose(); }), Kind::DiskFull);
    // The folder /none does not exist either, but the full disk is reported first.
    EXPECT_EQ(FailureOf([&] { files.File().WriteAllText("/none/file", "x"); }), Kind::DiskFull);
    EXPECT_EQ(FailureOf([&] { files.File().Move("file", "other"); }), Kind::DiskFull);
    EXPECT_EQ(files.File().ReadAllText("file"), "old");
    files.SetStorageIsFull(false);
    // The failed Dispose kept the written byte, so disposing again once there is room stores it.
    open->Dispose();
    EXPECT_EQ(files.File().ReadAllText("file"), "x");
}

TEST(FileUtil, GoesThroughFolders) {
    const tests::TemporaryDirectory directory;
    engine::files::CreateDirectory(directory / "a/b");
    for (const char* name : {"1.txt", "a/2.txt", "a/b/3.txt", "a/4.png"}) FileUtil::WriteAllBytes(directory / name, {});
    std::vector<std::string> found;
    // Cuts off the random part of the path but keeps the slash after it.
    const auto add = [&](const std::string& path) { found.push_back(path.substr(directory.Path().size())); };
    EXPECT_TRUE(FileUtil::RecurseFiles(directory.Path(), "\\.txt$", add).IsSuccessful());
    // A folder's own files come before those of its subfolders, and the pattern leaves out
    // a/4.png.
    EXPECT_THAT(found, ElementsAre("/1.txt", "/a/2.txt", "/a/b/3.txt"));

    // A missing folder comes back as a failed result with the FileError inside, not as a throw.
    // The same goes for "(", which is no valid pattern.
    const auto failed = FileUtil::RecurseFiles(directory / "none", {}, add);
    EXPECT_EQ(failed.ErrorValue(), "Could not recurse files.");
    EXPECT_THROW(std::rethrow_exception(failed.ErrorInfo()->Exception), FileError);
    EXPECT_FALSE(FileUtil::RecurseFiles(directory.Path(), "(", add).IsSuccessful());
}

TEST(WebFileSyncWrapper, IsForAnotherPlatform) {
    // On this platform the call does not sync. It gives the reason as its result instead of
    // throwing.
    EXPECT_EQ(WebFileSyncWrapper::SyncFilesWithDb().Result(), "Invalid Platform");
}

}    // namespace
}    // namespace Vantor::Core::Util
