#include "tests/table/views/table_fixture.h"

namespace Tessaro {
namespace {

using engine::Vec2, engine::Vec3;

class TileTest : public tests::TableTest {};

struct Hand : TileViewContainer {
    void OnTileBeginDrag(TileView&, Vec3) override { heard += "begin "; }
    void OnTileDrag(TileView&, Vec3) override { heard += "drag "; }
    void OnTileEndDrag(TileView&, Vec3, TileViewContainer* below, float seconds, Vec3) override {
        heard += below == this ? "end-here " : "end ";
        lasted = seconds;
    }
    void OnTileLongPress(TileView& view) override { heard += "long ", flips ? view.FlipTileBack() : void(); }
    void OnTilePicked(TileView&) override { heard += "picked "; }
    void OnDoubleClick(TileView&) override { heard += "double "; }
    void OnClick(TileView&) override { heard += "click "; }
    std::string heard;
    float lasted = -1;
    bool flips = false;
};

TEST_F(TileTest, TellsWhatThePointerDoes) {
    Hand& hand = *engine::Node::Make("Hand", _layout.Get())->Add<Hand>();
    hand.GetNode().Add<engine::SpriteRenderer>();
    TileView& tile = OpenTile(3, {1, 0});
    tile.SetInputListener(&hand);
    const auto expect = [&](const char* heard) { EXPECT_EQ(std::exchange(hand.heard, ""), heard); };
    const auto tap = [] { Press({1, 0}), Release(); };

    tap();
    expect("begin end click ");
    Wait(0.3);
    tap();
    expect("double click ");    // the limit still counts from the first press
    Wait(0.05);
    tap();
    expect("begin end click ");

    Wait(1);
    Press({1, 0}), Wait(0.55), Release();
    expect("begin long end click ");
    EXPECT_NEAR(hand.lasted, 0.55f, 0.01f);

    Wait(1);
    Press({1, 0}), MoveTo({1.2f, 0}), Wait(0.6), Release();
    expect("begin drag end ");

    hand.flips = true;
    Wait(1);
    Press({1, 0}), Wait(0.6), Release();
    expect("begin long ");    // the end is reported after the flip
    Wait(0.7);
    expect("end ");
    EXPECT_NEAR(tile.Width(), 0.8f, 0.001f);
    ExpectNear(tile.LocalPosition().XY(), {1, 0}, 0.001f);

    tile.SetShowPick(true);
    Wait(1);
    const Vec2 pick = tile.GetNode().Find("Pick")->Position().XY();
    Press(pick), Release();
    Press(pick), Release();
    expect("begin picked end click begin picked end click ");    // never a double click

    Wait(1);
    Press({1, 0});
    tile.Hide();
    tile.Show();
    expect("begin end ");    // hiding ended the press
}

TEST_F(TileTest, ASecondPressAtTheLimitIsAlwaysADoubleClick) {
    Hand& hand = *engine::Node::Make("Hand", _layout.Get())->Add<Hand>();
    hand.GetNode().Add<engine::SpriteRenderer>();
    OpenTile(3, {1, 0}).SetInputListener(&hand);
    for (int round = 0; round < 20; ++round) {
        Wait(0.7);
        Press({1, 0}), Release();
        Wait(0.3);
        Press({1, 0}), Release();
        EXPECT_EQ(std::exchange(hand.heard, ""), "begin end click double click ") << round;
    }
}

// Between half and twice its time, by the way it has to go; all at once when it has none.
TEST_F(TileTest, MovesAsLongAsTheWayAsksFor) {
    const struct {
        float duration, way, seconds;
        bool dynamic = true;
    } cases[]{{0.6f, 1, 0.3f}, {0.6f, 7, 0.6f}, {0.6f, 20, 1.2f}, {0.2f, 20, 0.2f, false}, {0, 5, 0}};
    for (const auto& each : cases) {
        SCOPED_TRACE(testing::Message() << each.duration << " s over " << each.way);
        TileView& tile = OpenTile(3);
        const auto move = std::make_shared<TileMoveEvent>(tile, Vec3(each.way, 0), 0.5f, 0.6f, each.duration, 8);
        move->SetDynamicTiming(each.dynamic);
        move->Execute();
        if (each.seconds > 0) {
            Wait(each.seconds - 0.01);
            EXPECT_FALSE(move->IsCompleted());
            Wait(0.02);
        }
        EXPECT_TRUE(move->IsCompleted());
        ExpectNear(tile.LocalPosition().XY(), {each.way, 0}, 0.0001f);
        ExpectNear({tile.Width(), tile.Height()}, {0.5f, 0.6f}, 0.0001f);
        EXPECT_EQ(tile.GetNode().Get<engine::SpriteRenderer>()->GetOrder(),
                  (engine::DrawOrder{engine::Layer::Tile, 8}));
    }
}

// When a tile goes back to the pool, its moves that run or wait end without touching it, and those behind them go on.
TEST_F(TileTest, MovesEndWithWhomeverStartedThem) {
    TileView& taken = OpenTile(3);
    TileView& other = OpenTile(4);
    GameEventExecutor executor;
    const auto queue = [&](TileView& tile, float x) {
        executor.Enqueue(std::make_shared<TileMoveEvent>(tile, Vec3(x, 0), 0.5f, 0.6f, 0.6f, 0));
    };
    queue(taken, 5), queue(taken, 7), queue(other, 3);
    Wait(0.1);
    taken.Reset();
    const Vec3 place = taken.LocalPosition();
    Wait(0.4);
    EXPECT_EQ(taken.LocalPosition(), place);
    ExpectNear(other.LocalPosition().XY(), {3, 0}, 0.0001f);
}

}    // namespace
}    // namespace Tessaro
