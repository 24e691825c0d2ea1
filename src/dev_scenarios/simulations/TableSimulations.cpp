// Deals, and the moves that the server makes for a player.
#include <algorithm>

#include "dev_scenarios/Scenarios.h"
#include "dev_scenarios/simulations/TableScenario.h"
#include "engine/base/format.h"
#include "server_link/messaging/ServerCommands.h"
#include "table/model/ActiveGameModel.h"
#include "table/rules/Tile.h"

namespace Tessaro::Test::Simulation {

using GamePlayUtils::FakeJoker, GamePlayUtils::StartMessage;

// Plays moves that the server makes on its own, sent as raw JSON or as records. AutoPick and
// AutoThrow speak for the user, while Throw lets the turn pass to any player.
class AutoThrowTest : public TableScenario {
public:
    // The user draws by hand and the server then throws that same tile, 93, so the rack should end
    // as it was dealt.
    void AutoThrowTest_UserPick() {
        Test_Create_Table(GameStart());
        GetThrowTileResponse(FakeJoker);
        WaitForKey(engine::Key::Space, "Draw from the pile", Draws(Tile::PooledTileId));
        GetPickTileResponse(93);
        Wait(3);
        ReceiveMockGameResponse(AutoThrow(93, AutoGame));
        Wait(3);
    }

    // The server draws one tile and throws a different one, and the model is compared with the
    // deal afterwards. Tile 103 is thrown because it is among the 14 dealt.
    void AutoThrowTest_AutoPickOkey_AutoThrowOtherTile() {
        constexpr int okey = 89, game = 600393016;
        InitLogin();
        PrepareTable();
        ReceiveMockGameResponse(StartMessage({.Tiles{22, 103, 33, 46, 94, 20, 95, 91, 50, 56, 82, 51, 84, 74},
                                              .Indicator = 36,
                                              .Dealer = 0,
                                              .GameId = game,
                                              .StackCount = 48}));
        Wait(2);
        // Has to be a copy taken before the pick, as the later check compares the model with the
        // hand as dealt.
        const std::vector<int> dealt = Get<ActiveGameModel>()->TileIds;
        ReceiveMockGameResponse(AutoPick(okey, game));
        // The throw follows almost at once, so it arrives while the pick may still be on its way
        // through the views.
        Wait(0.01);
        ReceiveMockGameResponse(AutoThrow(103, game));

        std::vector<int> added = Get<ActiveGameModel>()->TileIds;
        // Removes the dealt tiles from the current ones and returns how many were removed. With 14
        // dealt, 89 drawn and 103 thrown, 13 are removed and only 89 is left in added.
        const auto kept = std::erase_if(added, [&](int id) { return std::ranges::count(dealt, id) > 0; });
        Expect(kept == 13, "13 of the dealt tiles are left");
        Expect(added == std::vector{okey}, "the okey is the only new one");
        Wait(2);
    }

    // As in the first scenario 93 is drawn and thrown, but here the server makes both moves and no
    // hand is needed.
    void AutoThrowTest_AutoPick() {
        Test_Create_Table(GameStart());
        GetThrowTileResponse(FakeJoker);
        ReceiveMockGameResponse(AutoPick(93, AutoGame));
        Wait(1);
        ReceiveMockGameResponse(AutoThrow(93, AutoGame));
        Wait(3);
    }

    // The turn goes round among the bots.
    void AutoThrowTest_ForOtherPlayers() {
        GameStartResponse start;
        start.Command = ServerCommands::GameStart;
        start.StackCount = 47;
        // Reads the default tiles from a temporary Deal, so this record deals the same hand as the
        // JSON start message does.
        start.TileIds.TileList = GamePlayUtils::Deal().Tiles;
        start.Dealer = -1;
        start.GameId = 1;
        // NextUser links the throws into a circle: the dealer -1 throws a, then -2 throws b, -3
        // throws c and the turn is back at -1. Only c is not automatic.
        const ThrowTileResponse a = Throw(104, /*isAutoMove=*/true, -2), b = Throw(103, /*isAutoMove=*/true, -3),
                                c = Throw(102, /*isAutoMove=*/false, -1);

        InitLogin();
        PrepareTable();
        ReceiveMockGameRecord(start);
        // Two full rounds with the same three records; the wait comes before each throw, so the
        // first one also leaves time for the deal.
        for (const ThrowTileResponse& each : {a, b, c, a, b, c}) {
            Wait(2);
            ReceiveMockGameRecord(each);
        }
        WaitForKey(engine::Key::Escape);
        LeaveTable();
    }

private:
    static constexpr int AutoGame = 3776319;

