// What the server tells of a table, from sitting down to leaving, and what the table's model makes of it.
#include "engine/async/main_thread.h"
#include "lobby/invitations/IInviteTableService.h"
#include "lobby/models/SettingsModel.h"
#include "server_link/responses/MembershipResponses.h"
#include "shell/audio/IAudioController.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/prefs/BinaryPrefs.h"
#include "shell/screens/ThemeModel.h"
#include "social/models/FriendsManager.h"
#include "social/models/LeaderboardCategories.h"
#include "store/models/TimeBonusModel.h"
#include "store/time_bonus/TimeBonusManager.h"
#include "table/model/ChatMessageModel.h"
#include "table/model/InfoBarModel.h"
#include "table/model/ServerConfigModel.h"
#include "tests/server_link/responses/world.h"
#include "tests/support/fakes/ads.h"
#include "tests/support/fakes/audio.h"
#include "tests/support/fakes/context.h"
#include "tests/support/fakes/gifts.h"
#include "tests/support/fakes/log_lines.h"
#include "tests/support/fakes/profiles.h"
#include "web_api/models/SessionModel.h"

using namespace Tessaro;

namespace {

// The text in more is pasted in before the closing brace, so it has to start with a comma, as in
// ,"giftId":7. Everyone made here brings 378830320 chips, and changes to the others' balances
// count from that number.
std::string Player(int uid, int position, const std::string& more = "") {
    return R"({"uid":)" + std::to_string(uid) + R"(,"name":"P)" + std::to_string(uid) +
           R"(","userType":5,"status":13,"statusVisibility":1,"userStats":{"trnJC":66,"trnWC":0,"trnWCChip":0,"trnWCDiamond":0,)"
           R"("dailyBonusAbuseCount":2},"crownVisibility":true,"level":8,"chips":378830320,"exp":98,"position":)" +
           std::to_string(position) + more + "}";
}
// The id 5000000000 doesn't fit into 32 bits, so a narrower integer anywhere between message and
// model would show in the first test. The roomId stands beside tableInfo, not in it, and its 13 is
// what the tournament's RoomId is held against later.
const std::string table =
    R"("tableInfo":{"tableId":5000000000,"bet":250,"safe":900,"state":"OPEN","dealer":0,"isDouble":true},"roomId":13)";
// A bonusType is one more than the stage it leads to: 2 is expected as CurrentStage 1. The 90500
// reads as 90, the rest of the division by a thousand being dropped.
const std::string bonus = R"("timeBonus":{"bonusType":2,"remainingTimeToCollect":90500,"isReadyToCollect":true})";
// Number 40 has position 0 like player 1, but comes in the list of spectators, and that list
// decides: the tests expect 40 among the spectators and [1] as the players. With game null nothing
// is running yet.
const std::string joined = R"({"command":2001,"command_name":"SERVER_JOIN_TABLE","error_code":0,"players":[)" +
                           Player(1, 0) + R"(],"spectators":[)" + Player(40, 0) + R"(],"owner":)" + Player(1, 0) +
                           R"(,"position":0,"game":null,)" + table + "," + bonus + "}";
// The dealer is named by id, not by seat, so -3 must have joined before this arrives. The hand is
// three tiles only, short enough to follow by eye. The table's safe is expected to become 70, from
// safeChips, and not the 0 of the nested safeChip.
const std::string dealt =
    R"({"command":4000,"command_name":"CLIENT_GAME_START","error_code":0,"stackCount":48,"deck":{"tiles":[0,52,13]},)"
    R"("dealer":-3,"gosterge":87,"safeChips":70,"safeUsers":{"dealers":[],"safeChip":0},"gameId":8})";
// A position of -1 makes the newcomer a spectator: Joins(50, -1) brings "watches 50" and no
// player.
std::string Joins(int uid, int position, const std::string& more = "") {
    return R"({"command":2009,"command_name":"CLIENT_TABLE_USER_JOINED","error_code":0,"player":)" +
           Player(uid, position, more) + "}";
}

struct Invitations : IInviteTableService {
    std::vector<InviteTablePlayer> players;
    // Replaces the whole list, so a test can tell a call with an empty list, which would leave no
    // players, from no call at all, which leaves the earlier ones.
    void SetInviteRoomPlayers(const std::vector<InviteTablePlayer>& inRoom) override { players = inRoom; }
};

