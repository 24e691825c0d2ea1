#include "engine/storage/secrets.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "engine/base/console.h"
#include "engine/storage/files.h"
#include "tests/support/flushes.h"
#include "tests/support/temporary_directory.h"

namespace engine {
namespace {

TEST(Secrets, OpenOnlyWholeAndUnderTheKeyOfTheirProfile) {
    const tests::TemporaryDirectory profile, otherProfile;
    files::SetDataDirectory(profile.Path());
    const std::string sealed = secrets::Seal("open sesame");
    EXPECT_NE(sealed, secrets::Seal("open sesame"));
    EXPECT_EQ(secrets::Unseal(sealed), "open sesame");
    EXPECT_EQ(secrets::Unseal(secrets::Seal("")), "");
    EXPECT_EQ(secrets::Unseal("never sealed"), "never sealed");

    std::string changed = sealed;
    char& inTheText = changed[changed.size() / 2];
    inTheText = inTheText == 'A' ? 'B' : 'A';
    EXPECT_EQ(secrets::Unseal(changed), std::nullopt);
    EXPECT_EQ(secrets::Unseal(sealed.substr(0, 16)), std::nullopt);

    files::SetDataDirectory(otherProfile.Path());
    EXPECT_EQ(secrets::Unseal(sealed), std::nullopt);
    files::SetDataDirectory(profile.Path());
    EXPECT_EQ(secrets::Unseal(sealed), "open sesame");

    for (const char* damaged : {"cut off", ""}) {
        files::WriteText(profile / "secrets.key", damaged);
        std::vector<std::string> reports;
        const auto listening =
            console.Written.Subscribe([&](const ConsoleLine& line) { reports.push_back(line.text); });
        EXPECT_EQ(secrets::Unseal(sealed), std::nullopt);
        EXPECT_EQ(secrets::Unseal(secrets::Seal("new")), "new");
        EXPECT_THAT(reports, testing::ElementsAre(testing::HasSubstr("key is damaged")));
    }
    files::SetDataDirectory("");
}

TEST(Secrets, TheirKeyIsOnTheDiskBeforeAnybodyCanSaveThem) {
    while (!files::FinishFlushes()) {}    // of other tests
    const tests::TemporaryDirectory profile;
    files::SetDataDirectory(profile.Path());
    std::vector<std::string> flushed;
    const auto onFlush = tests::OnFlush.Subscribe([&](const tests::Flush& flush) { flushed.push_back(flush.path); });
    for (int i = 0; i < 2; ++i) secrets::Seal("open sesame");
    EXPECT_THAT(flushed, testing::ElementsAre(testing::StartsWith(profile / "secrets.key"), profile.Path()));
    files::SetDataDirectory("");
}

TEST(Secrets, LeaveAKeyAloneThatCannotBeRead) {
    const tests::TemporaryDirectory profile;
    const std::string key = profile / "secrets.key";
    files::SetDataDirectory(profile.Path());
    for (const std::string& content : {std::string("/proc/self/mem"), key}) {    // an input/output error, and a loop
        std::filesystem::create_symlink(content, key);
        EXPECT_EQ(secrets::Unseal(secrets::Seal("open sesame")), "open sesame");
        EXPECT_TRUE(std::filesystem::is_symlink(key)) << content;
        std::filesystem::remove(key);
    }
    files::SetDataDirectory("");
}

TEST(Secrets, HaveAKeyThatOnlyItsUserReadsAgainAfterACopy) {
    const tests::TemporaryDirectory profile;
    const std::string key = profile / "secrets.key";
    files::WriteText(key, std::string(32, 'k'));
    std::filesystem::permissions(key, std::filesystem::perms(0755));    // as they are on a stick with FAT
    files::SetDataDirectory(profile.Path());
    secrets::Seal("open sesame");
    EXPECT_EQ(std::filesystem::status(key).permissions(), std::filesystem::perms(0600));
    files::SetDataDirectory("");
}

TEST(Secrets, OutliveTheFolderOfTheirProfile) {
    const tests::TemporaryDirectory place;
    const std::string profile = place / "profile", elsewhere = place / "elsewhere";
    files::SetDataDirectory(profile);
    const std::string sealed = secrets::Seal("open sesame");
    std::vector<std::string> reports;
    const auto listening = console.Written.Subscribe([&](const ConsoleLine& line) { reports.push_back(line.text); });
    files::Move(profile, elsewhere);
    for (int i = 0; i < 3; ++i) EXPECT_EQ(secrets::Unseal(sealed), "open sesame");
    EXPECT_THAT(reports, testing::ElementsAre(testing::HasSubstr("secrets.key")));

    files::CreateDirectory(profile);    // an empty one
    EXPECT_EQ(secrets::Unseal(sealed), "open sesame");
    EXPECT_EQ(files::ReadText(profile + "/secrets.key"), files::ReadText(elsewhere + "/secrets.key"));
    files::SetDataDirectory("");
}

}    // namespace
}    // namespace engine
