#include "table/views/BasicRemoteRackView.h"
#include "table/views/BasicRemoteStackView.h"
#include "table/views/PoolView.h"
#include "tests/table/views/table_fixture.h"

namespace Tessaro {
namespace {

using engine::Vec2;

const Vec2 PileFoot{-0.47f, 1.29f}, PileTop{-0.47f, 1.38f}, RightSeat{5.63f, 1.67f}, RightStack{3.46f, 2.39f};

// The player on the right, and the stacks beside.
class OpponentsTest : public tests::TableTest {
protected:
    OpponentsTest() {
        for (const char* view : {"RemoteStack", "RemoteStack", "PlayerPool", "RemoteRack"})
            engine::LoadView(view, _layout.Get());
        table = _layout->Add<TableSample>();
        table->Fill();
        stack = table->stacks[TablePosition::Right]->GetStackView();
        pile = _layout->GetInChildren<PoolView>();
        rack = _layout->GetInChildren<BasicRemoteRackView>();
        rack->SetRack(table->hand);
        rack->SetPosition(TablePosition::Right);
        rack->SetStackView(stack);
        stack->SetRack(rack);
        pile->AddRackView(rack);    // index 1: the player's own has 0
        Wait(1);
    }

    TileView* Find(int id) const {
        for (const auto& node : _layout->Children())
            if (auto* tile = node->Get<TileView>(); tile && node->IsActive() && tile->Tile() && tile->Tile()->Id == id)
                return tile;
        return nullptr;
    }

    TableSample* table;
    engine::Ref<IStackPileView> stack;
    PoolView* pile;
    BasicRemoteRackView* rack;
};

TEST_F(OpponentsTest, DrawAndDiscardFromTheirSeats) {
    const TilePtr hidden = Find(Tile::PooledTileId)->Tile();
    pile->OnTilePushedToRack(hidden, 1);
    TileView* drawn = Find(Tile::PooledTileId);
    ExpectNear(drawn->LocalPosition().XY(), PileTop, 0.01f);
    Wait(0.3);
    EXPECT_GT(drawn->LocalPosition().x, 2);
    Wait(0.4);
    EXPECT_EQ(Find(Tile::PooledTileId), nullptr);    // swallowed by the rack

    for (const bool isAutoMove : {false, true}) {
        SCOPED_TRACE(isAutoMove ? "the server's" : "the player's");
        const int id = isAutoMove ? 61 : 60;
        const auto tile = std::make_shared<Tile>(id, id - 1);    // an okey shows its face
        rack->OnTilePushedToStackPile(tile, isAutoMove);
        TileView* thrown = Find(id);
        ASSERT_NE(thrown, nullptr);
        ExpectNear(thrown->LocalPosition().XY(), isAutoMove ? PileFoot : RightSeat, 0.01f);
        Wait(0.7);
        ExpectNear(thrown->LocalPosition().XY(), RightStack, 0.01f);
        ExpectNear({thrown->Width(), thrown->Height()}, {0.678f, 0.916f}, 0.001f);
        EXPECT_EQ(thrown->GetNode().Get<engine::SpriteRenderer>()->GetSprite()->Name(),
                  isAutoMove ? "tiles/red_10" : "tiles/red_09");
        // It lies on three others.
        EXPECT_EQ(thrown->GetNode().Get<engine::SpriteRenderer>()->GetOrder().order, isAutoMove ? 10 : 8);
    }

    stack->OnTilePushedToRack(Find(61)->Tile());    // taken again
    Wait(0.8);
    EXPECT_EQ(Find(61), nullptr);
    EXPECT_NE(Find(60), nullptr);
}

// A stack that is emptied while tiles fly to it leaves them to whoever gets them next.
TEST_F(OpponentsTest, AnEmptiedStackLetsGoOfTilesInFlight) {
    for (const int id : {60, 61, 62}) rack->OnTilePushedToStackPile(std::make_shared<Tile>(id), /*isAutoMove=*/false);
    TileView* flying = Find(60);
    Wait(0.1);
    table->stacks[TablePosition::Right]->Reset();
    EXPECT_FALSE(flying->GetNode().IsActive());
    const engine::Vec3 place = flying->LocalPosition();
    Wait(1);
    EXPECT_EQ(flying->LocalPosition(), place);
    rack->OnTilePushedToStackPile(std::make_shared<Tile>(63), /*isAutoMove=*/false);
    Wait(0.7);
    ExpectNear(Find(63)->LocalPosition().XY(), RightStack, 0.01f);
}

TEST_F(OpponentsTest, StacksFollowTheScreen) {
    rack->OnTilePushedToStackPile(std::make_shared<Tile>(60), /*isAutoMove=*/false);
    Wait(0.1);
    Resize(1440, 1080);
    ExpectNear(Find(60)->LocalPosition().XY(), {3.46f, 3.64f}, 0.01f);
    Wait(1);
    ExpectNear(Find(60)->LocalPosition().XY(), {3.46f, 3.64f}, 0.01f);
}

TEST_F(OpponentsTest, EveryDealShowsItsIndicatorOnThePile) {
    const engine::Node* indicator = pile->GetNode().Find("Indicator");
    pile->SetTrumpTile(-1);
    EXPECT_FALSE(indicator->IsActive());
    for (const auto& [id, face] : {std::pair(0, "tiles/red_01"), {103, "tiles/yellow_13"}}) {
        pile->SetTrumpTile(id);
        EXPECT_TRUE(indicator->IsActive());
        EXPECT_EQ(indicator->Get<engine::SpriteRenderer>()->GetSprite()->Name(), face);
    }
}

TEST_F(OpponentsTest, TheShownIndicatorWobblesForFourSeconds) {
    const engine::Node* real = pile->GetNode().Find("Indicator");
    const engine::Node* shown = pile->GetNode().Find("ShownIndicator");
    pile->OnShowedTrump();
    Wait(3.9);
    EXPECT_TRUE(shown->IsActive());
    Wait(0.2);
    EXPECT_FALSE(shown->IsActive());
    EXPECT_TRUE(real->IsActive());
}

TEST_F(OpponentsTest, WhoGoesDoubleLooksIntoTheStacks) {
    std::vector<int> seen;
    const auto onPopup = table->model->OnShowGoingDoublePopup.Subscribe([&](const std::vector<TilePtr>& tiles) {
        for (const TilePtr& tile : tiles) seen.push_back(tile->Id);
    });
    table->hand->GoToDouble();
    auto& view = *stack.As<StackView>();
    for (const char* side : {"LeftDouble", "RightDouble"})    // towards the middle of the table
        EXPECT_EQ(view.GetNode().Find(side)->IsActive(), side == std::string("LeftDouble"));
    Press(view.GetNode().Find("LeftDouble")->Position().XY()), Release();
    EXPECT_EQ(seen, (std::vector<int>{27, 49, 9}));    // the top one first
}

}    // namespace
}    // namespace Tessaro