// Seats the user with id 1 at a table of models and fakes, and listens to what they raise. The
// members below are made before the constructor's body runs, so each event exists by the time Hear
// subscribes to it, and the models are registered before the first message of a test.
struct TableAnswers : tests::World {
    TableAnswers() {
        // This makes Player(1, ...) the person at this device: ownership, hand, turn and own chips
        // in the tests all hang on the ids being equal.
        user->UserId = "1";
        // Gift 7 is the one gift known here. The tests use 8 and 99 as unknown ones, until
        // AroundTheTable adds 8.
        gifts->gifts[7].ImageName = "tea";
        Hear("start", model->GameStart);
        Hear("chips", model->ChipUpdate, "user, balance");
        Hear("turn", model->OnTurnChanged);
        Hear("double", model->OnGoingDouble, "isMe, user");
        Hear("throw", model->OnThrowTile, "tile, next, auto");
        Hear("pick", model->OnPickTile, "fromPile, tile, user, auto");
        Hear("illegal", model->OnIllegalState);
        Hear("lost", model->OnForcedReconnect);
        Hear("player", model->OnPlayerJoined);
        Hear("join", model->OnJoinTable);
        Hear("join error", model->OnJoinTableError);
        Hear("left", model->OnPlayerLeft);
        Hear("watches", model->OnSpectatorJoined);
        Hear("can start", model->OnPlayersChange);
        Hear("return", model->OnReturnToRoom);
        Hear("ending", model->OnGameEnd);
        Hear("starting", model->OnGameStarting);
        Hear("playing", model->OnGamePlaying);
        Hear("trump", model->OnTrumpShowed);
        Hear("sit", model->OnSitTable);
        Hear("leave room", model->OnLeaveRoom);
        Hear("create", model->OnCreateTable);
        Hear("my chips", user->OnChipChanged, "amount, reason");
        Hear("level", user->LevelUp, "level, prize");
        Hear("sound", audio->PlaySfxCalled);
        Hear("switch", transitions->SwitchCalled);
    }
    // Leaves 1, -1, -2 and -3 on seats 0 to 3, the hand [0 52 13], 48 tiles in the pile and the
    // turn with -3 on seat 3. The joins have to come before the deal, which names its dealer by
    // id. The last call throws the events of all this away, so that a test hears only its own.
    void SitDown() {
        Receive(joined);
        for (const int bot : {1, 2, 3}) Receive(Joins(-bot, bot));
        Receive(dealt);
        Heard();
    }

    const std::shared_ptr<ActiveGameModel> model = Add<ActiveGameModel>();
    const std::shared_ptr<UserModel> user = Add<UserModel>();
    const std::shared_ptr<SessionModel> session = Add<SessionModel>();
    const std::shared_ptr<ThemeModel> theme = Add<ThemeModel>();
    const std::shared_ptr<LeaderboardCategories> boards = Add<LeaderboardCategories>();
    const std::shared_ptr<fakes::Audio> audio = Add<IAudioController, fakes::Audio>();
    const std::shared_ptr<fakes::Transitions> transitions = Add<ITransitionManager, fakes::Transitions>();
    const std::shared_ptr<fakes::Gifts> gifts = Add<IGiftInfoProvider, fakes::Gifts>();
    const std::shared_ptr<fakes::InterstitialAds> ads = Add<IInterstitialAdService, fakes::InterstitialAds>();
    const std::shared_ptr<tests::Pictures> pictures = Add<IFacebookService, tests::Pictures>();
    const std::shared_ptr<TimeBonusModel> timeBonus = AddMade<TimeBonusModel>(TimeBonusManager::MakeModel());
};

