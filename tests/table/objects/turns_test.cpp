#include "tests/support/wait.h"
#include "tests/table/objects/table_objects.h"

using namespace tests;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using TurnsTest = TableObjects;

TEST_F(TurnsTest, GoRoundTheTable) {
    Open();
    Deal(Me);
    ExpectInStep("dealt");
    EXPECT_FALSE(pool->TryToPushTileToPlayerRack(std::make_shared<Tile>(Tile::PooledTileId)))
        << "the dealer begins with a discard";
    EXPECT_TRUE(rack->TryToPushTileToStackPile(Held(60)));
    EXPECT_FALSE(rack->TryToPushTileToStackPile(Held(8)));
    EXPECT_THAT(Sent(), ElementsAre(R"({"command":4008,"tile":60,"autoMove":false,"gameId":5})"));
    EXPECT_FALSE(game->IsTrumpTurn);
    AnswerThrow(60);
    ExpectInStep("the first discard");

    AnswerPickFromStack(60);    // the player on the right takes it
    ExpectInStep("drawn from my stack");
    AnswerThrow(70);
    AnswerPickFromPool(-1);
    AnswerThrow(71);
    AnswerPickFromPool(-1);
    AnswerThrow(72);
    ExpectInStep("round the table");

    EXPECT_FALSE(rack->TryToPushTileToStackPile(Held(8)));
    EXPECT_TRUE(leftStack->TryToPush(leftStack->GetTopTile()));
    EXPECT_THAT(Sent(), ElementsAre(R"({"command":4002,"from":1,"gameId":5})"));
    EXPECT_FALSE(pool->TryToPushTileToPlayerRack(pool->view->top)) << "one tile a turn";
    AnswerPickFromStack(72);
    ExpectInStep("drawn from the left");
    rack->TryToPushTileToStackPile(Held(23));
    AnswerThrow(23);
    ExpectInStep("discarded");
    EXPECT_EQ(infoBar->GetCurrentMessage(), Util::Localized("alert_pick_tile"));

    AnswerPickFromStack(23);
    ExpectInStep("drawn from my stack again");
    EXPECT_EQ(rack->view->sorts, 1) << "the player's own order is kept";
}

TEST_F(TurnsTest, ADealClearsTheStacksOfAGameWhoseEndWasLost) {
    Open();
    Deal(3);
    AnswerThrow(71);
    AnswerPickFromPool(-1);
    AnswerThrow(72);
    Deal(Me);
    ExpectInStep("dealt again");
}

TEST_F(TurnsTest, ShowTheDrawnTileOnceTheServerTellsIt) {
    Open();
    Deal(0);
    EXPECT_FALSE(pool->TryToPushTileToPlayerRack(std::make_shared<Tile>(Tile::PooledTileId)));
    EXPECT_FALSE(rack->TryToPushTileToStackPile(Held(8)));
    for (int i = 0; i < 2; ++i) EXPECT_EQ(infoBar->GetCurrentMessage(), Util::Localized("alert_not_your_turn"));
    AnswerThrow(90);
    EXPECT_TRUE(pool->TryToPushTileToPlayerRack(pool->view->top));
    EXPECT_THAT(Sent(), ElementsAre(R"({"command":4002,"from":0,"gameId":5})"));
    EXPECT_TRUE(Held(Tile::PooledTileId));
    AnswerPickFromPool(35);
    ExpectInStep("revealed");
    EXPECT_TRUE(Held(35)->IsJoker);
}

// After a refusal the player can make the move that the server expects.
TEST_F(TurnsTest, GoOnAfterARefusedMove) {
    Open();
    Deal(0);
    AnswerThrow(90);
    EXPECT_TRUE(pool->TryToPushTileToPlayerRack(pool->view->top));
    Refuse();
    ExpectInStep("draw from the pile refused");
    EXPECT_TRUE(leftStack->TryToPush(leftStack->GetTopTile()));
    Refuse();
    ExpectInStep("draw from the left refused");
    EXPECT_TRUE(pool->TryToPushTileToPlayerRack(pool->view->top));
    AnswerPickFromPool(77);
    ExpectInStep("drawn");

    rack->TryToPushTileToStackPile(Held(77));
    Refuse();
    ExpectInStep("discard refused");
    EXPECT_FALSE(pool->TryToPushTileToPlayerRack(pool->view->top));
    EXPECT_TRUE(rack->TryToPushTileToStackPile(Held(8)));
    AnswerThrow(8);
    ExpectInStep("discarded");
}

