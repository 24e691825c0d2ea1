// The whole client in the middle of a game, and a server that says what can't be.
#include <numeric>

#include "dev_scenarios/TableState.h"
#include "engine/json/json.h"
#include "server_link/models/UserModel.h"
#include "table/model/ActiveGameModel.h"
#include "tests/support/client/whole_client_fixture.h"
#include "tests/support/fakes/log_lines.h"

using namespace dev_scenarios;
using namespace Tessaro;

namespace {

using HostileServer = tests::WholeClientTest;

std::string Tiles(int count) {
    std::vector<int> ids(count);
    std::iota(ids.begin(), ids.end(), 0);
    return engine::WriteJson(ids);
}
std::string Message(int command, const std::string& members) {
    return R"({"command":)" + std::to_string(command) + R"(,"error_code":0,)" + members + "}";
}
std::string Join(const std::string& members) {
    return Message(2001, R"("tableInfo":{"tableId":9,"bet":5},)" + members);
}
std::string Seated(const std::vector<int>& positions) {
    std::string players;
    for (const int position : positions)
        players += (players.empty() ? "" : ",") + (R"({"uid":7,"position":)" + std::to_string(position) + "}");
    return R"("players":[)" + players + "]";
}

// All that a hostile message could change, in the models and on the table.
std::string Look(const QuickGame& client) {
    const ActiveGameModel& game = *client.Get<ActiveGameModel>();
    TableState table = TableState::Of(*client.Client().Table(), game);
    table.remaining = 0;
    std::vector<std::int64_t> numbers{game.GameId,       game.CurrentTableId, game.GameCost,
                                      game.Trump,        game.PileCount,      game.MyPosition,
                                      game.IsGameActive, game.AmIDraw,        client.Get<UserModel>()->Chips};
    numbers.insert(numbers.end(), game.TileIds.begin(), game.TileIds.end());
    for (const auto& stack : game.StackTileIds) numbers.insert(numbers.end(), stack.begin(), stack.end());
    for (const auto& player : game.GetPlayers()) numbers.insert(numbers.end(), {player->UserId, player->Position});
    return table.ToJson() + engine::WriteJson(numbers);
}

TEST_F(HostileServer, ChangesNothingWithWhatCannotBe) {
    const std::string messages[] = {
        Message(4000, R"("deck":{"tiles":[1,-5]})"),
        Message(4000, R"("deck":{"tiles":[106]})"),
        Message(4000, R"("deck":{"tiles":)" + Tiles(40) + "}"),
        Message(4000, R"("deck":{"tiles":"many"})"),
        Message(4000, R"("gosterge":2147483647)"),
        Message(4000, R"("stackCount":-1)"),
        Message(4002, R"("uid":1,"stackCount":40,"tile":{"tileId":999})"),
        Message(4002, R"("uid":1,"stackCount":999)"),
        Message(4008, R"("nextUser":-1,"tile":{"tileId":-5})"),
        Message(4008, R"("nextUser":-1,"tile":{})"),
        Message(4010, R"("winnerUid":1,"winnerDeck":[[1,2,107]])"),
        Message(4010, R"("winnerUid":1,"winnerDeck":[)" + Tiles(40) + "]"),
        Message(4010, R"("winnerUid":1,"winAmount":9223372036854775807,"safeAmount":1)"),
        Message(2009, R"("player":{"uid":1,"position":7})"),
        Message(2009, R"("player":{"uid":8,"position":-9})"),
        Message(1986, R"("botId":-9,"position":4)"),
        Message(2001, R"("position":2)"),
        Join(R"("position":7)"),
        Join(Seated({0, -9})),
        Join(Seated({0, 1, 1})),
        Join(Seated({0, 1, 2, 3, -1})),
        Join(R"("game":{"gosterge":-5})"),
        Join(R"("game":{"deck":{"tiles":)" + Tiles(16) + "}}"),
        Join(R"("game":{"tileHistory":{"tiles":[null,[999]]}})"),
        Message(1988, R"("userId":1,"chip":[5])"),
        R"({"command":2002,"error_co)",
    };
    QuickGameOptions options;
    options.world.game.deal = {
        .hand = {0, 1, 2, 3, 17, 18, 19, 30, 31, 32, 12, 25, 38, 51}, .indicator = 60, .dealer = 3};
    QuickGame client(options);
    const auto game = client.Get<ActiveGameModel>();
    const auto isMyTurn = [&] { return game->IsGameActive && game->IsMyTurn(); };
    for (int frames = 0; frames < 300 && !isMyTurn(); ++frames) client.Step(0.2);
    ASSERT_TRUE(isMyTurn());

    const std::string before = Look(client);
    const auto log = fakes::LogLines::Listen();
    for (const std::string& message : messages) {
        log->lines.clear();
        client.OwnServer()->Send(message);
        client.Step(0.1);
        EXPECT_THAT(log->lines, testing::Contains(testing::StartsWith("Error: Message Parse Exception: "))) << message;
        ASSERT_EQ(Look(client), before) << message;
    }
    client.Play(1);
    EXPECT_EQ(game->LastWinnerUid, Guest);
}

TEST_F(HostileServer, TheLogTellsWhyTheTableCannotGoOn) {
    IgnoreErrors();
    StartAtHome();
    PlayNow();
    WaitUntil([this] {
        const auto game = Get<ActiveGameModel>();
        return game->IsGameActive && game->GameState() == ActiveGameModel::State::Playing && !game->IsMyTurn();
    });
    Server().Send(Message(4008, R"("nextUser":2,"tile":{"tileId":5})"));    // a seat, where the player's id belongs
    const std::string told = "The player reads: " + Util::Localized("disconnected");
    WaitUntil([&] { return CountInLog(told) > 0; });
    EXPECT_EQ(CountInLog("the client cuts the line: ThrowTile gives the turn to 2, who has no seat"), 1);
    EXPECT_EQ(CountInLog("Disconnected by the client"), 1);
    EXPECT_EQ(CountInLog("due to inactivity"), 0);
}

}    // namespace
