#include <gmock/gmock.h>

#include "engine/base/clock.h"
#include "engine/base/format.h"
#include "social/leaderboards/Top100LeaderboardView.h"
#include "social/models/Top100Model.h"
#include "tests/support/client/whole_client_fixture.h"

namespace {

using namespace Tessaro;

constexpr std::int64_t Hour = 3'600'000;    // in milliseconds

struct WeeklyBoardsTest : tests::WholeClientTest {
    void Open() { Press("LeftButtons/Leaderboard"); }

    // The server's answer for this week: a hundred winners of tournaments, with the guest at that rank.
    void Announce(int ownRank, std::int64_t endsIn) {
        std::string rows;
        for (int rank = 1; rank <= 100; ++rank)
            rows += engine::Format(R"({0}{{"uid":{1},"name":"<b>No {2}","score":{3},"rank":{2}}})", rank > 1 ? "," : "",
                                   rank == ownRank ? Guest : -rank, rank, 101 - rank);
        Server().Send(engine::Format(
            R"({{"command":1050,"error_code":0,"until":{0},"leaderboards":{{"TRN":[{1}],"CHIP":[],"SAFE":[]}}}})",
            engine::clock.UnixMilliseconds() + endsIn, rows));
        Wait(0.2);
    }

    int answers = 0;
    engine::Subscription CountAnswers() {
        return Get<Top100Model>()->OnTop100Updated.Subscribe([this] { ++answers; });
    }
};

TEST_F(WeeklyBoardsTest, LastWeeksWinnersGreetThePlayerOnceAWeek) {
    StartAtLogin();
    SignIn();
    WaitFor("LoyaltyWelcomeView");    // it goes first
    Wait(1);
    Restart();    // the winners have waited behind it, unseen
    SignIn();
    EXPECT_EQ(TextOf("Plate/Rank", &WaitFor("Top100WinnersView/SafeArea/Boards/Chips")), "1");
    Press("Top100WinnersView/SafeArea/Close");

    Restart();
    SignIn();
    Wait(3);
    EXPECT_FALSE(Find("Top100WinnersView") || Find("LoyaltyWelcomeView"));

    engine::clock.SetUtcNow(engine::clock.UtcNow() + engine::TimeSpan::FromDays(7));
    for (const bool isClockAhead : {true, false}) {    // then the server is still in the former week
        Restart();
        const auto lastWeek = Get<PreviousTop100Model>();
        int answers = 0;
        const auto onAnswer = lastWeek->OnTop100Updated.Subscribe([&] {
            ++answers;
            if (isClockAhead) lastWeek->ExpireTime -= 7 * 24 * Hour;
        });
        SignIn();
        Wait(3);
        EXPECT_EQ(answers, 1);
        EXPECT_EQ(Find("Top100WinnersView") != nullptr, !isClockAhead);
    }
}

TEST_F(WeeklyBoardsTest, AreAskedForOnlyWhenTheyMayHaveChanged) {
    StartAtHome();
    const auto counting = CountAnswers();
    Open();
    EXPECT_FALSE(Find("Top100View/SafeArea/ThisWeek/Boards/Chips/Area/Loading"));
    Press("LastWeekTab");
    EXPECT_TRUE(Find("LastWeek/Chips/Area/List/Rows/Row"));
    Press("RulesTab");
    Announce(0, Hour);    // a late answer doesn't take the player away from the rules
    EXPECT_TRUE(Find("SafeArea/Rules") && !Find("ThisWeek"));
    PressKey(engine::Key::Escape);
    Open();
    EXPECT_TRUE(Find("ThisWeek/Boards/Tournament/Area/List/Rows/Row")) << "those that were there before";
    EXPECT_EQ(answers, 2);

    Announce(0, -Hour);    // over already by this device's clock
    Wait(29);
    EXPECT_EQ(answers, 3);
    Wait(2);
    EXPECT_EQ(answers, 4);

    int lastWeeks = 0;
    const auto onLastWeeks = Get<PreviousTop100Model>()->OnTop100Updated.Subscribe([&] { ++lastWeeks; });
    for (const int days : {0, 7}) {
        engine::clock.SetUtcNow(engine::clock.UtcNow() + engine::TimeSpan::FromDays(days));
        Press("ThisWeekTab");
        Press("LastWeekTab");
        EXPECT_EQ(lastWeeks, days / 7);
    }
}

TEST_F(WeeklyBoardsTest, AreAskedForAgainWhenTheServerRefusesThem) {
    StartAtHome();
    Server().Do(standin::Fault::Silence);
    Open();
    Server().Do(standin::Fault::None);
    Server().Send(R"({"command":1050,"error_code":1})");
    Wait(1);
    EXPECT_TRUE(Find("ThisWeek/Boards/Chips/Area/Loading"));
    Wait(30);
    EXPECT_TRUE(Find("ThisWeek/Boards/Chips/Area/List/Rows/Row"));
}

TEST_F(WeeklyBoardsTest, KeepTheOwnRowInSight) {
    StartAtHome();
    Open();
    const Node& board = TheOnly("ThisWeek/Boards/Tournament");
    const auto pinned = [&] {
        return TextOf("Header/Own/Plate/Rank", &board) + " " + TextOf("Footer/Own/Plate/Rank", &board);
    };
    const struct {
        int ownRank, firstRow;
        const char* headerAndFooter;
    } cases[] = {{42, 1, "(not shown) 42"},
                 {42, 39, "(not shown) (not shown)"},
                 {42, 42, "(not shown) (not shown)"},
                 {42, 60, "42 (not shown)"},
                 {0, 60, "(not shown) (not shown)"}};
    for (const auto& [ownRank, firstRow, expected] : cases) {
        Announce(ownRank, Hour);
        board.GetInChildren<Top100LeaderboardView>()->Test_ScrollToItem(firstRow - 1);
        Wait(0.2);
        EXPECT_EQ(pinned(), expected) << ownRank << " from " << firstRow;
    }
    EXPECT_EQ(TextOf("Row/Name", &board), "<b>No 60");
    Announce(0, Hour);
    board.GetInChildren<engine::ListView>()->SetVerticalPosition(0);
    for (const int width : {960, 1440, 1280}) {
        Resize(width, 720);
        Wait(0.2);
        EXPECT_EQ(TextOf("Row/Name", &board), "<b>No 97") << width;
    }
    EXPECT_TRUE(Find("ThisWeek/Boards/Safe/Area/Empty"));

    for (const auto& [endsIn, text] : {std::pair(24 * Hour + 60'000, "Kalan süre: 1 gün"),
                                       {50 * Hour + 60'000, "Kalan süre: 2 gün 2 saat"},
                                       {24 * Hour - 500, "Kalan süre: 23:59:59"}}) {
        Announce(0, endsIn);
        EXPECT_EQ(TextOf("Time/Text"), text);
    }
}

}    // namespace