// Plays one table from joining to leaving. Each step starts from what the steps before it left, so
// moving or dropping one changes the expectations of those that follow.
TEST_F(TableAnswers, BringTheModelInLineFromTheSeatToTheRoom) {
    const auto& m = *model;
    // The hand shows how steps hang together: [0 52 13] gains 93 from seat 3's discards, then
    // loses 0, and is [52 13 93]. A pick that leaves stackCount at 48 came from the discards, one
    // with 47 from the pile. Chips count from two places: -50 turns the 378830320 of -2 into
    // 378830270, while 500 for player 1 is added to the user's own 0 and gives 500. After the
    // return to the room, another player leaving and a second leave answer raise nothing.
    Follow({
        {joined, "starting, join",
         [&] {
             // Remaining and passed time make up a whole of 600 here: 90 are left, so 510 have
             // passed. The bonus is claimable because the message says it's ready, although time
             // remains.
             return VALUES(m.GetPlayers(), m.CurrentTableId, m.GameCost, m.SafeChip, m.RoomId, m.DealerPosition,
                           m.IsPair, m.AmITableOwner, m.AmIInTable, timeBonus->CurrentStage, timeBonus->RemainingTime,
                           timeBonus->PassedTime, timeBonus->CanClaim);
         },
         "[1], 5000000000, 250, 900, 13, 0, true, true, true, 1, 90, 510, true"},
        {Joins(-1, 1), "player -1, can start false",
         [&] { return VALUES(m.GetPlayers(), m.GetPlayers()[1]->LoyaltyVisibility); }, "[1 -1], true"},
        {Joins(-2, 2), "player -2, can start false"},
        {Joins(50, -1), "watches 50"},
        {R"({"command":1986,"command_name":"CLIENT_BOT_ENTERED","error_code":0,"botId":-3,"position":3})",
         "player -3, can start true",
         [&] { return VALUES(m.GetPlayers(), m.GetPlayers()[3]->UserName, m.GetPlayers()[3]->IsBot); },
         "[1 -1 -2 -3], Bilgisayar, true"},
        {dealt, "playing, start",
         [&] {
             // The turn is on seat 3 because the dealer, -3, sits there. AmIDraw is false as
             // somebody else begins. The two counters are each at 1, so one deal counts as one
             // game for the session and for the ads.
             return VALUES(m.TileIds, m.Trump, m.PileCount, m.GameId, m.SafeChip, m.CurrentPlayingPosition(), m.AmIDraw,
                           session->GameCountInSession, ads->gameStarts);
         },
         "[0 52 13], 87, 48, 8, 70, 3, false, 1, 1"},
        {R"({"command":2014,"error_code":0,"userId":1})", "trump 0"},
        {R"({"command":1989,"error_code":0,"userId":-2})", "trump 2"},
        {R"({"command":4008,"command_name":"SERVER_THROW_TILE","error_code":0,"tile":{"command":0,"tileId":93},"isAutoMove":true,"nextUser":1,"gameId":8})",
         "throw tile=93 next=1 auto=true, turn 1, sound 8", [&] { return VALUES(m.StackTileIds, m.IsMyTurn()); },
         "[[] [] [] [93]], true"},
        {R"({"command":4002,"command_name":"SERVER_PICK_TILE","error_code":0,"uid":1,"tile":{"command":0,"tileId":93},"stackCount":48,"autoPlay":true})",
         "pick fromPile=false tile=93 user=1 auto=true",
         [&] { return VALUES(m.TileIds, m.StackTileIds[3], m.AmIDraw); }, "[0 52 13 93], [], true"},
        {R"({"command":2013,"command_name":"SERVER_GO_DOUBLE","error_code":0,"userId":1})", "double isMe=true user=1"},
        {R"({"command":2013,"error_code":0,"userId":-2})", "double isMe=false user=-2",
         [&] { return VALUES(m.AmIGoingDouble); }, "true"},
        {R"({"command":4008,"error_code":0,"tile":{"command":0,"tileId":0},"isAutoMove":false,"nextUser":-1})",
         "throw tile=0 next=-1 auto=false, turn -1, sound 8"},
        {R"({"command":4002,"error_code":0,"uid":-1,"stackCount":47,"autoPlay":true})",
         "pick fromPile=true tile=-1 user=-1 auto=false", [&] { return VALUES(m.PileCount, m.TileIds, m.AmIDraw); },
         "47, [52 13 93], false"},
        {R"({"command":1988,"eventType":4,"chip":-50,"userId":-2,"level":0})", "chips user=-2 balance=378830270",
         [&] { return VALUES(user->Chips); }, "0"},
        {R"({"command":1988,"eventType":17,"chip":500,"userId":1,"level":9})",
         "chips user=1 balance=500, my chips amount=500 reason=17, level level=9 prize=500",
         [&] { return VALUES(user->Chips, user->Level); }, "500, 9"},
        {R"({"command":4010,"command_name":"CLIENT_GAME_END","error_code":0,"winnerDeck":[[1,2,3],[4,17,30]],"lastThrown":5,"winnerUid":-2,"secondWinner":-3,)"
         R"("winAmount":1000,"safeAmount":70,"winSafe":false,"newDealer":1,"players":[{"experience":{"uid":-2,"name":"P-2","chips":77,"level":9}},{},)"
         R"({"experience":{"uid":-3,"name":"Ayşe"}}]})",
         "ending",
         [&] {
             // The winners are looked up among those who sat at the table: -3 keeps the name
             // Bilgisayar from its seat, though the message calls it Ayşe. It stays in Winners
             // after it has gone from the players. The empty object in the message's list is
             // passed over, and -2 takes over the 77 chips sent for it.
             return VALUES(m.LastWinnerName, user->LastGameStatus, m.LastEndGameData->Winners,
                           m.LastEndGameData->Winners.back()->UserName, m.LastEndGameData->WinnerTileIds,
                           m.GetPlayers(), m.GetPlayers()[2]->Chips, m.SafeChip, m.IsGameActive);
         },
         "P-2, 2, [-2 -3], Bilgisayar, [[1 2 3] [4 17 30]], [1 -1 -2], 77, 70, false"},
        {R"({"command":2008,"command_name":"CLIENT_TABLE_USER_LEFT","error_code":0,"player":)" + Player(-1, 1) +
             R"(,"owner":)" + Player(-2, 2) + "}",
         "left -1", [&] { return VALUES(m.GetPlayers(), m.AmITableOwner, m.DealerPosition); }, "[1 -2], false, 2"},
        {R"({"command":2010,"command_name":"SERVER_SIT_TABLE","error_code":3,"tableId":510,"position":3})", "sit 3",
         nullptr, ""},
        {R"({"command":2002,"command_name":"SERVER_LEAVE_TABLE","error_code":0,"autoKick":true,"noChips":true,"gameId":0})",
         "return", [&] { return VALUES(m.GetPlayers(), m.AmIInTable, m.KickReason); }, "[], false, 0"},
        {R"({"command":2008,"error_code":0,"player":)" + Player(-2, 2) + "}", ""},
        {R"({"command":2002,"error_code":0,"noChips":true})", "", [&] { return VALUES(m.KickReason); }, "0"},
        {R"({"command":2000,"error_code":4})", "create 4"},
        {R"({"command":2001,"error_code":5})", "join error 5", [&] { return VALUES(m.AmIInTable); }, "false"},
        {R"({"command":1002,"error_code":1})", ""},
        {R"({"command":1002,"error_code":0})", "leave room"},
    });
}