TEST_F(TurnsTest, AreTakenByTheServerWhenTimeIsUp) {
    const struct {
        const char* when;
        bool hasDrawn;
        int drawn, thrown;
    } cases[] = {{"it threw what it drew", false, 77, 77},
                 {"it kept the okey", false, 35, 8},
                 {"the player had drawn", true, 77, 8}};
    for (const auto& [when, hasDrawn, drawn, thrown] : cases) {
        game->IsGameActive = false;
        game->SetGameState(Tessaro::ActiveGameModel::State::Starting);
        Open();
        Deal(0);
        AnswerThrow(90);
        if (hasDrawn) pool->TryToPushTileToPlayerRack(pool->view->top);
        AnswerPickFromPool(drawn, !hasDrawn);
        AnswerThrow(thrown, /*isAutoMove=*/true);
        ExpectInStep(when);
        EXPECT_FALSE(rack->CanDraw());
        EXPECT_FALSE(rack->TryToPushTileToStackPile(Held(0)));
        AnswerPickFromStack(thrown);
        ExpectInStep("and the next one took it");
    }
}

TEST_F(TurnsTest, LetTheServerDiscardATileThatItOnceDrewAndThatCameRound) {
    Open();
    Deal(0);
    AnswerThrow(90);
    AnswerPickFromPool(77, /*isAutoMove=*/true);
    AnswerThrow(77, /*isAutoMove=*/true);
    for (int opponent = 0; opponent < 3; ++opponent) AnswerPickFromStack(77), AnswerThrow(77);
    EXPECT_TRUE(leftStack->TryToPush(leftStack->GetTopTile()));
    AnswerPickFromStack(77);
    AnswerThrow(77, /*isAutoMove=*/true);
    ExpectInStep("discarded again");
}

// The refusal of an earlier move takes the next one off the screen too, although the server grants that.
TEST_F(TurnsTest, FollowTheServerWhenARefusalComesLate) {
    for (const bool isFromPool : {true, false}) {
        Open();
        Deal(0);
        AnswerThrow(90);
        if (isFromPool) pool->TryToPushTileToPlayerRack(pool->view->top);
        else leftStack->TryToPush(leftStack->GetTopTile());
        Refuse();
        AnswerPick(isFromPool, isFromPool ? 77 : 90);
        ExpectInStep(isFromPool ? "drawn from the pile" : "drawn from the left");
        EXPECT_TRUE(rack->TryToPushTileToStackPile(Held(8)));
        Refuse();
        AnswerThrow(8);
        ExpectInStep("discarded");
    }
}

TEST_F(TurnsTest, GoOnAfterARejoin) {
    for (const bool hasDrawn : {false, true}) {
        game->IsGameActive = game->IsReconnect = true;
        game->SetCurrentPlayingPosition(0);
        game->SetCurrentPlayingPosition(Me);
        game->TileIds = {0, 1, 2, 17, 18, 19, 45, 6, 32, 50, 51, 39, 23, 8};
        if (hasDrawn) game->TileIds.push_back(60);
        game->AmIDraw = hasDrawn;
        game->StackTileIds = {Ids{90, 91}, Ids{}, Ids{70}, Ids{71, 72}};
        game->PileCount = 20;
        game->SetGameState(Tessaro::ActiveGameModel::State::Playing);
        Open();
        ExpectInStep("rejoined");
        EXPECT_EQ(pool->view->trump, 34);
        EXPECT_EQ(rack->view->sorts, 0) << "the player knows the hand";
        EXPECT_EQ(pool->TryToPushTileToPlayerRack(pool->view->top), !hasDrawn);
        if (!hasDrawn) AnswerPickFromPool(60);
        rack->TryToPushTileToStackPile(Held(0));
        AnswerThrow(0);
        ExpectInStep("discarded");
    }
}

