#include "engine/storage/preferences.h"

#include <gtest/gtest.h>

#include "core_runtime/results/Preconditions.h"
#include "core_runtime/storage/InMemoryPreferences.h"
#include "core_runtime/storage/PlatformPreferences.h"
#include "engine/storage/files.h"
#include "tests/support/temporary_directory.h"

namespace Vantor::Core {
namespace {

constexpr std::int64_t BeyondDouble = 9007199254740993;

void KeepsEveryType(Util::PreferencesBase& preferences) {
    EXPECT_FALSE(preferences.IsChanged());
    preferences.SetLong("long", BeyondDouble);
    preferences.SetDouble("double", 0.1);
    preferences.SetFloat("float", 0.1f);
    preferences.SetBool("bool", true);
    preferences.SetString("text", "ğ\n");
    preferences.SetInt("int", 1);
    EXPECT_TRUE(preferences.IsChanged());
    preferences.Save();
    EXPECT_FALSE(preferences.IsChanged());

    EXPECT_EQ(preferences.GetLong("long"), BeyondDouble);
    EXPECT_EQ(preferences.GetDouble("double"), 0.1);
    EXPECT_EQ(preferences.GetFloat("float"), 0.1f);
    EXPECT_TRUE(preferences.GetBool("bool"));
    EXPECT_EQ(preferences.GetString("text"), "ğ\n");
    EXPECT_EQ(preferences.GetLong("text", 5), 5);    // no number
    EXPECT_EQ(preferences.GetString("none"), "");

    preferences.SetString("int", "x");
    EXPECT_EQ(preferences.GetInt("int", 5), 5);
    preferences.DeleteKey("int");
    EXPECT_FALSE(preferences.HasKey("int"));
    preferences.DeleteAll();
    EXPECT_FALSE(preferences.HasKey("long"));
}

TEST(KitPreferences, KeepEveryType) {
    Util::InMemoryPreferences inMemory;
    KeepsEveryType(inMemory);
    const tests::TemporaryDirectory directory;
    engine::files::SetDataDirectory(directory.Path());
    engine::preferences.Reload();
    PlatformUtil::PlatformPreferences platform;
    KeepsEveryType(platform);

    platform.SetLong("long", BeyondDouble);
    platform.SetBool("bool", true);
    platform.Save();
    engine::preferences.Reload();
    EXPECT_EQ(PlatformUtil::PlatformPreferences().GetLong("long"), BeyondDouble);
    EXPECT_EQ(platform.GetInt("bool"), 1);
    engine::files::SetDataDirectory("");
}

TEST(KitPreferences, AnEmptyKeyIsReportedAndKeepsNothing) {
    int failures = 0;
    ErrorHandling::Preconditions::EnablePreconditionFailCallback([&](const std::string&) { ++failures; });
    PlatformUtil::PlatformPreferences preferences;
    preferences.SetString("", "x");
    preferences.SetLong("", 1);
    preferences.DeleteKey("");
    EXPECT_EQ(preferences.GetString("", "default"), "default");
    EXPECT_FALSE(preferences.HasKey("") || preferences.IsChanged());
    ErrorHandling::Preconditions::DisablePreconditionFailCallback();
    EXPECT_EQ(failures, 5);
}

}    // namespace
}    // namespace Vantor::Core