// Joining a table whose game is under way has to restore everything that earlier moves would have
// built up: hand, discards, pile, time left and the choice to go double.
TEST_F(TableAnswers, PutAPlayerBackIntoARunningGame) {
    // The history is uneven on purpose: null for the second seat must read as an empty stack, and
    // the fifth list, [99], has no seat and is dropped, which leaves [[20 21] [] [22] []]. The -5
    // appears in userPileCount alone and must still become a player.
    const std::string game =
        R"("game":{"turnInfo":{"remainingTime":12,"currentPlayerId":1},"gosterge":87,"stackCount":30,"gameId":9,"deck":{"tiles":[1,2,3,4,5,6,7,8,9,10,11,12,13,14,15]},)"
        R"("tileHistory":{"tiles":[[20,21],null,[22],[],[99]]},"userPileCount":[{"uid":1,"count":3},{"uid":60},{"uid":-5}]})";
    // The players come in the wrong order and with a null among them; the model is to hold them by
    // seat, 1 before 60. The position given here is the user's own, and -1 means that they only
    // watch.
    const auto rejoin = [&](int position) {
        return R"({"command":2001,"error_code":0,"players":[)" + Player(60, 1) + "," +
               Player(1, 0, R"(,"goingDouble":true)") + R"(,null],"spectators":[],"owner":)" + Player(60, 1) +
               R"(,"position":)" + std::to_string(position) + "," + game + "," + table + "}";
    };
    // The tournament's RoomId equals the 13 in the table's message, and this match is what makes
    // GameType 1 instead of 0.
    const auto tournament = std::make_shared<TournamentUserModel>();
    tournament->RoomId = 13;
    user->SetActiveTournamentState(tournament);
    Receive(rejoin(0));
    EXPECT_EQ(VALUES(model->GetPlayers(), model->StackTileIds, model->PileCount, model->TimeLeftTurnForReconnect,
                     model->AmIDraw, model->AmIGoingDouble, model->IsReconnectAndGameActive(), model->SourceValue(),
                     model->GameType),
              "[1 60 -5], [[20 21] [] [22] []], 30, 12, true, true, true, reconnect, 1");

    // The game type is the tournament's before the deal, too, and doesn't stay at the next table.
    auto gameType = ActiveGameModel::GameMode::Default;
    // Copies the type while the event is being raised. If the model set it only after
    // OnGameStarting, listeners would still see the old one, and a check made after Receive
    // wouldn't notice.
    const auto onStarting = model->OnGameStarting.Subscribe([&] { gameType = model->GameType; });
    Receive(joined);
    EXPECT_EQ(gameType, ActiveGameModel::GameMode::Tournament);
    // With 14 against the table's 13 the next join is an ordinary one again. It also has to clear
    // what the last table left: 60 and -5 are gone, and so is going double.
    tournament->RoomId = 14;
    Receive(joined);
    EXPECT_EQ(VALUES(model->GameType, model->GetSpectators(), model->GetPlayers(), model->AmIGoingDouble,
                     model->SourceValue()),
              "0, [40], [1], false, reconnect");

    // Without the reset the source would still say "reconnect" from before. Position -1 then comes
    // with the same running game, yet it's no return to a seat, so the source stays "lobby".
    model->Reset();
    model->SetSource("lobby");
    Receive(rejoin(-1));
    EXPECT_EQ(VALUES(model->IsReconnect, model->SourceValue()), "false, lobby");
}

