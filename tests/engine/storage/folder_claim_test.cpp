/*
 * Checks that a folder belongs to one claim at a time and what a second claimant learns: that its
 * message was handed over, that nobody answered or that the first is on another screen. Several
 * FolderClaim objects in one process play the programs, and a claim lasts until its object ends.
 * Where Take has to wait for the other side, it runs in std::async while the test thread acts as
 * the first program.
 */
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
    // Declared outside the block because its Take can succeed only after the first claim has
    // ended.
    std::future<FolderClaim::Outcome> next;
    {
        FolderClaim first;
        ASSERT_EQ(first.Take(folder, "a link"), Taken);
        // The message given to a successful Take is not delivered to the claimant itself.
        EXPECT_EQ(first.NextMessage(), std::nullopt);
        // Returns only when the first has fetched the message, so on the same thread it would wait
        // in vain.
        auto second = std::async(std::launch::async, [&] { return FolderClaim().Take(folder, "okey://join?table=7"); });
        std::optional<std::string> message;
        while (!message) message = first.NextMessage();
        EXPECT_EQ(message, "okey://join?table=7");
        EXPECT_EQ(second.get(), HandedOver);

        EXPECT_FALSE(first.HasMessage());
        // Without patience Take gives up at once, but its message stays for the first to read.
        EXPECT_EQ(FolderClaim().Take(folder, "", 0), Unanswered) << "the first is busy";
        EXPECT_TRUE(first.HasMessage());
        // An empty message is still a message and differs from nullopt.
        EXPECT_EQ(first.NextMessage(), "") << "and reads it later";
        EXPECT_EQ(first.NextMessage(), std::nullopt);
        EXPECT_EQ(FolderClaim().Take(place.Path(), ""), Taken) << "another folder";
        next = std::async(std::launch::async, [&] { return FolderClaim().Take(folder, "okey://join?table=8"); });
        first.StopListening();
    }
    EXPECT_EQ(next.get(), Taken) << "the first ended without a look at the message";
    EXPECT_EQ(FolderClaim().Take(folder + "/none", ""), Impossible);
}

TEST(FolderClaims, TellWhoIsOnAnotherScreenWithoutAWordToTheFirst) {
    // Places are the same if they share a computer and a display or Wayland name. One that names
    // no screen gets the benefit of the doubt.
    const struct {
        ScreenPlace first, next;
        FolderClaim::Outcome outcome;
    } cases[] = {
        {{"a", ":0", ""}, {"a", ":0", ""}, Unanswered},
        {{"a", ":0", "wayland-0"}, {"a", ":0", ""}, Unanswered},
        {{"a", ":0", "wayland-0"}, {"a", "", "wayland-0"}, Unanswered},
        {{"a", ":0", ""}, {"a", "", ""}, Unanswered},
        {{}, {"a", ":0", ""}, Unanswered},    // an earlier version noted nothing
        {{"a", ":0", ""}, {"a", ":10", ""}, Elsewhere},
        {{"a", ":0", "wayland-0"}, {"a", "localhost:10", ""}, Elsewhere},
        {{"a", "", "wayland-0"}, {"a", "localhost:10", ""}, Elsewhere},
        {{"a", "", "wayland-0"}, {"a", "", "wayland-1"}, Elsewhere},
        {{"a", ":0", "wayland-0"}, {"b", ":0", "wayland-0"}, Elsewhere},
    };
    for (const auto& [first, next, outcome] : cases) {
        SCOPED_TRACE(first.display + first.wayland + " and " + next.display + next.wayland);
        const tests::TemporaryDirectory folder;
        FolderClaim claim;
        ASSERT_EQ(claim.Take(folder.Path(), "", 0, first), Taken);
        EXPECT_EQ(FolderClaim().Take(folder.Path(), "a link", 0, next), outcome);
        // A message arrives exactly where the screen wasn't found to be another one.
        EXPECT_EQ(claim.HasMessage(), outcome == Unanswered);
        if (outcome != Elsewhere) continue;
        // If Take waited here, the huge patience would hang the test.
        EXPECT_EQ(FolderClaim().Take(folder.Path(), "", 1e9, next), Elsewhere) << "no patience is needed";
    }
}

TEST(FolderClaims, AreWaitedForWhileTheProgramOnTheOtherScreenEnds) {
    const tests::TemporaryDirectory folder;
    std::future<FolderClaim::Outcome> next;
    {
        FolderClaim first;
        ASSERT_EQ(first.Take(folder.Path(), "", 0, {"a", ":0", ""}), Taken);
        // Comes before the second Take, which would otherwise return Elsewhere at once instead of
        // waiting.
        first.StopListening();
        next =
            std::async(std::launch::async, [&] { return FolderClaim().Take(folder.Path(), "", 1e9, {"a", ":1", ""}); });
    }
    EXPECT_EQ(next.get(), Taken);
}

TEST(FolderClaims, KnowTheScreenByItsName) {
    const char* const usual = std::getenv("DISPLAY");
    // Copied because setenv may invalidate the pointer; afterwards that is only compared with
    // null.
    const std::string display = usual ? usual : "";
    // The screen number after the colon is cut off, so ":0.0" becomes ":0", while the dots of an
    // address before it stay.
    for (const auto& [name, expected] :
         {std::pair{":0", ":0"}, {":0.0", ":0"}, {"localhost:10.0", "localhost:10"}, {"10.0.0.7:1", "10.0.0.7:1"}}) {
        ::setenv("DISPLAY", name, true);
        EXPECT_EQ(ScreenPlace::Current().display, expected);
    }
    ::setenv("DISPLAY", display.c_str(), true);
    // A variable that was not set must not remain as an empty one.
    if (!usual) ::unsetenv("DISPLAY");
    EXPECT_FALSE(ScreenPlace::Current().computer.empty());
}

}    // namespace
}    // namespace engine
