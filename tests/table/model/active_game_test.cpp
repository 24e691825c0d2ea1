#include <gmock/gmock.h>

#include "table/model/ActiveGameModel.h"

using namespace Tessaro;
using testing::ElementsAre;
using Texts = std::vector<std::string>;

namespace {

struct ActiveGameTest : testing::Test {
    void SetUp() override {
        std::vector<TablePlayerPtr> players;
        for (const int position : {2, 0, 3, 1}) players.push_back(Player(position));
        game.InitPlayers(players);
        game.MyPosition = 1;
        game.PileCount = 48;
        game.SetGameState(ActiveGameModel::State::Playing);

        Hear(game.OnThrowTile.Subscribe(
            [this](int tile, auto, bool) { heard.push_back("throw " + std::to_string(tile)); }));
        Hear(game.OnTurnChanged.Subscribe([this](const std::string& id) { heard.push_back("turn " + id); }));
        Hear(game.OnGameDraw.Subscribe([this] { heard.push_back("draw"); }));
        Hear(game.OnForcedReconnect.Subscribe([this](const std::string&) { heard.push_back("reconnect"); }));
        Hear(game.OnPlayersChange.Subscribe(
            [this](bool canStart) { heard.push_back(canStart ? "can start" : "can't start"); }));
        Hear(game.OnPlayerJoined.Subscribe([this](const TablePlayerPtr&) { heard.push_back("joined"); }));
        Hear(game.OnSpectatorJoined.Subscribe([this](const TablePlayerPtr&) { heard.push_back("watches"); }));
    }
    void Hear(engine::Subscription subscription) { subscriptions.Add(std::move(subscription)); }
    static TablePlayerPtr Player(int position, std::int64_t id = 0) {
        auto player = std::make_shared<TablePlayer>();
        player->UserId = id ? id : 10 + position;
        player->Position = position;
        return player;
    }

    ActiveGameModel game;
    Texts heard;
    engine::Subscriptions subscriptions;
};

TEST_F(ActiveGameTest, FollowsATurnFromHandToStackToHand) {
    game.TileIds = {5, 7, 9};
    game.SetCurrentPlayingPosition(1);
    game.ThrowTile(7, 12);
    EXPECT_THAT(game.TileIds, ElementsAre(5, 9));
    EXPECT_THAT(game.StackTileIds[1], ElementsAre(7));
    EXPECT_EQ(game.CurrentPlayingPosition(), 2);

    game.PickTile(/*isFromPool=*/false, 7, 12);
    EXPECT_TRUE(game.StackTileIds[1].empty()) << "a rebuilt stack must not show it again";
    EXPECT_THAT(game.TileIds, ElementsAre(5, 9));

    game.ThrowTile(30, 13);
    game.ThrowTile(31, 10);
    game.ThrowTile(32, 11);
    game.PickTile(/*isFromPool=*/true, -1, 11);
    EXPECT_THAT(game.TileIds, ElementsAre(5, 9)) << "the server hasn't told which tile it is";
    game.PickTile(/*isFromPool=*/false, 32, 11);
    EXPECT_THAT(game.TileIds, ElementsAre(5, 9, 32));
    EXPECT_THAT(heard,
                ElementsAre("throw 7", "turn 12", "throw 30", "turn 13", "throw 31", "turn 10", "throw 32", "turn 11"));
}

// Player 10 has invited the player to a table for 250, and 11 to one for partners, for 5.000.
TEST_F(ActiveGameTest, KnowsWhichBetThePlayerHasAccepted) {
    struct Case {
        std::vector<std::int64_t> here;
        std::int64_t bet;
        int refusals;    // of his requests, which the server answers in order
        int seat;
        bool isAccepted;
        bool isPair = false;
    };
    for (const auto& [here, bet, refusals, seat, isAccepted, isPair] :
         {Case{{10}, 250, 0, 1, true}, Case{{10}, 251, 0, 1, false}, Case{{10}, 251, 0, -1, true},
          Case{{10}, 250, 0, 1, true, true}, Case{{11}, 5000, 0, 1, true, true}, Case{{11}, 5000, 0, 1, false},
          Case{{10, 11}, 5000, 0, 1, true, true}, Case{{10}, 251, 1, 1, true}, Case{{11}, 5001, 1, 1, false, true},
          Case{{12}, 9000, 0, 1, true}}) {
        game.Clear();
        game.AcceptBet(10, 250);
        game.AcceptBet(11, 5000, /*isPair=*/true);
        for (int i = 0; i < refusals; ++i) game.JoinTableError(1);
        std::vector<TablePlayerPtr> players;
        for (const std::int64_t id : here) players.push_back(Player(0, id));
        game.InitPlayers(players);
        game.GameCost = bet;
        game.IsPair = isPair;
        game.MyPosition = seat;
        EXPECT_EQ(game.IsBetAccepted(), isAccepted)
            << (isPair ? "partners, " : "") << bet << " with " << here.front() << ", refused " << refusals;
        game.JoinTable();
        EXPECT_TRUE(game.IsBetAccepted()) << "he has chosen this table since";
    }
}

TEST_F(ActiveGameTest, SaysWhenItLostTrackAndWhenThePileIsEmpty) {
    game.PileCount = 0;
    game.ThrowTile(1, 0);    // nobody's turn follows
    game.PileCount = 5;
    game.ThrowTile(2, 999);
    game.SetGameState(ActiveGameModel::State::Ending);
    game.ThrowTile(3, 10);
    game.PickTile(/*isFromPool=*/true, 3, 10);
    EXPECT_THAT(heard, ElementsAre("throw 1", "draw", "throw 2", "reconnect", "reconnect", "reconnect"));
}

TEST_F(ActiveGameTest, SeatsPlayersAndTellsWhenTheGameCanStart) {
    game.SetGameState(ActiveGameModel::State::Starting);
    game.OnPlayerLeftFromGame(13);
    const auto watcher = Player(-1, 77);
    game.OnPlayerJoinToGame(watcher);
    EXPECT_EQ(game.GetPlayerFromUserId("77"), watcher);
    game.OnPlayerJoinToGame(Player(0, 50));    // taken
    EXPECT_THAT(game.GetEmptyPositions(), ElementsAre(3));
    game.OnPlayerJoinToGame(Player(3, 77));
    EXPECT_TRUE(game.GetSpectators().empty());
    EXPECT_EQ(game.GetPlayerUidFromPos(3), "77");
    EXPECT_THAT(heard, ElementsAre("can't start", "watches", "joined", "can't start", "joined", "can start"));
}

}    // namespace