    // The default deal with another indicator, 0 instead of 87.
    static std::string GameStart() { return StartMessage({.Indicator = 0}); }
    // Joined by hand and passed to Format as an argument, so that its braces are not read as part
    // of a pattern.
    static std::string TileField(int id) { return R"("tile":{"command":0,"tileId":)" + std::to_string(id) + "}"; }
    // The uid 1 is the user's, and autoPlay marks the draw as the server's doing.
    static std::string AutoPick(int tileId, int game) {
        return GamePlayUtils::Message(
            ServerCommands::PickTile, "SERVER_PICK_TILE",
            engine::Format(R"("uid":1,{0},"stackCount":44,"autoPlay":true,"gameId":{1})", TileField(tileId), game));
    }
    // Passes the turn to the first bot, whose uid is -1.
    static std::string AutoThrow(int tileId, int game) {
        return GamePlayUtils::Message(
            ServerCommands::ThrowTile, "SERVER_THROW_TILE",
            engine::Format(R"({0},"isAutoMove":true,"nextUser":-1,"gameId":{1})", TileField(tileId), game));
    }
    // Starts from the mocked discard and replaces only the two values that differ from player to
    // player.
    static ThrowTileResponse Throw(int tileId, bool isAutoMove, std::int64_t nextUser) {
        ThrowTileResponse response = GamePlayUtils::GetMockThrowTileResponse(tileId);
        response.IsAutoMove = isAutoMove;
        response.NextUser = nextUser;
        return response;
    }
};

// Shows a dealt rack for the developer to look at until Escape; nothing is checked in code. The
// tiles are the default ones except that 2 replaces 1 and that 53 and 79 have changed places.
class RackTest : public TableScenario {
public:
    void CreateRackTest() {
        Test_Create_Table(StartMessage({.Tiles{0, 52, 13, 65, 26, 78, 39, 91, 2, 79, 14, 66, 27, 53}, .Indicator = 0}));
        WaitForKey(engine::Key::Escape);
    }
};

// Deals 0, 12 and 11 side by side and out of order. The scenario presses no sort button and checks
// nothing, so the developer sorts and judges the result before pressing Space.
class SortingTest : public TableScenario {
public:
    void SortingTest_SortCaseFor_12_13_1() {
        Test_Create_Table(StartMessage({.Tiles{0, 12, 11, 68, 26, 28, 39, 9, 6, 55, 14, 16, 27, 79}, .Indicator = 4}));
        WaitForKey(engine::Key::Space);
    }
};

}    // namespace Tessaro::Test::Simulation

void dev_scenarios::AddTableSimulations(ScenarioList& list) {
    using namespace Tessaro::Test::Simulation;
    // The names given here are the ones the list gets, and the scenarios keep this order.
    list.Add<AutoThrowTest>("AutoThrowTest", {SCENARIO(AutoThrowTest, AutoThrowTest_UserPick),
                                              SCENARIO(AutoThrowTest, AutoThrowTest_AutoPickOkey_AutoThrowOtherTile),
                                              SCENARIO(AutoThrowTest, AutoThrowTest_AutoPick),
                                              SCENARIO(AutoThrowTest, AutoThrowTest_ForOtherPlayers)});
    list.Add<RackTest>("RackTest", {SCENARIO(RackTest, CreateRackTest)});
    list.Add<SortingTest>("SortingTest", {SCENARIO(SortingTest, SortingTest_SortCaseFor_12_13_1)});
}
