// People who come to a table, sit down and leave.
#include "dev_scenarios/Scenarios.h"
#include "dev_scenarios/harness/ViewMembers.h"
#include "dev_scenarios/simulations/TableScenario.h"
#include "engine/base/format.h"
#include "store/models/PostPurchaseData.h"
#include "table/model/ActiveGameModel.h"
#include "table/screen/BasicGameProfileView.h"
#include "table/screen/BasicGameUIView.h"

namespace Tessaro::Test::Simulation {

using GamePlayUtils::JoinedMessage, GamePlayUtils::JoinMessage, GamePlayUtils::LeftMessage, GamePlayUtils::Message,
    GamePlayUtils::Player, GamePlayUtils::User;

// Completes a chip purchase twice at one table, first while the user watches and then after
// sitting down, so the purchase is shown in both roles.
class PurchaseInTableTest : public TableScenario {
public:
    void PurchaseInTableTest_SimplePass() {
        // Someone else owns the table and has seat 0, which leaves the user free to come in as a
        // spectator.
        const Player owner{2, "Second T."};
        InitLogin();
        // Position is left at -1 and User is listed among the spectators, which is what makes the
        // model see a watcher.
        ReceiveMockGameResponse(
            JoinMessage({.TableId = 510, .Players{owner.At(0)}, .Spectators{User}, .Owner = owner}));
        Wait(3);
        ExpectPresent(FindView<BasicGameProfileView>(), "a seat");
        // Checked before the first purchase, so a missing view or link fails here with a clear
        // name and not in the middle of the animation.
        dev_scenarios::LinkedNodes(ExpectPresent(FindView<BasicGameUIView>(), "the table"), "coinPurchaseAnimation");
        Expect(Get<ActiveGameModel>()->AmISpectator(), "the user watches");
        Credit();

        // Sitting down takes two messages: the table hears that the user joined at seat 3, and
        // then the user's own request is answered. Table and seat must be the same in both, here
        // 510 and 3.
        ReceiveMockGameResponse(JoinedMessage(User.At(3)));
        Wait(0.1);
        ReceiveMockGameResponse(Message(2010, "SERVER_SIT_TABLE", R"("tableId":510,"position":3)"));
        Wait(2);
        Expect(!Get<ActiveGameModel>()->AmISpectator(), "the user sits");
        Credit();
    }

private:
    // The currency is set before the purchase is completed, so that it is in place when completion
    // uses it.
    void Credit() {
        const auto purchase = Get<PostPurchaseData>();
        purchase->SetPurchaseType(PostPurchaseData::PurchaseCurrency::Chip);
        purchase->CompletePostPurchase(1000);
        Wait(1);
        Wait(4);    // separate, as the first wait ends with a picture of the flying chips
    }
};

// Starts a tournament game with four people and replaces two of them by bots, one after the other,
// while the game runs.
class TournamentOtherPlayerLeave : public TableScenario {
public:
    void TournamentOtherPlayerLeave_SimpleTestPass() {
        InitLogin();
        StartTournament();
        Wait(3);
        // The second player goes first and the waits differ, so the two replacements do not
        // overlap.
        ReplaceByBot(_second, -2);
        Wait(1.5);
        ReplaceByBot(_first, -1);
        Wait(5);
    }

private:
    // The room message below spells out 1048 in its text, twice, so a change of Room has to be
    // made there too.
    static constexpr int Room = 1048, Game = 3945765;

    // Reverses the choice of TableScenario, which returns false for the other scenarios.
    bool LoadSceneOneTime() const override { return true; }

    // Follows the order of a real entry: room, matchmaking, the four matched players, the table
    // and at last the deal. Each message gets a wait, as the next one builds on the state it
    // leaves.
    void StartTournament() {
        ReceiveMockGameResponse(
            Message(5000, "JOIN_TRN_ROOM",
                    R"("trnRoomId":1048,"userTrnState":{"trnRoomId":1048,"remLifeCount":1,"currentWinCount":0,)"
                    R"("paymentTypeId":1,"needToClaimTrnWin":false,"trnProgressCompleted":false},)"
                    R"("miniPrizesCountdown":{"2":0,"4":0})"));
        Wait(2);
        ReceiveMockGameResponse(Message(5001, "JOIN_TRN_MATCHMAKING"));
        Wait(1);
        ReceiveMockGameResponse(Message(5008, "TRN_GAME_MATCHED_USERS",
                                        engine::Format(R"("matchedPlayers":[{0},{1},{2},{3}])", User.Short(),
                                                       _first.Short(), _second.Short(), _third.Short())));
        Wait(1);
        // Only three of the four are at the table yet: seats 0, 1 and 2, with the user at 1.
        ReceiveMockGameResponse(JoinMessage({.TableId = 425,
                                             .RoomId = Room,
                                             .Bet = 0,
                                             .IsDouble = false,
                                             .IsChatEnabled = false,
                                             .Players{_second, User.At(1), _third},
                                             .Owner = _second,
                                             .Position = 1}));
        Wait(0.25);
        // The last player takes seat 3 and makes the table full before the deal.
        ReceiveMockGameResponse(JoinedMessage(_first));
        Wait(0.25);
        ReceiveMockGameResponse(
            GamePlayUtils::StartMessage({.Tiles{18, 19, 20, 21, 22, 23, 24, 25, 28, 29, 30, 31, 32, 33},
                                         .Indicator = 102,
                                         .Dealer = 0,
                                         .GameId = Game}));
    }

    // Who leaves is announced twice: from the seat, and then as a spectator.
    void ReplaceByBot(const Player& player, std::int64_t botId) {
        // Player must carry the seat held, as the lookups and the bot's message use
        // player.Position throughout.
        const auto game = Get<ActiveGameModel>();
        const auto sitsThere = [&](std::int64_t uid) {
            // The model gives uids as text, so the number is converted before comparing.
            return game->GetPlayerUidFromPos(player.Position) == std::to_string(uid);
        };
        Expect(sitsThere(player.Uid), player.Name + " plays");
        // Empties the seat; the check after the wait must hold before the bot is sent in.
        ReceiveMockGameResponse(LeftMessage(player, User, Game));
        Wait(0.1);
        Expect(!sitsThere(player.Uid), player.Name + " has left");
        ReceiveMockGameResponse(Message(1986, "CLIENT_BOT_ENTERED",
                                        engine::Format(R"("botId":{0},"position":{1})", botId, player.Position)));
        Wait(0.1);
        // The second notice uses a copy with position -1, so it names no seat. By now the bot sits
        // there, and the last check shows that this late notice did not remove it.
        ReceiveMockGameResponse(LeftMessage(player.At(-1), User, Game));
        Expect(sitsThere(botId) && game->IsFullTable(), "a bot has the seat");
    }

    // Uid, name, level and seat: 3, 0 and 2 are taken here, which leaves 1 for the user.
    const Player _first{2, "First T.", 12, 3}, _second{3, "Second T.", 6, 0}, _third{4, "Third T.", 21, 2};
};

}    // namespace Tessaro::Test::Simulation

void dev_scenarios::AddVisitSimulations(ScenarioList& list) {
    using namespace Tessaro::Test::Simulation;
    // Each class is registered under its own name, and only the scenarios listed with it can be
    // run.
    list.Add<PurchaseInTableTest>("PurchaseInTableTest",
                                  {SCENARIO(PurchaseInTableTest, PurchaseInTableTest_SimplePass)});
    list.Add<TournamentOtherPlayerLeave>(
        "TournamentOtherPlayerLeave",
        {SCENARIO(TournamentOtherPlayerLeave, TournamentOtherPlayerLeave_SimpleTestPass)});
}
