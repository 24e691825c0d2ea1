/*
 * Runs a GameServer inside the test process and talks to it over sockets, while the fixture holds
 * the engine clock, so that minutes of play pass as fast as the tests advance it. A Person sends
 * JSON commands and collects what the server says; an OkeyPlayer on top of it plays from message
 * 4000, or from 2001 in a running game. Hear forgets the messages it passes over, so successive
 * calls also check the order in which the server sends. The options given to GameServer settle
 * what would otherwise depend on chance or take long, such as the deal, the chips or the time
 * already played.
 */
#include "standin/game_server/game_server.h"

#include <gmock/gmock.h>

#include "engine/base/clock.h"
#include "tests/standin/world/person.h"
#include "tests/support/wait.h"

using namespace standin;
using tests::Json;
using tests::OkeyPlayer;
using tests::Person;

namespace {

// Red 1 to 4, blue 5 to 7, black 5 to 7, all four 13s; the indicator is a red 9.
const DealWishes Winning{.hand = {0, 1, 2, 3, 17, 18, 19, 30, 31, 32, 12, 25, 38, 51}, .indicator = 60};
// The wished hand as sets: 4 + 3 + 3 + 4 = 14 tiles.
const Board WinningBoard{{0, 1, 2, 3}, {17, 18, 19}, {30, 31, 32}, {12, 25, 38, 51}};
const Json QuickPlay{{"command", 1022}, {"minBet", 0}, {"maxBet", 0}, {"createBet", 0}};

// The clock is taken before a test body makes its server and released after that server, a local
// of the body, is gone.
class StandinGameServer : public testing::Test {
protected:
    StandinGameServer() { engine::clock.TakeInHand(); }
    ~StandinGameServer() override { engine::clock.Release(); }

