#include "engine/storage/kept_folder.h"

#include <gmock/gmock.h>

#include "engine/storage/files.h"
#include "tests/support/temporary_directory.h"

namespace engine {
namespace {

using testing::ElementsAre;

struct KeptFolders : testing::Test {
    ~KeptFolders() override { KeptFolder::Use(nullptr); }

    void Write(const std::string& file, const std::string& text) const {
        files::CreateDirectory(std::filesystem::path(file).parent_path());
        files::WriteText(file, text);
    }
    // As a package does it.
    void PutInPlace(const std::string& file, const std::string& text) const {
        Write(place / "new", text);
        files::DeleteFile(file);
        files::Move(place / "new", file);
    }

    const tests::TemporaryDirectory place;
    const std::string folder = place / "assets", view = folder + "/views/Store.xml", page = folder + "/views-2/a.txt";
};

TEST_F(KeptFolders, AreReadAsTheyWereWhateverTakesTheirPlace) {
    Write(view, "old");
    Write(page, std::string(100'000, 'x'));
    Write(folder + "/void", "");
    Write(place / "assets.txt", "beside");
    KeptFolder::Use(std::make_shared<KeptFolder>(folder));

    PutInPlace(view, "new");
    files::DeleteDirectory(folder + "/views-2", /*recursive=*/true);
    PutInPlace(folder + "/views/Added.xml", "new");
    files::WriteText(place / "assets.txt", "changed");

    EXPECT_EQ(files::ReadText(view), "old");
    EXPECT_EQ(files::ReadBytes(page), Bytes(100'000, 'x'));
    EXPECT_EQ(files::ReadText(folder + "/void"), "");
    EXPECT_EQ(files::ReadText(place / "assets.txt"), "changed");
    EXPECT_THAT(files::ListDirectories(folder), ElementsAre(folder + "/views", folder + "/views-2"));
    EXPECT_THAT(files::ListFiles(folder), ElementsAre(folder + "/void"));
    EXPECT_THAT(files::ListFiles(folder + "/views"), ElementsAre(view));
    EXPECT_TRUE(files::FileExists(view) && files::DirectoryExists(folder + "/views-2"));
    EXPECT_FALSE(files::FileExists(folder + "/views/Added.xml") || files::FileExists(folder + "/views"));
    EXPECT_FALSE(files::DirectoryExists(folder + "/view") || files::DirectoryExists(view));
    EXPECT_THROW(files::ReadText(folder + "/views/Added.xml"), FileError);
    EXPECT_THROW(files::ListFiles(folder + "/sounds"), FileError);

    KeptFolder::Use(nullptr);
    EXPECT_EQ(files::ReadText(view), "new");
}

TEST_F(KeptFolders, HoldWhatIsThereWhileAPackageIsInstalled) {
    Write(view, "");
    std::atomic<bool> isInstalled = false;
    const std::jthread package([&] {
        for (int file = 0; file < 5000; ++file) {
            std::ofstream(view + ".dpkg-new");
            std::filesystem::rename(view + ".dpkg-new", view);
        }
        isInstalled = true;
    });
    while (!isInstalled) EXPECT_TRUE(KeptFolder(folder).Find(view));
}

}    // namespace
}    // namespace engine