// The list of players has only number 1, while turn and dealer name -2 and -1. These have to get
// their seats from userPileCount before turn and dealer are looked up, or neither id would lead to
// a seat. There is no error_code either, which counts as success.
TEST_F(TableAnswers, GiveTurnAndDealToComputerPlayersWhomOnlyTheGameNames) {
    Receive(R"({"command":2001,"players":[)" + Player(1, 0) +
            R"(],"tableInfo":{"state":"GAME_STARTED","dealer":-1},"game":{"turnInfo":{"currentPlayerId":-2},)"
            R"("userPileCount":[{"uid":1},{"uid":-1},{"uid":-2},{"uid":-3}]}})");
    EXPECT_EQ(model->CurrentPlayingPosition(), 2);
    EXPECT_EQ(model->DealerPosition, 1);
}

// A refusal carries the fields of a move, and none of them may be applied: the pile stays at 48
// though the message says 0, the hand keeps its three tiles, and nobody goes double. The model is
// marked as reconnecting instead. Of these five refusals two raise the illegal event.
TEST_F(TableAnswers, RefusedMovesRebuildTheTable) {
    SitDown();
    Receive(R"({"command":4002,"error_code":1,"uid":1,"stackCount":0})");
    Receive(R"({"command":4008,"error_code":1,"tile":{"tileId":5},"nextUser":-1})");
    Receive(R"({"command":2013,"error_code":1,"userId":1})");
    Receive(R"({"command":2014,"error_code":1,"userId":1})");
    // An answer that changes nothing the test looks at must still give its response back, not
    // null.
    EXPECT_TRUE(Receive(R"({"command":2007,"error_code":3})"));
    EXPECT_EQ(Heard(), "illegal, illegal");
    EXPECT_EQ(VALUES(model->PileCount, model->TileIds, model->IsReconnect, model->AmIGoingDouble),
              "48, [0 52 13], true, false");

    // A refused leave switches the screen but doesn't count as leaving: there is no "return", and
    // noChips isn't taken as a reason for a kick.
    Receive(R"({"command":2002,"error_code":9,"noChips":true})");
    EXPECT_EQ(Heard(), "switch 2");
    EXPECT_EQ(model->KickReason, KickReason::None);
}

// A move that contradicts the model means that a message was lost or came twice. It must change
// nothing and raise only OnForcedReconnect, with the reason as its text.
TEST_F(TableAnswers, AMoveThatDoesNotFitAsksTheServerHowThingsAre) {
    const auto draws = [](int uid) {
        return R"({"command":4002,"stackCount":47,"tile":{"tileId":9},"uid":)" + std::to_string(uid) + "}";
    };
    const auto discards = [](int tile, int next) {
        return R"({"command":4008,"tile":{"tileId":)" + std::to_string(tile) + R"(},"nextUser":)" +
               std::to_string(next) + "}";
    };
    // Read after a rejected move, this shows that hand, discards, pile and turn are as they were.
    const auto look = [&] {
        return VALUES(model->TileIds.size(), model->StackTileIds, model->PileCount, model->CurrentPlayingPosition());
    };
    SitDown();
    // Eleven tiles numbered 20 fill the dealt three up to 14, so that a draw makes 15 and a
    // discard 14 again. Neither 77 nor 9 is among them: 77 can't be thrown, and 9 only once it has
    // been drawn.
    model->TileIds.resize(14, 20);
    // The turn goes from seat 3 to 0 with the first good discard and on to 1 with the second.
    // Between them the pile drops once, from 48 to 47, for the one draw that is accepted. Each
    // good move is sent again right after it, and the repeat is caught since the turn or the draw
    // it brings is there already.
    Follow({
        {draws(1), "lost PickTile is about 1, whose turn it isn't"},    // the discard before it never came
        {draws(999), "lost PickTile is about 999, who has no seat"},
        {Joins(1, 2), "lost PlayerJoinTable moves the player to another seat during a game",
         [&] { return VALUES(model->MyPosition); }, "0"},
        {discards(93, 40), "lost ThrowTile gives the turn to 40, who only watches", look, "14, [[] [] [] []], 48, 3"},
        {discards(93, 1), "throw tile=93 next=1 auto=false, turn 1, sound 8"},
        {discards(93, 1), "lost ThrowTile gives the turn to 1, who has it already"},
        {draws(1), "pick fromPile=true tile=9 user=1 auto=false"},
        {draws(1), "lost PickTile is about the player, who has drawn already"},
        {discards(77, -1), "lost ThrowTile takes tile 77, which the player doesn't have", look,
         "15, [[] [] [] [93]], 47, 0"},
        {discards(9, -1), "throw tile=9 next=-1 auto=false, turn -1, sound 8"},
        {discards(9, -1), "lost ThrowTile gives the turn to -1, who has it already", look,
         "14, [[9] [] [] [93]], 47, 1"},
    });
}

