#include "table/views/BasicPlayerRackView.h"
#include "tests/support/wait.h"
#include "tests/table/views/table_fixture.h"

namespace Tessaro {
namespace {

using engine::Vec2;

const Vec2 Pile{-0.47f, 1.38f}, OwnStack{3.46f, -0.11f}, DrawStack{-3.46f, -0.11f}, Cloth{0, -0.6f};
constexpr Index2D First{0, 0}, Group{5, 0}, Lonely{13, 0};    // where the sample has them

// The player's hand under a finger, from the view files to the rules.
class RackTest : public tests::TableTest {
protected:
    RackTest() {
        for (const char* view : {"Rack", "RemoteStack", "PlayerStack", "PlayerPool"})
            engine::LoadView(view, _layout.Get());
        table = _layout->Add<TableSample>();
        table->Fill();
        view = _layout->GetInChildren<BasicPlayerRackView>();
        all = Shown().size();
        Wait(1);
    }

    static Vec2 Cell(Index2D cell) {
        const engine::Rect seen = engine::camera.Visible();
        return {-5.2f + 0.8f * static_cast<float>(cell.ColumnIndex),
                seen.y + 1.91f - 1.18f * static_cast<float>(cell.RowIndex)};
    }
    int At(Index2D cell) const {
        const TilePtr tile = table->hand->GetItemAt(cell);
        return tile ? tile->Id : -1;
    }
    void Carry(Vec2 from, Vec2 to, double hold = 0.1) {
        Press(from), Wait(hold), MoveTo(from + Vec2{0.2f, 0}), MoveTo(to), Wait(0.35), Release();
    }

    std::vector<TileView*> Shown() const {
        std::vector<TileView*> shown;
        for (const auto& node : _layout->Children())
            if (auto* tile = node->Get<TileView>(); tile && node->IsActive()) shown.push_back(tile);
        return shown;
    }
    std::vector<int> MarkedAsDrawn() const {
        std::vector<int> ids;
        for (const TileView* tile : Shown())
            if (tile->GetNode().Child("Drawn")->IsActive()) ids.push_back(tile->Tile()->Id);
        return ids;
    }
    // Each tile of the hand is there once, exactly in its cell and at rest, and nothing else came or went.
    void ExpectTidy() {
        Wait(1.5);
        const auto shown = Shown();
        EXPECT_EQ(shown.size(), all);
        for (int row = 0; row < 2; ++row)
            for (int column = 0; column < 14; ++column) {
                const int id = At({column, row});
                if (id < 0) continue;
                SCOPED_TRACE(testing::Message() << "tile " << id << " in column " << column);
                std::vector<TileView*> found;
                for (TileView* tile : shown)
                    if (tile->Tile() && tile->Tile()->Id == id && tile->InputListener().Get() == view)
                        found.push_back(tile);
                ASSERT_EQ(found.size(), 1u);
                ExpectNear(found[0]->LocalPosition().XY(), Cell({column, row}), 0.01f);
                ExpectNear({found[0]->Width(), found[0]->Height()}, {0.8f, 1.08f}, 0.002f);
                const auto* face = found[0]->GetNode().Get<engine::SpriteRenderer>();
                EXPECT_EQ(face->GetOrder().layer, engine::Layer::Tile);
                EXPECT_EQ(face->GetSprite() == found[0]->GetNode().Get<TileSpriteHolder>()->TileBackFace(),
                          found[0]->Tile()->IsJoker)
                    << "the okey alone lies face down";
            }
    }

