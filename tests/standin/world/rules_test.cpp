/*
 * Checks the framing of messages and the rules of okey by direct calls, without a server or a
 * clock. Frames and sorter results come from shared JSON vectors, while sets, orders and refusals
 * are written out here by tile number. A Judge is made from the indicator and decides what a set
 * is, the strategy functions arrange hands by it, and Game keeps the state of one deal. The last
 * test joins them by letting the strategy play every seat.
 */
#include <gmock/gmock.h>

#include "standin/game_server/frames.h"
#include "standin/okey/game.h"
#include "standin/okey/strategy.h"
#include "tests/support/vectors.h"

using namespace standin;
using testing::SizeIs;

namespace {

TEST(GameServerFrames, AreTheKnownOnes) {
    for (const auto& known : tests::Vectors("frames.json", "frame")) {
        const std::string text = known["text"], key = known["key"], frame = known["frame"];
        // ToFrame ends a frame with a zero byte, which FromFrame doesn't expect. It is added as a
        // char, because the literal "\0" would count as an empty string.
        EXPECT_EQ(ToFrame(text, key), frame + '\0') << known["rule"];
        EXPECT_EQ(FromFrame(frame, key), text) << known["rule"];
    }
    for (const auto& broken : tests::Vectors("frames.json", "broken frame"))
        EXPECT_EQ(FromFrame(broken["frame"].get<std::string>(), broken["key"]), std::nullopt) << broken;
    EXPECT_EQ(FromFrame("====", "71036140"), std::nullopt);
}

// Empty frames are passed over and an unreadable one gives nullopt without spoiling the next. With
// pieces of one byte, the reader has to keep the beginning of a frame from one Read to the next.
TEST(GameServerFrames, ArriveInAnyPieces) {
    const std::string key = "71036140",
                      line = '\0' + ToFrame("one", key) + "broken" + '\0' + '\0' + ToFrame("two", key);
    for (const std::size_t size : {1, 7, 100}) {
        FrameReader reader(key);
        std::vector<std::optional<std::string>> texts;
        for (std::size_t i = 0; i < line.size(); i += size)
            for (auto& text : reader.Read(std::string_view(line).substr(i, size))) texts.push_back(text);
        EXPECT_THAT(texts, testing::ElementsAre("one", std::nullopt, "two"));
    }
}

// Red 1 to 13 are 0 to 12, blue 13 to 25, black 26 to 38, yellow 39 to 51; the second deck follows.
TEST(Judge, KnowsRunsGroupsAndPairs) {
    // The okey is one above the indicator, in both decks: 22 and 22 + 52 = 74.
    constexpr int blue9 = 21, okey = 22, otherOkey = 74;    // blue 10
    const Judge judge(blue9);
    // A 1 may follow a 13 but ends the run, so 11, 12, 0 is one and 12, 0, 1 is not. An okey fills
    // one gap: between 3 and 6 it takes two. A group has three or four tiles of one number in
    // different colours, so 6, 19, 58 fails with red 7 twice. A 13 with two okeys is both a run
    // and a group.
    const struct {
        Tiles tiles;
        bool isRun, isGroup, isPair;
    } cases[] = {
        {{0, 1, 2}, true, false, false},
        {{2, 0, 1}, true, false, false},
        {{11, 12, 0}, true, false, false},
        {{12, 0, 1}, false, false, false},
        {{0, 1, okey, 12}, false, false, false},
        {{0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12}, true, false, false},
        {{0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 52}, false, false, false},
        {{0, 1, 15}, false, false, false},
        {{0, 1, 53}, false, false, false},
        {{0, 1}, false, false, false},
        {{3, okey, 5}, true, false, false},
        {{3, okey, 6}, false, false, false},
        {{3, okey, otherOkey, 6}, true, false, false},
        {{12, okey, 0}, true, false, false},
        {{12, otherOkey, okey}, true, true, false},
        {{20, 21, 104}, true, false, false},    // a fake okey is the blue 10
        {{19, 104, 105}, false, false, false},
        {{9, 35, 104}, false, true, false},
        {{6, 19, 32}, false, true, false},
        {{6, 19, 32, 45}, false, true, false},
        {{6, 19, 58}, false, false, false},
        {{6, 19, 32, 45, okey}, false, false, false},
        {{6, 19, okey, otherOkey}, false, true, false},
        {{6, 58}, false, false, true},
        {{6, 19}, false, false, false},
        {{6, okey}, false, false, true},
        {{okey, otherOkey}, false, false, true},
        {{104, 105}, false, false, true},
        {{104, 9}, false, false, false},
        {{}, false, false, false},
    };
    for (const auto& [tiles, isRun, isGroup, isPair] : cases) {
        EXPECT_EQ(judge.IsRun(tiles), isRun) << testing::PrintToString(tiles);
        EXPECT_EQ(judge.IsGroup(tiles), isGroup) << testing::PrintToString(tiles);
        EXPECT_EQ(judge.IsPair(tiles), isPair) << testing::PrintToString(tiles);
    }

    // Okeys go into the gaps of a run first, then to its end, or to its front when it ends with a
    // 1 and nothing can follow. Groups and tiles that make no set stay as they are.
    const std::pair<Tiles, Tiles> inOrder[] = {
        {{0, 10, 11, 12}, {10, 11, 12, 0}},
        {{1, 2, 4, okey}, {1, 2, okey, 4}},
        {{okey, 0, 12, 11}, {okey, 11, 12, 0}},
        {{okey, 11, 12}, {11, 12, okey}},
        {{104, 20, 21}, {20, 21, 104}},
        {{32, 6, okey}, {32, 6, okey}},
        {{okey, 6}, {okey, 6}},
    };
    for (const auto& [set, expected] : inOrder) EXPECT_EQ(judge.InOrder(set), expected);

    // After a 13 the okey is the 1 of the same colour: red 1 is 0 and 52, while 13 is blue 1. A
    // fake okey isn't an okey itself.
    const Judge after13(12);
    EXPECT_TRUE(after13.IsOkey(0) && after13.IsOkey(52) && !after13.IsOkey(13) && !after13.IsOkey(104));
}

// Clients lay their hands out by these sorts.
TEST(Judge, AcceptsWhatASorterBuilds) {
    for (const auto& sorted : tests::Vectors("sorter.json")) {
        // Entries whose result isn't a list of sets have nothing to judge.
        if (!sorted["gives"].is_array()) continue;
        Board board = sorted["gives"];
        board.pop_back();    // what is left over
        const Judge judge(sorted["indicator"]);
        for (const Tiles& set : board)
            EXPECT_TRUE(sorted["sort"] == "pair" ? judge.IsPair(set) : judge.IsRun(set) || judge.IsGroup(set))
                << sorted;
    }
}

TEST(Strategy, FindsAsManySetsAsTheSorter) {
    for (const auto& sorted : tests::Vectors("sorter.json")) {
        if (!sorted["gives"].is_array()) continue;
        const Judge judge(sorted["indicator"]);
        const Tiles hand = sorted["tiles"];
        const Arrangement found = sorted["sort"] == "pair" ? ArrangePairs(hand, judge) : Arrange(hand, judge);
        // The last entry of the sorter's result is its rest. Leaving fewer tiles over is fine,
        // leaving more is not.
        EXPECT_LE(found.rest.size(), sorted["gives"].back().size()) << sorted;
        for (const Tiles& set : found.sets)
            EXPECT_TRUE(judge.IsPair(set) || judge.IsRun(set) || judge.IsGroup(set)) << sorted;
    }
}

TEST(Game, RefusesWhatTheRulesForbid) {
    Game::Random random(1);
    const Tiles winning{0, 1, 2, 3, 17, 18, 19, 30, 31, 32, 12, 25, 38, 51};
    const Board board{{0, 1, 2, 3}, {17, 18, 19}, {30, 31, 32}, {12, 25, 38, 51}};
    // Seat 0 gets the winning hand and, as seat 3 deals, the first draw from the pile: 8, the red
    // 9 that matches indicator 60 = 8 + 52.
    Game game(0, random, {.hand = winning, .indicator = 60, .draws = {8, 44}, .dealer = 3}, 0);
    EXPECT_THAT(game.Hand(0), SizeIs(14));
    EXPECT_THAT(game.Hand(3), SizeIs(15));
    // Of 106 tiles the indicator, three hands of 14 and one of 15 are gone: 106 - 1 - 42 - 15 =
    // 48.
    EXPECT_EQ(game.PileCount(), 48);

    EXPECT_EQ(game.Draw(0, /*fromPile=*/true), Refusal::WrongTurn);
    EXPECT_EQ(game.Draw(3, /*fromPile=*/true), Refusal::WrongTurn);    // he holds 15
    // Tile 0 is in the hand of seat 0.
    EXPECT_EQ(game.Discard(3, 0), Refusal::WrongTile);
    EXPECT_EQ(game.ShowIndicator(0, 8), Refusal::WrongTile);    // not his yet
    // Any tile he holds will do; it passes the turn to seat 0.
    ASSERT_EQ(game.Discard(3, game.Hand(3)[4]), Refusal::None);
    // It is his turn now, but he has to draw before he discards.
    EXPECT_EQ(game.Discard(0, 0), Refusal::WrongTurn);
    ASSERT_EQ(game.Draw(0, /*fromPile=*/true), Refusal::None);
    EXPECT_EQ(game.LastDrawn(), 8);
    EXPECT_EQ(game.ShowIndicator(0, 0), Refusal::WrongTile);
    EXPECT_EQ(game.ShowIndicator(0, 8), Refusal::None);
    // The indicator can be shown once.
    EXPECT_EQ(game.ShowIndicator(0, 8), Refusal::WrongTurn);

    // 44 is still in the pile, so he can't throw it.
    EXPECT_EQ(game.Finish(0, board, 44), Refusal::WrongTile);
    // The same 14 tiles, but the last two sets are put together into one that is neither a run nor
    // a group.
    EXPECT_EQ(game.Finish(0, {{0, 1, 2, 3}, {17, 18, 19}, {30, 31, 32, 12, 25, 38, 51}}, 8), Refusal::NoWinningHand);
    // From here on runs and groups no longer win for him, though the board is the one that fits
    // his hand.
    game.GoDouble(0);
    EXPECT_EQ(game.Finish(0, board, 8), Refusal::NoWinningHand);
    EXPECT_FALSE(game.IsOver());
}

// Plays as a computer player would in each seat: draw, choose whether to go double, then finish or
// discard. A refused finish or discard stops the test, as the loop would otherwise meet the same
// state again.
TEST(Game, IsMostlyWonByItsComputerPlayers) {
    Game::Random random(7);
    constexpr int games = 20;
    int won = 0;
    for (int i = 0; i < games; ++i) {
        Game game(i % 4, random);
        while (!game.IsOver()) {
            const int seat = game.Turn();
            const Tiles& left = game.Discards(Game::Before(seat));
            // The dealer starts with 15 tiles and skips this. The pile is used when the seat
            // before has left nothing or its last discard isn't wanted; the test for empty comes
            // first, as back() needs a tile.
            if (!game.HasDrawn())
                game.Draw(seat, left.empty() ||
                                    !WantsTile(game.Hand(seat), left.back(), game.Rules(), game.GoesDouble(seat)));
            // Going double is open until a seat's first discard. It is settled before FindFinish
            // and ChooseDiscards, which both depend on it.
            if (!game.HasDiscarded(seat) && WantsToGoDouble(game.Hand(seat), game.Rules())) game.GoDouble(seat);
            if (const auto finish = FindFinish(game.Hand(seat), game.Rules(), game.GoesDouble(seat))) {
                ASSERT_EQ(game.Finish(seat, finish->board, finish->last), Refusal::None);
                ++won;
            } else
                ASSERT_EQ(
                    game.Discard(seat, ChooseDiscards(game.Hand(seat), game.Rules(), game.GoesDouble(seat)).front()),
                    Refusal::None);
        }
    }
    // Games that end without a finish aren't counted, and more than 10 of the 20 have to be won.
    EXPECT_GT(won, games / 2);
}

}    // namespace