// A missing list of tiles isn't an empty one: taking it as such would leave the player with no
// hand in the middle of a game.
TEST_F(TableAnswers, ADealWithoutTilesLeavesTheHand) {
    SitDown();
    Receive(R"({"command":4000,"deck":{}})");
    EXPECT_EQ(VALUES(model->TileIds), "[0 52 13]");
}

TEST_F(TableAnswers, ChipsStopAtTheLargestNumber) {
    SitDown();
    // The user starts from 0, so the first message reaches the largest 64-bit number exactly.
    // Adding the second would overflow a signed integer, which C++ leaves undefined, so the sum
    // has to stop there, for the user and for the seat alike.
    for (int i = 0; i < 2; ++i) Receive(R"({"command":1988,"chip":9223372036854775807,"userId":1})");
    EXPECT_EQ(VALUES(user->Chips, model->GetMyTablePlayer()->Chips), "9223372036854775807, 9223372036854775807");
}

TEST_F(TableAnswers, AnyBalanceReadsAtTheEndOfAGame) {
    SitDown();
    // This number has no exact double, so it survives only if the balance is read as an integer
    // all the way. The message also lacks the winner's tiles, the amounts and the new dealer, and
    // the game has to end all the same.
    Receive(R"({"command":4010,"winnerUid":1,"players":[{"experience":{"uid":1,"chips":9223372036854775807}}]})");
    EXPECT_EQ(Heard(), "ending");
    EXPECT_EQ(model->GetMyTablePlayer()->Chips, INT64_MAX);
}

// The first message arrives while there is no info bar, which must do no harm. The second has to
// find the bar, so a failed search may not be remembered from the first.
TEST_F(TableAnswers, FindWhatTheTableRegistersAfterTheirFirstMessage) {
    const std::string won = R"({"command":1991,"resultCode":0,"achievements":[{"code":3}]})";
    Add<IAchievementInfoProvider, fakes::Achievements>()->achievements = {
        {.Description = "", .Id = 3, .ImageName = "", .Title = "Usta"}};
    Receive(won);
    const auto infoBar = Add<InfoBarModel>();
    Receive(won);
    EXPECT_EQ(infoBar->GetCurrentMessage(), "Yeni başarı: Usta");
}

// Gifts are put on players by work posted to the main thread, not while the message is read. Until
// the test runs that work, even a known gift is absent.
TEST_F(TableAnswers, GiftsComeLater) {
    const auto gift = [&](int seat) {
        return model->GetPlayers()[seat]->CurrentGift ? model->GetPlayers()[seat]->CurrentGift->ImageName : "";
    };
    const auto log = fakes::LogLines::Listen();
    Receive(joined);
    Receive(Joins(-1, 1, R"(,"giftId":7)"));
    Receive(Joins(-2, 2, R"(,"giftId":8)"));
    // The theme gives a gift to those who sit down while it's active: -3 brings no giftId and gets
    // tea. Player 1, seated before, goes without.
    theme->SetActiveTheme(ThemeType::Ramazan);
    Receive(Joins(-3, 3));
    // The event belongs to the player, so it can be heard only after -1 has joined. That is early
    // enough, as the gift is still waiting. The call after this drops the events of the joins.
    Hear("gift", model->GetPlayers()[1]->OnGiftSet);
    Heard();
    EXPECT_EQ(gift(1), "");
    engine::mainThread.RunPosted();
    // Empty names keep their place between the commas: seat 0 has no gift, and the 8 of seat 2 is
    // unknown, which leaves the one line in the log.
    EXPECT_EQ(VALUES(gift(0), gift(1), gift(2), gift(3)), ", tea, , tea");
    EXPECT_EQ(Heard(), "gift");
    EXPECT_THAT(log->lines, testing::ElementsAre("Error: A gift isn't shown: There is no such gift."));
}

TEST_F(TableAnswers, TheChestTakesOnlyStagesItHas) {
    // The stage is bonusType less one, so 6 gives 5, the last. A 0 gives -1 and marks the chest
    // completed. With 7 and -1 the stage stays at the 3 set before.
    for (const auto& [type, expected] : std::map<std::string, std::string>{
             {"7", "3, false"}, {"-1", "3, false"}, {"0", "-1, true"}, {"6", "5, false"}}) {
        // Both are set anew for each type, as the 0 leaves the chest completed and would spoil the
        // rounds after it.
        timeBonus->CurrentStage = 3;
        timeBonus->IsCompleted = false;
        Receive(R"({"command":2001,"error_code":0,"tableInfo":{},"timeBonus":{"bonusType":)" + type + "}}");
        EXPECT_EQ(VALUES(timeBonus->CurrentStage, timeBonus->IsCompleted), expected) << type;
    }
    EXPECT_TRUE(JoinTable::IsValidError(99));
    EXPECT_FALSE(JoinTable::IsValidError(2) || JoinTable::IsValidError(0));
}