    TableSample* table;
    BasicPlayerRackView* view;
    std::size_t all;
};

TEST_F(RackTest, TilesGoToTheNearestCellAndPushOthersAside) {
    ExpectTidy();
    const int lonely = At(Lonely);
    Carry(Cell(Lonely), Cell({10, 1}) + Vec2{0.3f, 0.3f});
    EXPECT_EQ(At({10, 1}), lonely);
    ExpectTidy();
    Carry(Cell({10, 1}), Cell({1, 0}));    // into the run
    EXPECT_EQ(At({1, 0}), lonely);
    EXPECT_EQ(table->hand->GetTileCount(), 15);
    ExpectTidy();
    Carry(Cell({1, 0}), Cloth);    // nowhere
    EXPECT_EQ(At({1, 0}), lonely);
    ExpectTidy();

    Press(Cell({1, 0})), Release();    // a tap on the tile, and one on where it shall go
    Wait(0.5);
    Press(Cell({9, 1})), Release();
    EXPECT_EQ(At({9, 1}), lonely);
    ExpectTidy();
}

TEST_F(RackTest, ALongPressTakesTheWholeSet) {
    const std::vector<int> run{At({0, 0}), At({1, 0}), At({2, 0}), At({3, 0})};
    Carry(Cell({1, 0}), Cell({9, 1}), 0.6);
    EXPECT_EQ((std::vector<int>{At({8, 1}), At({9, 1}), At({10, 1}), At({11, 1})}), run);
    ExpectTidy();
    Carry(Cell({9, 1}), OwnStack, 0.6);    // nobody discards a set
    EXPECT_EQ(table->hand->GetTileCount(), 15);
    ExpectTidy();
}

TEST_F(RackTest, OneTileIsDiscardedPerTurn) {
    for (const bool byDrag : {true, false}) {
        SCOPED_TRACE(byDrag ? "dropped on the stack" : "clicked twice");
        const auto discard = [&](Index2D cell) {
            if (byDrag) return Carry(Cell(cell), OwnStack);
            Press(Cell(cell)), Release(), Wait(0.1), Press(Cell(cell)), Release();
        };
        const Index2D first = byDrag ? Lonely : Group, second = byDrag ? Index2D{13, 1} : First;
        const int count = table->hand->GetTileCount(), id = At(first);
        table->hand->LetDiscard();
        discard(first);
        EXPECT_EQ(At(first), -1);
        EXPECT_EQ(table->stacks[TablePosition::Bottom]->Peek()->Id, id);
        ExpectTidy();
        discard(second);
        EXPECT_EQ(table->hand->GetTileCount(), count - 1);
        ExpectTidy();
    }
}

TEST_F(RackTest, OnlyTwoQuickClicksDiscard) {
    const Vec2 tile = Cell(Lonely);
    const auto click = [&](double until = 0.1) { Press(tile), Release(), Wait(until); };
    const auto count = [&] { return table->hand->GetTileCount(); };
    table->hand->LetDiscard();
    for (int i = 0; i < 2; ++i) engine::input.Press(engine::camera.ToScreen(tile)), engine::input.Release();
    Step(1);    // the window stood still
    EXPECT_EQ(count(), 15);
    click(1);
    EXPECT_EQ(count(), 15) << "the one before may be a second older";

    Carry(tile, tile + Vec2{0.3f, 0});
    Wait(0.1);
    click(0.15);    // it flies back, and can't be caught
    click();
    EXPECT_EQ(count(), 15);
    click();
    EXPECT_EQ(count(), 14);
}

TEST_F(RackTest, WhoTakesATileAgainKeepsIt) {
    constexpr Index2D other{10, 1}, firstFree{4, 0};
    const auto flick = [&](Index2D from, Index2D to) { Press(Cell(from)), MoveTo(Cloth), MoveTo(Cell(to)), Release(); };
    const auto countAfterPress = [&](Index2D cell) {
        Press(Cell(cell)), Release(), Wait(1);
        return table->hand->GetTileCount();
    };
    flick(Lonely, other), Wait(0.25);
    EXPECT_EQ(countAfterPress(other), 15);
    flick(other, other), Wait(0.1);    // let go exactly in its cell, it needn't slide there
    EXPECT_EQ(countAfterPress(other), 15);

    table->hand->OnTurnStarted();
    Press(Pile), table->pile->Reveal(std::make_shared<Tile>(60, TableSample::Indicator)), Release(), Wait(0.25);
    EXPECT_EQ(countAfterPress(firstFree), 16);
}

TEST_F(RackTest, TheOkeyIsThrownByDraggingAlone) {
    constexpr Index2D free{11, 1};
    table->hand->AddTileAt(std::make_shared<Tile>(TableSample::Indicator + 1, TableSample::Indicator), free);
    Press(Cell(free)), Release(), Wait(0.1), Press(Cell(free));
    EXPECT_EQ(At(free), TableSample::Indicator + 1);
    MoveTo(Cloth), MoveTo(OwnStack), Release();
    EXPECT_EQ(table->stacks[TablePosition::Bottom]->Peek()->Id, TableSample::Indicator + 1);
}

TEST_F(RackTest, LightsUpWhereTheNextMoveIs) {
    const auto lit = [&] {
        Wait(0.1);
        std::string places;
        for (const auto& place : _layout->Children())
            place->Visit([&](const engine::Node& node) {
                if (node.Name().ends_with("Cue") && node.IsActiveInScene()) places += place->Name() + " ";
            });
        return places;
    };
    EXPECT_EQ(lit(), "RemoteStack ");
    Carry(Cell(Lonely), OwnStack);    // and the turn comes back at once
    EXPECT_EQ(lit(), "PlayerStack PlayerPool ");
    table->stacks[TablePosition::Left]->Reset();
    EXPECT_EQ(lit(), "PlayerPool ");
    table->hand->OnTurnEnded();
    EXPECT_EQ(lit(), "");
}

TEST_F(RackTest, ThePileLightsUpForATileThatMayEndTheGame) {
    const auto isLit = [&] { return _layout->Find("PlayerPool/DrawCue")->IsActiveInScene(); };
    const auto isLitFor = [&](Vec2 place, double hold = 0.1) {
        Press(place), Wait(hold);
        EXPECT_FALSE(isLit()) << "it is only touched";
        MoveTo(Cloth), Wait(0.1);
        const bool isLitInTheAir = isLit();
        MoveTo(Cell({10, 1})), Release(), Wait(0.5);
        return isLitInTheAir;
    };
    table->pile->SetTileCount(0);    // the last one is drawn
    EXPECT_TRUE(isLitFor(Cell(Lonely)));
    EXPECT_FALSE(isLitFor(Cell(First), 0.6)) << "a whole set";
    table->hand->OnTurnEnded();
    EXPECT_FALSE(isLitFor(Cell(Group)));

    table->hand->OnTurnStarted();
    EXPECT_FALSE(isLitFor(DrawStack)) << "nobody puts back there what he draws";
    EXPECT_TRUE(isLitFor(Cell({10, 1})));
}

// Pressed on the pile or the stack, the tile is in the player's hand at once and goes where the finger goes.
TEST_F(RackTest, DrawsAndPlacesInOneGesture) {
    table->hand->OnTurnEnded();
    Carry(Pile, Cell({9, 1}));
    EXPECT_EQ(table->hand->GetTileCount(), 15);    // not the player's turn

    table->hand->OnTurnStarted();
    Press(Pile), MoveTo(Pile + Vec2{0.3f, -0.3f}), MoveTo(Cloth);
    const int okey = TableSample::Indicator + 1;
    const auto drawn = std::make_shared<Tile>(okey, TableSample::Indicator);
    const Index2D free{4, 0};    // the first one
    EXPECT_EQ(At(free), Tile::PooledTileId);
    table->pile->Reveal(drawn);    // the server answers while it is in the air
    EXPECT_EQ(At(free), okey);
    MoveTo(Cell({9, 1})), Release();
    EXPECT_EQ(At({9, 1}), okey);
    ExpectTidy();
    EXPECT_EQ(MarkedAsDrawn(), std::vector{okey});
    Carry(DrawStack, Cell({11, 1}));    // a second draw in the same turn
    EXPECT_EQ(table->hand->GetTileCount(), 16);

    table->hand->OnTurnStarted();
    const int top = table->stacks[TablePosition::Left]->Peek()->Id;
    Carry(DrawStack, Cell({11, 1}));
    EXPECT_EQ(At({11, 1}), top);
    ExpectTidy();
    EXPECT_EQ(MarkedAsDrawn(), std::vector{top});
}

// A tap on the rack moves the drawn tile, so no other may look as if it were meant.
TEST_F(RackTest, ADrawnTileEndsTheChoiceOfAnother) {
    const auto isMarked = [](const TileView* tile) { return tile->GetNode().Child("Selected")->IsActive(); };
    Press(Cell(Lonely)), Release();
    EXPECT_EQ(std::ranges::count_if(Shown(), isMarked), 1);
    table->hand->OnTurnStarted();
    const int top = table->stacks[TablePosition::Left]->Peek()->Id;
    Press(DrawStack), Release(), Wait(0.5);
    EXPECT_EQ(std::ranges::count_if(Shown(), isMarked), 0);
    Press(Cell({11, 1})), Release();
    EXPECT_EQ(At({11, 1}), top);
}

// A tile that a slow finger has just drawn from the pile does neither.
TEST_F(RackTest, OnThePileATileFinishesOrShowsTheIndicator) {
    TableSample::Hand& hand = *table->hand;
    const Vec2 corner{-0.35f, -0.45f}, besidePile{-1.15f, 0.25f};
    for (const auto& [grip, to] : {std::pair(Vec2(), Pile), {corner, besidePile}}) {
        Press(Cell(Lonely) + grip), MoveTo(to), Release();    // however quickly
        EXPECT_EQ(std::exchange(hand.finishedWith, nullptr), hand.GetItemAt(Lonely));
        ExpectTidy();
    }

    // In the first turn, too, but the indicator's twin shows it; with fewer than 15 tiles none finishes.
    table->model->IsTrumpTurn = true;
    constexpr Index2D twin{4, 1}, fakeOkey{5, 1};
    const auto dropped = [&](Index2D cell) {
        hand.shownIndicator = -1;
        hand.finishedWith = nullptr;
        const int tile = At(cell);
        Carry(Cell(cell), Pile);
        ExpectTidy();
        return std::pair(hand.finishedWith ? hand.finishedWith->Id == tile : false, hand.shownIndicator == tile);
    };
    const std::pair finishes(true, false), shows(false, true);
    EXPECT_EQ(dropped(Lonely), finishes);
    EXPECT_EQ(dropped(fakeOkey), finishes);
    const RackList complete = hand.TileListInRack();
    EXPECT_EQ(dropped(twin), shows);
    EXPECT_TRUE(std::ranges::equal(complete, hand.TileListInRack())) << "it may win as it lies";

    hand.shownIndicator = -1;
    hand.finishedWith = nullptr;
    hand.OnTurnStarted();
    Press(Pile), Wait(0.5);
    // The drawn tile appears under the finger.
    table->pile->Reveal(std::make_shared<Tile>(60, TableSample::Indicator));
    Release();
    EXPECT_EQ(hand.shownIndicator, -1);
    EXPECT_EQ(At({4, 0}), 60);    // the first free cell, not the one nearest to the pile
    ExpectTidy();

    for (const Index2D cell : {First, Group}) {
        hand.LetDiscard();
        hand.PushTileToStackPileForAutoThrow(hand.GetItemAt(cell));
    }
    EXPECT_EQ(dropped(Lonely), shows);
}

TEST_F(RackTest, WhoOnlyDrawsFromThePileDoesNotFinish) {
    const struct {
        const char* how;
        double hold;
        float way;
        bool finishes;
    } cases[]{{"a slow press of a hand that trembles", 0.5, 0.15f, false},
              {"a quick one that slips", 0.1, 0.4f, false},
              {"a drag", 0.5, 0.4f, true}};
    for (const auto& each : cases) {
        table->hand->OnTurnStarted();
        table->pile->SetTopTile(std::make_shared<Tile>(Tile::PooledTileId));
        Press(Pile), Wait(each.hold);
        const auto drawn = std::make_shared<Tile>(60, TableSample::Indicator);
        table->pile->Reveal(drawn);
        MoveTo(Pile + Vec2{each.way, 0}), Release();
        EXPECT_EQ(std::exchange(table->hand->finishedWith, nullptr), each.finishes ? drawn : nullptr) << each.how;
        Wait(0.5);
        table->hand->PushTileToStackPileForAutoThrow(drawn);
    }
}

TEST_F(RackTest, SortsByBothButtons) {
    for (const char* button : {"SortRuns", "SortPairs"}) {
        SCOPED_TRACE(button);
        const RackList before = table->hand->TileListInRack();
        const auto isSorted = [&] {
            return !std::equal(before.begin(), before.end(), table->hand->TileListInRack().begin());
        };
        const auto press = [&] { Press(_layout->Find("Rack/Buttons")->Child(button)->Position().XY()), Release(); };
        press();
        ASSERT_TRUE(tests::WaitUntil(isSorted, [] { engine::StepFrame(0); }));
        ExpectTidy();
    }
}

// Whatever happens while a tile is in the air, each ends where the rules have it.
TEST_F(RackTest, NothingIsLostWhenAGestureIsInterrupted) {
    const struct {
        const char* what;
        std::function<void()> happens;
    } cases[]{
        {"the window changes", [&] { Resize(1440, 1080); }},
        {"and again", [&] { Resize(1920, 1080); }},
        {"the table is hidden for a while", [&] { _layout->SetActive(false), Wait(0.1), _layout->SetActive(true); }},
        {"the server discards another",
         [&] { table->hand->PushTileToStackPileForAutoThrow(table->hand->GetItemAt({13, 1})); }},
        {"the server discards this one",
         [&] {
             table->hand->LetDiscard(), table->hand->PushTileToStackPileForAutoThrow(table->hand->GetItemAt(Lonely));
         }},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        Press(Cell(Lonely)), MoveTo(Cloth), MoveTo({1, 1});
        each.happens();
        Wait(0.1);
        MoveTo({0.5f, 0.5f}), Release();
        ExpectTidy();
    }

    // A new deal, with one tile under the finger and others on their way.
    const auto newDeal = [&] {
        std::vector<TilePtr> tiles;
        for (int id = 60; id < 74; ++id) tiles.push_back(std::make_shared<Tile>(id, TableSample::Indicator));
        all += tiles.size() - static_cast<std::size_t>(table->hand->GetTileCount());
        table->hand->Reset();
        table->hand->AddTiles(tiles);
    };
    Carry(Cell(First), Cell({1, 0}));
    Press(Cell(Group)), MoveTo(Cloth), MoveTo({1, 1});
    newDeal();
    MoveTo({0.5f, 0.5f}), Release();
    ExpectTidy();
    Press(Cell(First)), Release(), Wait(0.5);
    newDeal();
    Press(Cell({12, 1})), Release();    // the tile chosen before is gone
    EXPECT_EQ(At({12, 1}), -1);
    ExpectTidy();
}

TEST_F(RackTest, ShowsTheWinnersSetsApart) {
    std::vector<TileSetPtr> sets;
    int id = 0;
    for (const int size : {5, 4, 3, 3}) {
        std::vector<TilePtr> tiles;
        for (int i = 0; i < size; ++i) tiles.push_back(std::make_shared<Tile>(id++, TableSample::Indicator));
        sets.push_back(std::make_shared<TileSet>(tiles, TableSample::Indicator));
    }
    table->hand->Reset();
    table->hand->AddTilesForGameEnd(sets);
    Resize(1440, 1080);    // what is shown stays as it is
    const std::map<int, Index2D> expected{{0, {0, 0}},  {4, {4, 0}},   {5, {6, 0}},  {8, {9, 0}},
                                          {9, {11, 0}}, {11, {13, 0}}, {12, {0, 1}}, {14, {2, 1}}};
    std::size_t found = 0;
    for (const TileView* tile : Shown())
        if (const auto cell = expected.find(tile->Tile()->Id);
            cell != expected.end() && tile->InputListener().Get() == view) {
            ++found;
            ExpectNear(tile->LocalPosition().XY(), Cell(cell->second), 0.01f);
        }
    EXPECT_EQ(found, expected.size());
}

TEST_F(RackTest, KeepsRoomForItsButtonsBesideANotch) {
    const auto width = [&] { return view->LocalScale().x; };
    EXPECT_NEAR(width(), 1, 0.002f);
    for (int i = 0; i < 3; ++i) {    // not smaller each time
        Resize(2160, 1080, {200 + i, 0, 0, 0});
        EXPECT_NEAR(width(), 1960.f / 2160, 0.003f);
    }
}

}    // namespace
}    // namespace Tessaro
