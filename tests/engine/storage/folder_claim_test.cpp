#include "engine/storage/folder_claim.h"

#include <gtest/gtest.h>

#include "engine/storage/files.h"
#include "tests/support/temporary_directory.h"

namespace engine {
namespace {

TEST(FolderClaims, AreGivenToOneProgramThatHearsOfTheNext) {
    const tests::TemporaryDirectory place;
    const std::string folder = place / std::string(120, 'x');    // longer than a socket's path may be
    files::CreateDirectory(folder);
    {
        FolderClaim first, second, third;
        ASSERT_TRUE(first.Take(folder, "a link"));
        EXPECT_EQ(first.NextMessage(), std::nullopt);
        EXPECT_FALSE(second.Take(folder, "okey://join?table=7"));
        EXPECT_FALSE(third.Take(folder, ""));
        EXPECT_EQ(first.NextMessage(), "okey://join?table=7");
        EXPECT_EQ(first.NextMessage(), "");
        EXPECT_EQ(first.NextMessage(), std::nullopt);
        FolderClaim elsewhere;
        EXPECT_TRUE(elsewhere.Take(place.Path(), ""));
        first.StopListening();
        EXPECT_FALSE(files::FileExists(folder + "/client.socket")) << "who comes now would lose its message";
    }
    EXPECT_TRUE(FolderClaim().Take(folder, ""));
}

}    // namespace
}    // namespace engine