// Adds what surrounds a game, such as chat, friends, achievements and settings, and starts each
// test with the cards of SitDown already dealt. Sitting down comes last in the constructor, so its
// messages find these services registered and its events are cleared away.
struct AroundTheTable : TableAnswers {
    AroundTheTable() {
        settings->IsChatActive = true;
        user->CurrentContext = ContextType::Game;
        // As an emotion, 8 is sent and announced by name but doesn't replace the gift that a
        // player has.
        gifts->gifts[8] = {.Category = GiftCategory::Emotions, .Id = 8, .ImageName = "kiss", .Title = "", .Price = 0};
        // The braces are there to show that a title, like the "hi {0}" in the chat, is shown as it
        // is and not filled in as a pattern.
        achievements->achievements = {{.Description = "", .Id = 3, .ImageName = "", .Title = "{0} wins"}};
        friends->UpdateBlockStatus("-2", true);
        Hear("chat", chat->OnMessageReceived);
        Hear("gift", model->OnGiftSent, "from, to, emotion");
        Hear("gift error", model->OnGiftSentError);
        Hear("info", infoBar->OnMessageShow);
        Hear("claimed", timeBonus->OnClaimed);
        Hear("config", config->OnConfigChanged);
        SitDown();
    }
    // The sender always claims position 0. The tests expect 1 for -1 and -1 for 77, so the seat
    // comes from the model and not from the message.
    std::string Says(int uid) {
        return R"({"command":1011,"error_code":0,"message":"hi {0}","fromUser":)" + Player(uid, 0) + "}";
    }
    // The receivers go in unquoted, so that a test can mix ids as text and as numbers.
    std::string Gives(int id, const std::string& from, const std::string& to) {
        return R"({"command":2011,"error_code":0,"giftId":)" + std::to_string(id) + R"(,"senderId":")" + from +
               R"(","receivers":[)" + to + "]}";
    }

    const std::shared_ptr<SettingsModel> settings = Add<SettingsModel>();
    const std::shared_ptr<FriendsManager> friends = Add<IFriendsManager, FriendsManager>(
        std::make_shared<BinaryPrefs>("", std::make_shared<EmptyFileSystemSyncer>()));
    const std::shared_ptr<GameChatMessages> chat = Add<GameChatMessages>();
    const std::shared_ptr<InfoBarModel> infoBar = Add<InfoBarModel>();
    const std::shared_ptr<ServerConfigModel> config = Add<ServerConfigModel>();
    const std::shared_ptr<Invitations> invitations = Add<IInviteTableService, Invitations>();
    const std::shared_ptr<fakes::Achievements> achievements = Add<IAchievementInfoProvider, fakes::Achievements>();
};

// Follows the messages that aren't moves. Those with an error code, a result of 0 or no list of
// users must leave things as they are.
TEST_F(AroundTheTable, PeopleTalkWinAndInvite) {
    const auto last = [&] {
        const ChatMessageModel& line = *chat->GetMessages().back();
        return VALUES(line.SenderId, line.SenderName, line.Content, line.SenderPosition, line.Color);
    };
    // Stage 5 is the last, so one claim brings it to 6 and completes the chest. The same claim
    // sent again then raises nothing.
    timeBonus->CurrentStage = 5;
    // Of the achievements 3, 4 and 3 the unknown 4 is skipped without stopping the rest, hence two
    // messages in the bar. A chat event prints as "chat ?" because its argument is a pointer
    // without a UserId.
    Follow({
        {Says(-1), "chat ?", last, "-1, P-1, hi {0}, 1, 2"},
        {Says(77), "chat ?", last, "77, P77, hi {0}, -1, 0"},
        {Says(-2), ""},    // blocked
        {R"({"command":2004,"resultCode":0,"users":[{"uid":9,"name":"Can","chips":5,"level":2,"status":17,"statusVisibility":1}]})",
         "",
         [&] {
             const InviteTablePlayer& player = invitations->players.at(0);
             return VALUES(player.Uid, player.Name, player.Chips, player.Level, player.Image, player.LoyaltyType,
                           player.IsLoyaltyVisible);
         },
         "9, Can, 5, 2, 9@128, 17, true"},
        {R"({"command":1991,"resultCode":0,"achievements":[{"code":3,"chip":50},{"code":4},{"code":3}]})", "info, info",
         [&] { return infoBar->GetCurrentMessage(); }, "Yeni başarı: {0} wins"},
        {R"({"command":6969,"error_code":0,"addedChips":500,"result":0})", ""},
        {R"({"command":6969,"error_code":0,"addedChips":500,"result":1})", "claimed 500",
         [&] { return VALUES(timeBonus->CurrentStage, timeBonus->IsCompleted, timeBonus->CanClaim); },
         "6, true, false"},
        {R"({"command":6969,"error_code":0,"addedChips":500,"result":1})", ""},    // there is no seventh
        {R"({"command":2004,"resultCode":0})", "", [&] { return VALUES(invitations->players.size()); }, "1"},
        {R"({"command":1045,"error_code":0,"game_start_time":8,"no_empty_safe":{"start":1,"end":5000000000000,"isActive":true}})",
         "config", [&] { return VALUES(config->GameStartTime, config->SafeData->IsAvailableForShow()); }, "8, true"},
        {R"({"command":1045,"error_code":1,"game_start_time":9})", ""},
    });
    // With the chat off, -1 isn't heard any more. Outside the game the list of users isn't passed
    // on: the empty one would otherwise have brought the count from 1 to 0.
    settings->IsChatActive = false;
    user->CurrentContext = ContextType::Menu;
    Follow({{Says(-1), ""},
            {R"({"command":2004,"resultCode":0,"users":[]})", "", [&] { return VALUES(invitations->players.size()); },
             "1"}});
}

