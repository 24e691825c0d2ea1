#include "engine/storage/preferences.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <limits>

#include "engine/storage/files.h"
#include "tests/support/temporary_directory.h"

using namespace engine;

namespace {

TEST(Preferences, KeepWhatWasSaved) {
    const tests::TemporaryDirectory directory;
    const std::string path = directory / "preferences", odd = "a\tb\\n\n\r=\\";
    {
        Preferences preferences(path);
        preferences.SetInt("whole", std::numeric_limits<std::int32_t>::min());
        preferences.SetFloat("number", 0.1f);
        preferences.SetText(odd, odd);
        preferences.SetText("empty", "");
        preferences.SetInt("deleted", 1);
        preferences.Delete("deleted");
        preferences.Save();
        preferences.SetInt("not saved", 1);
    }
    Preferences preferences(path);
    EXPECT_EQ(preferences.GetInt("whole"), std::numeric_limits<std::int32_t>::min());
    EXPECT_EQ(preferences.GetFloat("number"), 0.1f);
    EXPECT_EQ(preferences.GetText(odd), odd);
    EXPECT_EQ(preferences.GetText("empty", "default"), "");
    EXPECT_EQ(preferences.GetInt("number", 7), 7);    // stored as another type
    EXPECT_FALSE(preferences.Has("deleted"));
    EXPECT_FALSE(preferences.Has("not saved"));

    preferences.DeleteAll();
    EXPECT_FALSE(preferences.Has("whole"));
    preferences.Reload();
    EXPECT_TRUE(preferences.Has("whole"));
}

TEST(Preferences, ABrokenFileCostsOnlyItsBrokenLines) {
    const tests::TemporaryDirectory directory;
    const std::string path = directory / "preferences";
    files::WriteText(path, "igood\t5\nibad\t5x\nitoo wide\t4294967296\nnonsense\n\nxkind\t1\ntlast\ttext");
    Preferences preferences(path);
    EXPECT_EQ(preferences.GetInt("good"), 5);
    EXPECT_EQ(preferences.GetText("last"), "text");
    EXPECT_FALSE(preferences.Has("bad"));
    EXPECT_FALSE(preferences.Has("too wide"));
    EXPECT_FALSE(preferences.Has("kind"));
}

TEST(Preferences, AFileThatCannotBeReadIsLeftAloneUntilItCan) {
    const tests::TemporaryDirectory directory;
    const std::string path = directory / "preferences";
    std::filesystem::create_symlink("/proc/self/mem", path);    // an input/output error
    Preferences preferences(path);
    EXPECT_THROW(preferences.GetInt("key"), FileError);
    EXPECT_THROW(preferences.SetInt("key", 1), FileError);
    preferences.Save();
    EXPECT_TRUE(std::filesystem::is_symlink(path));
    std::filesystem::remove(path);
    files::WriteText(path, "ikey\t5");
    EXPECT_EQ(preferences.GetInt("key"), 5);
}

TEST(Preferences, WithoutADataDirectoryNothingIsKept) {
    files::SetDataDirectory("");
    Preferences preferences;
    preferences.SetInt("key", 1);
    preferences.Save();
    EXPECT_EQ(preferences.GetInt("key"), 1);
    preferences.Reload();
    EXPECT_FALSE(preferences.Has("key"));
}

}    // namespace