TEST_F(TurnsTest, EndWithTheWinnersHand) {
    Open();
    Deal(Me);
    EXPECT_EQ(rack->view->sorts, 1);
    // The server gets the last tile, and each group of neighbours among the others, sorted by number.
    const std::vector<std::pair<int, int>> places[] = {
        {{51, 0}, {50, 1}, {39, 2}}, {{17, 4}, {69, 5}}, {{45, 7}, {23, 8}}, {{104, 10}, {34, 11}}};
    RackList grid;
    for (const auto& set : places)
        for (const auto& [id, column] : set) grid[{column, 0}] = std::make_shared<Tile>(id, game->Trump);
    rack->ApplySort(grid);
    Sent();
    rack->TryFinishGame(Held(23), /*wasOnlyDrawn=*/false);
    rack->SendTrumpRequest(34);
    EXPECT_THAT(Sent(),
                ElementsAre(R"({"command":2007,"lastThrown":23,"board":[[39,50,51],[17,69],[34,104]],"gameId":5})",
                            R"({"command":2014,"tileId":34})"));

    game->LastEndGameData = std::make_shared<WinnerData>(WinnerData{{{0, 1, 2}, {17, 69}}, {}, 23, false, 0, 0});
    game->IsGameActive = false;
    game->SetGameState(Tessaro::ActiveGameModel::State::Ending);
    EXPECT_THAT(IdsOf(rack->view->tiles), ElementsAre(0, 1, 2, 17, 69));
    Refuse();
    EXPECT_THAT(IdsOf(rack->view->tiles), ElementsAre(0, 1, 2, 17, 69)) << "after a move that came too late";
    game->SetGameState(Tessaro::ActiveGameModel::State::Starting);
    EXPECT_THAT(rack->view->tiles, IsEmpty());
}

TEST_F(TurnsTest, ShowTheIndicatorOnceThenItsTwinMayEndTheGame) {
    Open();
    Deal(0);
    rack->SendTrumpRequest(86);
    game->TrumpShowed(0);
    EXPECT_TRUE(game->IsTrumpTurn) << "another player's answer; the own one may be a refusal";
    game->TrumpShowed(Me);
    EXPECT_FALSE(game->IsTrumpTurn);
    Deal(Me);
    rack->SendTrumpRequest(86);
    EXPECT_FALSE(game->IsTrumpTurn) << "with fifteen tiles, whatever the answer";
}

TEST_F(TurnsTest, SortACopyOfTheHand) {
    Open();
    Deal(Me);
    const auto sort = [this](bool isDiscarding) {
        const auto sorting = rack->SmartSort();
        if (isDiscarding) rack->TryToPushTileToStackPile(Held(60));
        EXPECT_TRUE(tests::WaitUntil([&] { return sorting.Status() != engine::TaskStatus::Running; }));
        return sorting.Result();
    };
    EXPECT_EQ(sort(true)->Count(), 15);
    rack->ApplySort(*sort(false));
    const TileSetPtr set = rack->TryToGetSet(Held(18));
    ASSERT_TRUE(set);
    EXPECT_THAT(IdsOf(set->GetTiles()), ElementsAre(17, 18, 19));
    EXPECT_FALSE(rack->TryToGetSet(Held(8)));
}

TEST_F(TurnsTest, HideStacksThatNobodyDrawsFrom) {
    Open();
    Deal(Me);
    rack->TryToPushTileToStackPile(Held(60));
    EXPECT_TRUE(stacks[0]->view->isShown);
    game->AmIGoingDouble = true;
    stacks[0]->SetRack(nullptr);
    EXPECT_TRUE(stacks[0]->view->isShown) << "who goes double still looks at it";
    game->AmIGoingDouble = false;
    stacks[0]->SetRack(nullptr);
    EXPECT_FALSE(stacks[0]->view->isShown);
    EXPECT_THAT(stacks[0]->view->tiles, IsEmpty());
}

}    // namespace