    // Signs in and sits down where nobody sits yet.
    static Json SitDown(Person& person) {
        EXPECT_EQ(person.SignIn()["error_code"], 0);
        person.Say(QuickPlay);
        person.Listen();
        return person.Hear(2001);
    }
    static Json Discard(Person& person, std::int64_t game, int tile) {
        return person.Ask({{"command", 4008}, {"tile", tile}, {"autoMove", false}, {"gameId", game}});
    }
};

TEST_F(StandinGameServer, PlaysWholeGames) {
    GameServer server;
    Person person(server.Port());
    const Json user = person.SignIn()["user"];
    EXPECT_EQ(user["chips"], 1'000'000);
    EXPECT_EQ(person.Hear(1045)["game_start_time"], 5);
    person.Say({{"command", 1001}, {"room", 1}, {"group", 0}});
    person.Listen();
    EXPECT_EQ(person.Hear(1001)["error_code"], 0);
    const Json tables = person.Hear(1005)["tableList"];
    // Four empty entries mean that nobody sits there yet.
    const auto empty = std::find_if(tables.begin(), tables.end(),
                                    [](const Json& table) { return table["players"] == Json({{}, {}, {}, {}}); });
    ASSERT_NE(empty, tables.end());
    const std::int64_t bet = (*empty)["bet"];

    const Json table = person.Ask({{"command", 2001}, {"position", 2}, {"tableId", (*empty)["tableId"]}});
    EXPECT_EQ(table["position"], 2);
    EXPECT_EQ(table["players"].size(), 1u);
    EXPECT_EQ(table["owner"]["uid"], 1);
    EXPECT_EQ(table["timeBonus"]["remainingTimeToCollect"], 300'000);
    for (const int id : {-1, -2, -3}) EXPECT_EQ(person.Await(2009, 1)["player"]["uid"], id);

    std::int64_t chips = user["chips"];
    double ended = 0;
    for (int game = 1; game <= 3; ++game) {
        const Json start = person.Await(4000, 15);
        // A const null Json can't be indexed, so a deal that doesn't come has to stop the test
        // here.
        ASSERT_FALSE(start.is_null());
        // The first game has no earlier end to measure from.
        EXPECT_TRUE(game == 1 || engine::clock.RealTime() - ended >= 10);
        // The dealer is a user id in this message, while in DealWishes it is a seat.
        EXPECT_EQ(start["deck"]["tiles"].size(), start["dealer"] == 1 ? 15u : 14u);
        OkeyPlayer player(person, start);
        const Json end = player.Play();
        ended = engine::clock.RealTime();
        ASSERT_TRUE(end.is_object());
        EXPECT_EQ(end["players"].size(), 4u);
        // With a bet of 100 a winner gets 400, the stakes of all four; a game with winner 0
        // reports 100.
        EXPECT_EQ(end["winAmount"], end["winnerUid"] == 0 ? bet : 4 * bet);
        chips += player.chips;
        // Index 2 is the seat taken above. The changes summed up from the 1988 messages must lead
        // to the total that the server reports, game after game.
        EXPECT_EQ(end["players"][2]["experience"]["chips"], chips);
    }
    person.Say({{"command", 1021}});
    person.Listen();
    EXPECT_EQ(person.Hear(1020)["user"]["chips"], chips);
    EXPECT_EQ(person.Ask({{"command", 2002}, {"group", 0}})["autoKick"], false);
}

TEST_F(StandinGameServer, PaysTheTimeBonusOnceAndOnlyForTimeInAGame) {
    // 25 seconds of play are missing for the bonus. Ten in a first game leave 15, and 16 more in a
    // second are enough. If the 15 seconds before a deal counted too, nothing would be left after
    // the first game.
    GameServer server({.bonusStage = 6, .bonusPlayed = 7200 - 25, .gameStartTime = 15});
    Person person(server.Port());
    const Json claim{{"command", 6969}}, leave{{"command", 2002}, {"group", 0}};
    // Claims too early, right after the deal, then lets time pass in the game: no message has
    // command 0, so Await runs its full time and drops what it hears.
    const auto play = [&](double seconds) {
        ASSERT_FALSE(person.Await(4000).is_null());
        EXPECT_EQ(person.Ask(claim)["result"], 0);
        person.Await(0, seconds);
    };
    // The bonus is told with the table, so leaving and sitting down again brings fresh numbers.
    const auto changeTable = [&] {
        person.Ask(leave);
        person.Say(QuickPlay);
        person.Listen();
        return person.Hear(2001)["timeBonus"];
    };
    SitDown(person);
    play(10);
    Json bonus = changeTable();
    EXPECT_NEAR(bonus["remainingTimeToCollect"], 15'000, 1000) << "the wait for the deal doesn't count";
    EXPECT_EQ(bonus["isReadyToCollect"], false);
    play(16);
    EXPECT_EQ(changeTable(), Json({{"bonusType", 6}, {"remainingTimeToCollect", 0}, {"isReadyToCollect", true}}));

    const auto chips = [&]() -> std::int64_t {
        person.Say({{"command", 1021}});
        person.Listen();
        return person.Hear(1020)["user"]["chips"];
    };
    // Compared with the sum after both claims, this shows that the second one added nothing: 5000
    // in all, not 10000.
    const std::int64_t before = chips();
    EXPECT_EQ(person.Ask(claim)["addedChips"], 5000);
    EXPECT_EQ(person.Ask(claim)["result"], 0);
    EXPECT_EQ(chips(), before + 5000);
    EXPECT_EQ(changeTable()["bonusType"], 0);
}

TEST_F(StandinGameServer, RefusesWhatIsAgainstTheRules) {
    DealWishes wishes = Winning;
    // The person gets seat 0 and so is the dealer, who holds 15 tiles and may finish without
    // drawing.
    wishes.dealer = 0;
    GameServer server({.deal = wishes});
    Person person(server.Port());
    SitDown(person);
    const Json start = person.Await(4000);
    const std::int64_t game = start["gameId"];
    // The wish covers 14 tiles; the fifteenth, last in the list, is the one to throw when
    // finishing.
    const int extra = start["deck"]["tiles"].back();
    const auto finish = [&](const Board& board) -> Json {
        return {{"command", 2007}, {"lastThrown", extra}, {"board", board}, {"gameId", game}};
    };
    EXPECT_NE(person.Ask({{"command", 4002}, {"from", 0}, {"gameId", game}})["error_code"], 0);    // he holds 15
    // 104 is a fake okey outside the wished hand, and -1 is no tile at all.
    EXPECT_NE(Discard(person, game, 104)["error_code"], 0);
    EXPECT_NE(Discard(person, game, -1)["error_code"], 0);
    // A discard for another game gets no answer, not even an error.
    EXPECT_TRUE(Discard(person, game + 1, 0).is_null());
    EXPECT_NE(person.Ask({{"command", 2014}, {"tileId", 0}})["error_code"], 0);
    // One good set isn't enough, as ten tiles of the hand are left out.
    EXPECT_NE(person.Ask(finish({{0, 1, 2, 3}}))["error_code"], 0);
    // The fault lasts for one finish: the same board is accepted below without a call that takes
    // it back.
    server.Do(Fault::RefuseFinish);
    EXPECT_NE(person.Ask(finish(WinningBoard))["error_code"], 0);
    person.Say({{"command", 4008}, {"tile", "five"}, {"gameId", game}});    // a broken one does no harm
    person.Say(finish(WinningBoard));
    person.Listen();
    const Json end = person.Hear(4010);
    EXPECT_EQ(end["winnerUid"], 1);
    EXPECT_EQ(end["winnerDeck"], WinningBoard);
}

TEST_F(StandinGameServer, PlaysForWhoDoesNot) {
    // The indicator is a red 5, so 5 and 57, the red 6 of both decks, are okeys. Seat 3 deals and
    // discards first; then the person in seat 0 makes the first draw from the pile, the wished 57.
    GameServer server({.deal = {.hand = {5}, .indicator = 4, .draws = {57}, .dealer = 3}});
    Person person(server.Port());
    SitDown(person);
    person.Await(4000);
    // His first draw is an okey, which is kept.
    Json draw;
    // His turn has to run out first, so Await gets more than its usual 30 seconds.
    do draw = person.Await(4002, 40);
    while (draw["uid"] != 1);
    EXPECT_EQ(draw["autoPlay"], true);
    // Hear, not Await: the discard has to arrive together with the draw, without more time
    // passing.
    const Json discard = person.Hear(4008);
    EXPECT_EQ(discard["isAutoMove"], true);
    EXPECT_EQ(draw["tile"]["tileId"], 57);
    EXPECT_NE(discard["tile"]["tileId"], 57);
    EXPECT_EQ(person.Await(2002, 200)["autoKick"], true);
}

TEST_F(StandinGameServer, SendsAwayWhoCannotPay) {
    GameServer server({.chips = 1000});
    Person person(server.Port());
    SitDown(person);
    Json sentAway;
    for (int games = 0; games < 40 && sentAway.is_null(); ++games) {
        const Json start = person.Await(4000);
        ASSERT_FALSE(start.is_null());
        OkeyPlayer(person, start).Play();
        // Two seconds are too short for the next deal, which comes at least 10 after a game. A
        // 4000 heard here would be dropped, and the next round would miss it.
        sentAway = person.Await(2002, 2);
    }
    EXPECT_EQ(sentAway["noChips"], true);
}

TEST_F(StandinGameServer, KeepsTheSeatOfWhoIsCut) {
    GameServer server;
    // These outlive the block, at whose end the person and his player are gone.
    Json before;
    Tiles hand;
    int pile = 0;
    {
        Person person(server.Port());
        SitDown(person);
        OkeyPlayer player(person, person.Await(4000));
        // Play(2) makes two moves and returns null when the third turn comes, so the line is cut
        // while it is his turn.
        ASSERT_TRUE(player.Play(2).is_null());
        hand = player.hand, pile = player.pile;
        server.Do(Fault::Close);
        person.Listen();
        EXPECT_TRUE(person.IsCut());
    }
    engine::clock.Advance(10);
    Person again(server.Port());
    EXPECT_EQ(again.SignIn()["error_code"], 0);
    const Json table = again.Hear(2001);
    EXPECT_EQ(table["tableInfo"]["state"], "GAME_STARTED");
    const Json& game = table["game"];
    // Ten seconds after the cut he has the same tiles, the pile is as high and it is still his
    // turn. The order of the tiles counts too: the player appends what he draws and erases what he
    // discards, as the server must.
    EXPECT_EQ(game["deck"]["tiles"], hand);
    EXPECT_EQ(game["stackCount"], pile);
    EXPECT_EQ(game["turnInfo"]["currentPlayerId"], 1);
    EXPECT_THAT(game["turnInfo"]["remainingTime"].get<int>(), testing::AnyOf(19, 20));
    EXPECT_EQ(table["players"].size(), 4u);
    // The 2001 carries the running game, so a new player can go on from it without a 4000.
    EXPECT_TRUE(OkeyPlayer(again, table).Play().is_object());
}

TEST_F(StandinGameServer, LetsPeopleMeet) {
    // Two computer players leave two seats at a table, one for each person.
    GameServer server({.computerPlayers = 2});
    Person ayse(server.Port(), 1), can(server.Port(), -5000), watcher(server.Port(), 3);
    const Json hers = SitDown(ayse), his = SitDown(can);
    EXPECT_EQ(hers["tableInfo"]["tableId"], his["tableInfo"]["tableId"]);
    ayse.Listen();
    EXPECT_EQ(ayse.Hear(2009)["player"]["uid"], -5000);
    // Her waiting moves the one clock for everybody, so the other has his 4000 as soon as he
    // listens.
    const Json start = ayse.Await(4000);
    can.Listen();
    EXPECT_NE(can.Hear(4000)["deck"], start["deck"]);

    watcher.SignIn();
    watcher.Say({{"command", 2012}, {"userId", "1"}});
    watcher.Listen();
    const Json seen = watcher.Hear(2001);
    // Who watches has position -1 and is shown no hand.
    EXPECT_EQ(seen["position"], -1);
    EXPECT_FALSE(seen["game"].contains("deck"));
    watcher.Ask({{"command", 1011}, {"message", "kolay gelsin"}});
    ayse.Listen();
    EXPECT_EQ(ayse.Hear(1011)["fromUser"]["position"], -1);

    can.Ask({{"command", 2002}, {"group", 0}});
    ayse.Listen();
    EXPECT_EQ(ayse.Hear(2008)["player"]["uid"], -5000);
    EXPECT_EQ(ayse.Hear(1986)["position"], his["position"]);
    // The second sign-in of one person ends the first.
    Person other(server.Port(), 1);
    other.SignIn();
    // The new line gets the table at once: the seat belongs to the person, not to the connection.
    EXPECT_FALSE(other.Hear(2001).is_null());
    ayse.Listen();
    EXPECT_FALSE(ayse.Hear(1990).is_null());
    EXPECT_TRUE(ayse.IsCut());
}

TEST_F(StandinGameServer, KeepsTheLineOfWhoOnlyListens) {
    GameServer server;
    Person player(server.Port(), 1), watcher(server.Port(), 3);
    SitDown(player);
    const Json start = player.Await(4000);
    watcher.SignIn();
    // From here until the game is over the watcher says nothing.
    watcher.Say({{"command", 2012}, {"userId", "1"}});
    const double begin = engine::clock.RealTime();
    EXPECT_TRUE(OkeyPlayer(player, start).Play().is_object());
    // A shorter game would prove little: a line without traffic is cut after 21 seconds, as
    // GoesWrongOnRequest shows. This one is sent the messages of the game.
    EXPECT_GT(engine::clock.RealTime() - begin, 30);
    watcher.Listen();
    EXPECT_FALSE(watcher.Hear(4010).is_null() || watcher.IsCut());
}

TEST_F(StandinGameServer, KnowsOnePersonOnEachLine) {
    GameServer server;
    Person first(server.Port(), 1), second(server.Port(), 1);
    first.SignIn();
    // The line now stands for 2 instead of 1, so the sign-in of 1 on the other line must leave it
    // alone.
    first.Ask({{"command", 1000}, {"uid", 2}});
    second.SignIn();
    first.Listen();
    EXPECT_TRUE(first.Hear(1990).is_null());
    EXPECT_FALSE(first.IsCut());
}

TEST_F(StandinGameServer, HoldsATournament) {
    DealWishes wishes = Winning;
    wishes.dealer = 0;
    GameServer server({.deal = wishes});
    Person person(server.Port());
    const Json room = person.SignIn()["trnRoomInfo"];
    const Json search{{"command", 5001}},
        join{{"command", 5000}, {"trnRoomId", room["trnRoomId"]}, {"paymentTypeId", 1}};
    EXPECT_NE(person.Ask(search)["error_code"], 0);
    EXPECT_EQ(person.Ask(join)["userTrnState"]["remLifeCount"], room["initLifeCount"]);
    // Joining costs 10,000 of the 1,000,000 chips.
    EXPECT_EQ(person.Hear(1020)["user"]["chips"], 990'000);
    // Each game needs a search of its own. The dealt hand wins at once, so one message from the
    // person ends it.
    for (int wins = 1; wins <= room["reqWinCount"]; ++wins) {
        EXPECT_EQ(person.Ask(search)["error_code"], 0);
        EXPECT_EQ(person.Await(5008)["matchedPlayers"].size(), 4u);
        EXPECT_EQ(person.Await(2001)["players"].size(), 4u);
        const Json start = person.Await(4000);
        person.Say({{"command", 2007},
                    {"lastThrown", start["deck"]["tiles"].back()},
                    {"board", WinningBoard},
                    {"gameId", start["gameId"]}});
        person.Listen();
        EXPECT_EQ(person.Hear(4010)["winnerUid"], 1);
        const Json state = person.Hear(5005)["userTrnState"];
        EXPECT_EQ(state["currentWinCount"], wins);
        // The prize can be claimed from the last needed win on, not before.
        EXPECT_EQ(state["needToClaimTrnWin"], wins == room["reqWinCount"]);
    }
    person.Say({{"command", 5007}});
    person.Listen();
    EXPECT_GE(person.Hear(1020)["user"]["chips"], 990'000 + room["bigPrizeForChipEnt"].get<int>());
    EXPECT_EQ(person.Hear(5005)["userTrnState"]["trnProgressCompleted"], true);

    // Who leaves loses a life; who has none left may buy some.
    EXPECT_EQ(person.Ask(join)["error_code"], 0);
    // With 3 lives the messages are 5005, 5005 and 5003, as the loss of the last one is told
    // differently. He waits for the deal so that a game is running when he leaves.
    for (int lives = room["initLifeCount"]; lives > 0; --lives) {
        person.Ask(search);
        person.Await(4000);
        person.Say({{"command", 2002}, {"group", 0}});
        person.Listen();
        EXPECT_EQ(person.Hear(lives == 1 ? 5003 : 5005)["error_code"], 0);
    }
    EXPECT_EQ(person.Ask(search)["error_code"], -6);
    EXPECT_EQ(
        person.Ask(
            {{"command", 5004}, {"lifeCountToBuy", 2}, {"rejectedByUser", false}, {"trnRoomId", 1}})["remLifeCount"],
        2);
    EXPECT_EQ(person.Ask(search)["error_code"], 0);
    EXPECT_EQ(person.Ask({{"command", 5002}})["error_code"], 0);
}

TEST_F(StandinGameServer, GoesWrongOnRequest) {
    GameServer server;
    Person person(server.Port());
    // One line signs in three times, and the reader has to find the same answer however the bytes
    // are cut or joined.
    for (const Fault fault : {Fault::ByteByByte, Fault::JoinedFrames, Fault::None}) {
        server.Do(fault);
        EXPECT_EQ(person.SignIn()["error_code"], 0);
    }
    server.Do(Fault::RefuseJoin);
    person.Say(QuickPlay);
    person.Listen();
    EXPECT_EQ(person.Hear(2001)["error_code"], 1);
    server.Do(Fault::BrokenFrame);
    // Listen still ends, because the answer to its ping is readable and comes after both broken
    // frames.
    person.Listen();
    EXPECT_EQ(person.Next(), "broken");
    EXPECT_EQ(person.Next(), "broken");

    server.Do(Fault::LatePings);
    const int heard = server.Heard(), sent = server.Sent();
    Person impatient(server.Port());
    // Say without Listen: the answer is held back until the clock moves, which this same thread
    // does below, so Listen would block.
    impatient.Say({{"command", 3010}});
    // The server has to have the ping before the clock moves, or the delay would start later.
    // Nothing is sent after 5 seconds, and one message after 6.
    ASSERT_TRUE(tests::WaitUntil([&] { return server.Heard() > heard; }));
    engine::clock.Advance(5);
    EXPECT_EQ(server.Sent(), sent);
    engine::clock.Advance(1);
    EXPECT_EQ(server.Sent(), sent + 1);
    server.Do(Fault::None);

    // Only 1000 and 1045 arrive.
    server.CloseAfter(2);
    person.SignIn();
    EXPECT_EQ(person.Next()->at("command"), 1045);
    EXPECT_TRUE(person.IsCut());
    Person quiet(server.Port());
    // Makes sure that the server knows the line before the 21 seconds of silence begin.
    quiet.Listen();
    engine::clock.Advance(21);
    quiet.Listen();
    EXPECT_TRUE(quiet.IsCut());
}

}    // namespace