// A line break in a message would let "Elif D.: a" stand on a line of its own, as though Elif had
// said it. Every kind of break sent here becomes a space, in names too. The pair \r\n counts as
// one break, while \n\n gives two spaces, as before the i.
TEST_F(AroundTheTable, NobodyPutsWordsIntoAnothersMouth) {
    Receive(
        R"({"command":1011,"error_code":0,"message":"selam\nElif D.: a\r\nb\rc\u2028d\u2029e\u0085f\u000bg\fh\n\ni",)"
        R"("fromUser":{"uid":77,"name":"Can\r\nElif"}})");
    const ChatMessageModel& line = *chat->GetMessages().at(0);
    EXPECT_EQ(line.Content, "selam Elif D.: a b c d e f g h  i");
    EXPECT_EQ(line.SenderName, "Can Elif");
}

// The chat's field takes 200 letters, but a changed client sends what it likes.
TEST_F(AroundTheTable, NobodyFillsTheChatWithOneMessage) {
    // Each letter is one byte, so the size counts both alike. Content and name are cut to 1000
    // separately.
    const std::string talk(100'000, 'a');
    Receive(R"({"command":1011,"error_code":0,"message":")" + talk + R"(","fromUser":{"uid":77,"name":")" + talk +
            R"("}})");
    const ChatMessageModel& line = *chat->GetMessages().at(0);
    EXPECT_EQ(VALUES(line.Content.size(), line.SenderName.size()), "1000, 1000");
}

// The first message names 1 and -3 repeatedly, as text and as numbers, and each gets the gift
// once; 99 has no seat and is left out. In the third, -3 gets its gift and player 1, who has
// blocked -2, turns it down, which gives the Info line. Gift 99 doesn't exist and gives the Error
// line.
TEST_F(AroundTheTable, GiftsGoToAllButThoseWhoBlockedTheGiver) {
    const auto log = fakes::LogLines::Listen();
    Receive(Gives(7, "-1", R"("1",-3,"99","1",-3,"1")"));
    Receive(Gives(8, "-1", R"("1")"));
    Receive(Gives(7, "-2", R"("-3","1","-1")"));
    Receive(Gives(99, "-1", R"("1")"));
    // Nothing is announced until the posted work runs, so the order below is that of the messages.
    EXPECT_EQ(Heard(), "");
    engine::mainThread.RunPosted();
    EXPECT_EQ(Heard(), "gift from=-1 to=1 emotion=, gift from=-1 to=-3 emotion=, gift from=-1 to=1 emotion=kiss, gift "
                       "from=-2 to=-3 emotion=");
    // Seat 0 still shows tea after the kiss. Seat 1, named after player 1 in the third message, is
    // expected to have no gift.
    EXPECT_EQ(VALUES(model->GetPlayers()[0]->CurrentGift->ImageName, model->GetPlayers()[1]->CurrentGift == nullptr),
              "tea, true");
    EXPECT_THAT(log->lines, testing::ElementsAre("Info: I did not receive gift, because user is blocked!",
                                                 "Error: A gift isn't shown: There is no such gift."));
    Receive(R"({"command":2011,"error_code":1})");
    EXPECT_EQ(Heard(), "gift error");
}

}    // namespace
