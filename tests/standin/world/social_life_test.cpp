#include <gmock/gmock.h>

#include "tests/standin/world/world_fixture.h"

namespace tests {
namespace {

using standin::Account;
using standin::Fault;
using standin::Outcome;

struct StandinSocialLife : WorldTest {
    // For a request that is answered under another command number, as OpenTable's 2000 is by 2001.
    static Json Tell(Person& person, const Json& message, int answer) {
        person.Say(message);
        person.Listen();
        return person.Hear(answer);
    }
    // For messages the person didn't ask for. The comma makes sure that Listen is over before Hear
    // looks.
    static Json News(Person& person, int command) { return person.Listen(), person.Hear(command); }
    // The id travels as decimal text, so a computer player's -5 becomes "-5".
    static Json About(int command, std::int64_t id) { return {{"command", command}, {"userId", std::to_string(id)}}; }
    static Json OpenTable(Person& person) { return Tell(person, {{"command", 2000}, {"bet", 1000}}, 2001); }
    static Json Enter(Person& person) {
        return person.Ask({{"command", 5000}, {"trnRoomId", 1048}, {"paymentTypeId", 1}});
    }

    // A 5001 with error_code 0 only accepts the request. The game itself begins with the 4000, and
    // waiting for it lets a caller decide the game straight afterwards.
    void StartTournamentGame(Person& person) {
        EXPECT_EQ(person.Ask({{"command", 5001}})["error_code"], 0);
        EXPECT_FALSE(person.Await(4000).is_null());
    }
    Json EndTournamentGame(Person& person, Outcome outcome) {
        world->Game().DecideGame(person.id, outcome);
        return person.Await(5005, 3)["userTrnState"];
    }
};

TEST_F(StandinSocialLife, FriendshipNeedsARequestAndABlockStopsEverything) {
    Open();
    const auto ayse = Connect(LogIn("one")), can = Connect(LogIn("two"));
    Json accept = About(3008, ayse->id), block = About(1102, ayse->id);
    accept["result"] = block["ban"] = 1;
    // Nobody has asked yet, so the acceptance gets no answer at all, not even an error code. The
    // same message succeeds below, once the 3006 has been sent.
    EXPECT_TRUE(can->Ask(accept).is_null());
    ayse->Ask(About(3006, can->id));
    EXPECT_EQ(can->Ask(accept)["user"]["uid"], ayse->id);
    // Both sides learn of the friendship: the one who accepts by the answer, the one who asked by
    // news that names the other.
    EXPECT_EQ(News(*ayse, 3008)["user"]["uid"], can->id);
    EXPECT_THAT(world->AccountOf(ayse->id).friends, testing::ElementsAre(can->id));

    can->Ask(block);
    // With a table open, the refusals below can only be put down to the block and not to a missing
    // table.
    OpenTable(*ayse);
    // The block works both ways. The blocked player can neither ask for friendship nor invite, and
    // the one who blocked can't join the other's table either.
    EXPECT_EQ(ayse->Ask(About(3006, can->id))["error_code"], -25);
    EXPECT_EQ(ayse->Ask(About(2005, can->id))["resultCode"], -25);
    EXPECT_EQ(Tell(*can, About(2012, ayse->id), 2001)["error_code"], -25);
    block["ban"] = 0;
    can->Ask(block);
    EXPECT_EQ(Tell(*can, About(2012, ayse->id), 2001)["error_code"], 0);
}

TEST_F(StandinSocialLife, AComputerPlayerAnswersAnInvitationAndAFriendRequestAtOnce) {
    auto options = standin::WorldOptions::Calm();
    // Without computer players of the lobby's own, a 2009 at this table comes from an invitation
    // and not from somebody who walked in.
    options.game.computerPlayers = 0;
    Open(options);
    const auto person = Connect(LogIn());
    OpenTable(*person);
    // Both messages go out before either answer is awaited, so the answers have to be told apart
    // by command number.
    person->Say(About(2005, -5));
    person->Ask(About(3006, -5));
    EXPECT_EQ(person->Await(2009, 3)["player"]["uid"], -5);
    EXPECT_EQ(person->Await(3008, 3)["result"], 1);

    // A refusing computer player still answers a friend request, with result 0, but an invitation
    // is refused by silence: no 2009 comes.
    world->Game().SetTemper(standin::Temper::Refusing);
    person->Ask(About(3006, -6));
    EXPECT_EQ(person->Await(3008, 3)["result"], 0);
    person->Ask(About(2005, -6));
    EXPECT_TRUE(person->Await(2009, 3).is_null());
}

TEST_F(StandinSocialLife, ALivelyLobbyChangesAndInvites) {
    // The braces ask for default options, where Open without an argument would give the calm ones.
    Open({});
    const auto person = Connect(LogIn());
    const Json before = Tell(*person, {{"command", 1001}, {"room", 1}}, 1005)["tableList"];
    Json invitation;
    // At most 400 steps of 5 seconds, so an invitation has 2000 seconds of the world's time to
    // come. The loop ends with the first one.
    for (int beats = 0; beats < 400 && invitation.is_null(); ++beats) {
        engine::clock.Advance(5);
        invitation = News(*person, 2005);
    }
    ASSERT_FALSE(invitation.is_null());
    EXPECT_NE(person->Ask({{"command", 1005}})["tableList"], before);
    const Json join = About(2012, invitation["invitingUser"]["uid"]);
    // Neither fault outlasts its join: after the codes 6 and 99 the same message, sent without a
    // new fault, leads to the inviting table.
    for (const auto& [fault, code] : {std::pair(Fault::NotEligible, 6), {Fault::TableGone, 99}}) {
        world->Game().Do(fault);
        EXPECT_EQ(Tell(*person, join, 2001)["error_code"], code);
    }
    EXPECT_EQ(Tell(*person, join, 2001)["tableInfo"]["tableId"], invitation["table"]["tableId"]);
}

TEST_F(StandinSocialLife, GiftsCostWhatTheCatalogueSaysAndCountForAnAchievement) {
    Open();
    // After the bet of 1000, 150 chips are left: enough for a tea at 100, too few for an ayran at
    // 200. With nine gifts sent, the next one is the tenth.
    world->ChangeEverybody([](Account& account) { account.chips = 1150, account.statistics.giftsSent = 9; });
    const auto person = Connect(LogIn());
    OpenTable(*person);
    // The giver is also the receiver, so one client sees the charge, the gift and the achievement.
    const auto gift = [&](int id) { return Json{{"command", 2011}, {"giftId", id}, {"receivers", {person->id}}}; };
    constexpr int tea = 2001, ayran = 2003;    // 100 and 200 chips; the bet takes 1000
    EXPECT_NE(person->Ask(gift(1))["error_code"], 0);
    EXPECT_EQ(person->Ask(gift(ayran))["error_code"], 1);
    // The one Listen inside Tell also brings the 2011 and the 1991, which is why Hear alone is
    // enough for them.
    EXPECT_EQ(Tell(*person, gift(tea), 1988)["chip"], -100);
    EXPECT_EQ(person->Hear(2011)["giftId"], tea);
    EXPECT_EQ(person->Hear(1991)["achievements"][0]["code"], 107);
    person->Ask(gift(tea));
    // Whatever becomes of the second tea, the achievement is booked once.
    EXPECT_EQ(world->Ledger("achievement").size(), 1u);
    EXPECT_EQ(person->Ask(About(1100, person->id))["user"]["achievements"][0]["code"], 107);
}

TEST_F(StandinSocialLife, AWinCountsInThisWeekAndThenInLastWeek) {
    Open();
    const Player player = LogIn();
    const auto person = Connect(player);
    world->Game().SetFullPot(600);
    // This 1045 came with the sign-in, so it needs no Listen. The next one, with the safe switched
    // on, is news.
    EXPECT_EQ(person->Hear(1045)["no_empty_safe"]["isActive"], false);
    EXPECT_EQ(News(*person, 1045)["no_empty_safe"]["isActive"], true);
    OpenTable(*person);
    // The outcome is fixed before the 4000 has come and has to hold until the 4010 names the
    // winner.
    world->Game().DecideGame(player.id, Outcome::Win);
    EXPECT_EQ(person->Await(4000, 60)["safeChips"], 2500);
    EXPECT_EQ(person->Await(4010, 3)["winnerUid"], player.id);

    // Looks for the player only in the last place of the chip board. Anybody else there counts as
    // a score of 0 for the player.
    const auto ownScore = [&](int command) {
        const Json boards = person->Ask({{"command", command}});
        EXPECT_GT(boards["until"], engine::clock.UnixMilliseconds());
        const Json& last = boards["leaderboards"]["CHIP"].back();
        return last["uid"] == player.id ? last["score"] : Json(0);
    };
    EXPECT_EQ(ownScore(1050), 4000);
    EXPECT_EQ(ownScore(1060), 0);
    // Seven days lead to the same hour of the same weekday, so whatever day the clock shows, it is
    // exactly one week later and the 4000 moves from board 1050 to board 1060.
    engine::clock.SetUtcNow(engine::clock.UtcNow() + engine::TimeSpan::FromDays(7));
    EXPECT_EQ(ownScore(1050), 0);
    EXPECT_EQ(ownScore(1060), 4000);
}

TEST_F(StandinSocialLife, LastWeeksWinnersStayWhoeverComesAndAfterANewStart) {
    // Equal boards fall together in the set, so a size of 1 at the end means that both looks under
    // both seeds saw the same text.
    std::set<std::string> boards;
    for (const int seed : {1, 2}) {
        standin::WorldOptions options;
        options.game.seed = seed;
        // Replaces the world of the round before, whose person is already gone, since it lives
        // inside the loop body.
        Open(options);
        const auto person = Connect(LogIn());
        const auto look = [&] { boards.insert(person->Ask({{"command", 1060}})["leaderboards"].dump()); };
        look();
        for (int beats = 0; beats < 400; ++beats) {    // in which the lively rooms call more computer players
            engine::clock.Advance(5);
            person->Listen();
        }
        look();
    }
    EXPECT_EQ(boards.size(), 1u);
    // Boards that were merely empty would be equal too, so a hundredth rank has to be there.
    EXPECT_THAT(*boards.begin(), testing::HasSubstr(R"("rank":100)"));
}

TEST_F(StandinSocialLife, ATournamentEndsUnderItsPlayers) {
    auto options = standin::WorldOptions::Calm();
    options.game.tournament = {.seconds = 1000, .pause = 10, .mostRuns = 1};
    Open(options);
    const Player away = LogIn("one");
    // The connection is a temporary that ends with this statement, so this player has entered but
    // is away when the tournament ends.
    Enter(*Connect(away));
    const auto playing = Connect(LogIn("two"));
    Enter(*playing);
    StartTournamentGame(*playing);

    // The end comes in the middle of a game. That game may still be played out, and its result
    // closes the run, but a new entry is refused with -1.
    world->Game().EndTournament();
    EXPECT_EQ(News(*playing, 5010)["trnRoomInfo"]["active"], false);
    EXPECT_EQ(EndTournamentGame(*playing, Outcome::Win)["trnProgressCompleted"], true);
    EXPECT_EQ(Enter(*playing)["error_code"], -1);
    Person back(world->Game().Port(), away.id);
    // The expired run is reported at the first sign-in after the end and not again at the second.
    EXPECT_EQ(back.SignIn(away.hash, away.device)["userExpiredTrnState"]["remLifeCount"], 3);
    EXPECT_FALSE(back.SignIn(away.hash, away.device).contains("userExpiredTrnState"));

    EXPECT_EQ(playing->Await(5010, 10)["notifTypeId"], 1);
    EXPECT_EQ(Enter(*playing)["error_code"], 0);
    world->Game().Do(Fault::NoOpponents);
    playing->Ask({{"command", 5001}});
    // The request's own answer has already been taken by Ask. That no opponents were found arrives
    // later, as another 5001.
    EXPECT_EQ(playing->Await(5001, 6)["error_code"], -9);
    // Without its run the player would have to begin a second one in this tournament, and mostRuns
    // allows one.
    world->ChangeAccount(playing->id, [](Account& account) { account.run.reset(); });
    EXPECT_EQ(Enter(*playing)["error_code"], -10);
}

TEST_F(StandinSocialLife, OffersAreRepeatedAtSignIn) {
    Open();
    const Player player = LogIn();
    const auto person = Connect(player);
    Enter(*person);
    // With one life left, a single loss brings the count to 0, where offers are made.
    world->ChangeAccount(player.id, [](Account& account) { account.run->lives = 1; });
    StartTournamentGame(*person);
    EXPECT_EQ(EndTournamentGame(*person, Outcome::Loss)["remLifeCount"], 0);

    Person again(world->Game().Port(), player.id);
    // The sign-in is written out because the 5003 with the offers is wanted first. The 1000 is
    // then read from what the same Listen took in.
    const Json signIn{{"command", 1000}, {"uid", player.id}, {"secret", player.hash}, {"deviceId", player.device}};
    EXPECT_EQ(Tell(again, signIn, 5003)["offers"].size(), 2u);
    EXPECT_EQ(again.Hear(1000)["userTrnState"]["remLifeCount"], 0);
}

TEST_F(StandinSocialLife, ABanSilencesOrShutsOut) {
    Open();
    const Player player = LogIn();
    const auto person = Connect(player);
    OpenTable(*person);
    world->Game().SetBan(player.id, standin::Ban::Chat);
    // A chat ban swallows the message without an answer, while a permanent one announces itself,
    // cuts the line and leaves a later sign-in unanswered.
    EXPECT_TRUE(person->Ask({{"command", 1011}, {"message", "selam"}}).is_null());
    world->Game().SetBan(player.id, standin::Ban::Permanent);
    EXPECT_EQ(News(*person, 1984)["messageKey"], "permanent_ban");
    EXPECT_TRUE(person->IsCut());
    EXPECT_TRUE(Person(world->Game().Port(), player.id).SignIn(player.hash, player.device).is_null());
}

}    // namespace
}    // namespace tests
