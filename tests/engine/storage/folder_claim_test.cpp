#include "engine/storage/folder_claim.h"

#include <gtest/gtest.h>

#include <future>

#include "engine/storage/files.h"
#include "tests/support/temporary_directory.h"

namespace engine {
namespace {

using enum FolderClaim::Outcome;

TEST(FolderClaims, AreGivenToOneProgramThatHearsOfTheNext) {
    const tests::TemporaryDirectory place;
    const std::string folder = place / std::string(120, 'x');    // longer than a socket's path may be
    files::CreateDirectory(folder);
    std::future<FolderClaim::Outcome> next;
    {
        FolderClaim first;
        ASSERT_EQ(first.Take(folder, "a link"), Taken);
        EXPECT_EQ(first.NextMessage(), std::nullopt);
        auto second = std::async(std::launch::async, [&] { return FolderClaim().Take(folder, "okey://join?table=7"); });
        std::optional<std::string> message;
        while (!message) message = first.NextMessage();
        EXPECT_EQ(message, "okey://join?table=7");
        EXPECT_EQ(second.get(), HandedOver);

        EXPECT_EQ(FolderClaim().Take(folder, "", 0), Unanswered) << "the first is busy";
        EXPECT_EQ(first.NextMessage(), "") << "and reads it later";
        EXPECT_EQ(first.NextMessage(), std::nullopt);
        EXPECT_EQ(FolderClaim().Take(place.Path(), ""), Taken) << "another folder";
        next = std::async(std::launch::async, [&] { return FolderClaim().Take(folder, "okey://join?table=8"); });
        first.StopListening();
    }
    EXPECT_EQ(next.get(), Taken) << "the first ended without a look at the message";
    EXPECT_EQ(FolderClaim().Take(folder + "/none", ""), Impossible);
}

}    // namespace
}    // namespace engine
