#include "tests/support/client/hands_fixture.h"

#include "dev_scenarios/TableState.h"
#include "shell/screens/BasicPopupView.h"
#include "table/rules/StackPile.h"
#include "table/views/PoolView.h"
#include "table/views/StackView.h"

namespace tests {

using namespace Tessaro;
using engine::Vec2;
using TileViews = std::vector<const TileView*>;

namespace {

constexpr double LongFrame = 0.25;
constexpr double LongestMove = 1.2;    // of a tile, in seconds

double Now() { return engine::clock.UnscaledTime(); }
Vec2 PlaceOf(const engine::Component& component) { return component.GetNode().Position().XY(); }
const engine::SpriteRenderer& PictureOf(const TileView& view) { return *view.GetNode().Get<engine::SpriteRenderer>(); }
bool CanBeTouched(const TileView& view) { return view.GetNode().Get<engine::BoxCollider>()->IsActive(); }
bool Shows(const TileView& view, const char* mark) { return view.GetNode().Child(mark)->IsActive(); }

bool ShowsFace(const TileView& view) {
    return PictureOf(view).GetSprite() == view.GetNode().Get<TileSpriteHolder>()->GetSprite(*view.Tile());
}

const TileView* TakeOut(TileViews& views, int id) {
    const auto found = std::ranges::find(views, id, [](const TileView* view) { return view->Tile()->Id; });
    if (found == views.end()) return nullptr;
    const TileView* view = *found;
    views.erase(found);
    return view;
}

void ExpectLying(const TileView& view, Vec2 place, float width, const ITileInputListener& holder) {
    EXPECT_LT(engine::Length(PlaceOf(view) - place), 0.001f);
    EXPECT_NEAR(view.Width(), width, 0.001f);
    EXPECT_EQ(PictureOf(view).GetOrder().layer, engine::Layer::Tile);
    EXPECT_EQ(PictureOf(view).GetColor().a, 1);
    EXPECT_EQ(view.InputListener().Get(), &holder);
}

}    // namespace

HandsFixture::HandsFixture()
    : _onConsole(engine::console.Written.Subscribe(
          [](const engine::ConsoleLine& line) { EXPECT_NE(line.kind, engine::ConsoleKind::Exception) << line.text; })) {
    IgnoreErrors();    // refused moves and cut lines are reported
}

void HandsFixture::SitDown(const standin::GameServerOptions& options) {
    dev_scenarios::QuickGameOptions quickGame;
    quickGame.world.game = options;
    Start(quickGame);
    AwaitDeal();
}

void HandsFixture::AwaitDeal() {
    WaitUntil([this] { return ConfirmPopup(), Truth() && Model().IsGameActive; }, "tiles are dealt");
    Wait(1);
}

// --- time

void HandsFixture::Step(double seconds) {
    WholeClientTest::Step(seconds);
    if (!IsMyTurn()) _turnEnds.reset();
    else if (!_turnEnds) _turnEnds = Now() + (Truth()->HasDrawn() ? 35 : 32);
}

void HandsFixture::WaitUntil(const std::function<bool()>& isSo, const std::string& what) {
    for (const double end = Now() + 120; !isSo(); Step(LongFrame))
        if (Now() > end) GiveUp("waited two minutes in vain until " + what);
}

void HandsFixture::WaitUntilTurnHas(double seconds) {
    WaitUntil([&] { return !Truth() || (_turnEnds && *_turnEnds - Now() <= seconds); }, "the turn is nearly over");
}

void HandsFixture::LetTurnRunOut() {
    WaitUntil([this] { return !IsMyTurn(); }, "the turn has run out");
}

void HandsFixture::ComeToRest() {
    Release();
    LetAnswersIn();
    double since = Now();
    const auto isAtRest = [&] {
        if (Truth() && !IsMyTurn()) since = Now();
        return Now() - since > LongestMove + LongFrame;
    };
    WaitUntil(isAtRest, "the others have played");
}

// --- the finger

void HandsFixture::Press(Vec2 place) { engine::input.Press(engine::camera.ToScreen(place)), Step(0); }
void HandsFixture::MoveTo(Vec2 place) { engine::input.MoveTo(engine::camera.ToScreen(place)), Step(0); }
void HandsFixture::Release() { engine::input.Release(), Step(0); }

void HandsFixture::GoDouble() {
    Tap(Button("GoDouble"));
    WaitUntil([this] { return ConfirmPopup(), Model().AmIGoingDouble; }, "the server lets the person go double");
    Wait(1);
}

void HandsFixture::ConfirmPopup() {
    if (!engine::input.IsIdle() || !engine::scenes.First<BasicPopupView>()) return;
    engine::input.Click("BasicPopupView/Popup/Buttons/Right");
}

// --- the world around

void HandsFixture::HoldAnswers() { Get<IRemoteLayer>()->Pause(); }
void HandsFixture::LetAnswersIn() { Get<IRemoteLayer>()->Resume(), Step(0); }

void HandsFixture::LoseConnection() {
    Do(standin::Fault::Close);
    WaitUntil([] { return engine::scenes.First<BasicPopupView>() != nullptr; }, "the client says that the line is cut");
}

void HandsFixture::Reconnect() {
    const std::shared_ptr<GameContext> lost = client->Client().Table();
    WaitUntil([&] { return ConfirmPopup(), client->Client().Table() != lost; }, "the old table is gone");
    WaitUntil([this] { return IsAt(ContextType::Game); }, "the client is back at the table");
    Wait(1);    // the tiles are laid out
}

// --- where things are

Vec2 HandsFixture::Cell(Index2D cell) const {
    return RackView().GetNode().Parent()->World().Point(RackView().SlotPosition(cell)).XY();
}
Vec2 HandsFixture::CellOf(int tileId) const { return Cell(Rack().GetItemIndex(Tile(tileId)).value()); }
Vec2 HandsFixture::Stack(Place place) const { return PlaceOf(*Items().Stacks[place]->GetStackView().As<StackView>()); }
Vec2 HandsFixture::Pile() const { return engine::scenes.First<PoolView>()->GetNode().Child("Tiles")->Position().XY(); }
Vec2 HandsFixture::Button(const char* name) const {
    return RackView().GetNode().Child("Buttons")->Child(name)->Position().XY();
}

// --- what is known

PlayerRack& HandsFixture::Rack() const { return dynamic_cast<PlayerRack&>(*Items().Racks[GameContext::Bottom]); }
BasicPlayerRackView& HandsFixture::RackView() const { return *Rack().GetRackView().As<BasicPlayerRackView>(); }

bool HandsFixture::IsMyTurn() const {
    const auto game = Truth();
    return game && game->Turn() == Model().MyPosition;
}

TileViews HandsFixture::ShownTiles() const {
    TileViews shown;
    for (const auto& node : RackView().GetNode().Parent()->Children())
        if (const auto* view = node->Get<TileView>(); view && node->IsActive()) shown.push_back(view);
    return shown;
}

void HandsFixture::ExpectTableOfServer() const {
    const auto table = dev_scenarios::TableState::Of(*client->Client().Table(), Model());
    const auto game = Truth();
    TileViews shown = ShownTiles();
    ASSERT_TRUE(std::ranges::all_of(shown, [](const TileView* view) { return view->Tile() != nullptr; }));
    EXPECT_EQ(table.mayDraw, IsMyTurn() && !game->HasDrawn());
    EXPECT_EQ(table.mayDiscard, IsMyTurn() && game->HasDrawn());

    if (game) {
        EXPECT_THAT(table.hand, testing::UnorderedElementsAreArray(game->Hand(Model().MyPosition)));
        EXPECT_EQ(table.pile, game->PileCount());
        EXPECT_EQ(table.turn, game->Turn());
        ExpectHand(shown);
        for (const Place place : {Place::Bottom, Place::Right, Place::Top, Place::Left}) {
            const int seat = Items().Racks[place]->Index;
            EXPECT_EQ(table.stacks[seat], game->Discards(seat)) << "seat " << seat;
            ExpectStack(place, game->Discards(seat), shown);
        }
    } else {
        for (const auto& set : Model().LastEndGameData->WinnerTileIds)
            for (const int id : set) EXPECT_TRUE(TakeOut(shown, id)) << "the winner's tile " << id;
    }

    const TileView* top = TakeOut(shown, Tile::PooledTileId);
    if (top) ExpectLying(*top, Pile(), 0.66f, *engine::scenes.First<PoolView>());
    if (table.mayDraw) { EXPECT_TRUE(top && CanBeTouched(*top)); }
    for (const TileView* view : shown) ADD_FAILURE() << "tile " << view->Tile()->Id << " belongs nowhere";
}

void HandsFixture::ExpectHand(TileViews& shown) const {
    int chosen = 0, drawn = 0;
    for (const TilePtr& tile : Rack().TileListInRack().ToList()) {
        SCOPED_TRACE("on the rack, " + tile->ToString());
        const TileView* view = TakeOut(shown, tile->Id);
        ASSERT_TRUE(view);
        ExpectLying(*view, CellOf(tile->Id), Cell({1, 0}).x - Cell({0, 0}).x, RackView());
        EXPECT_TRUE(CanBeTouched(*view));
        EXPECT_TRUE(ShowsFace(*view) || tile->IsJoker);
        EXPECT_FALSE(Shows(*view, "Shadow"));
        chosen += Shows(*view, "Selected");
        drawn += Shows(*view, "Drawn");
    }
    EXPECT_LE(chosen, 1);
    EXPECT_LE(drawn, Rack().CanPush() ? 1 : 0);
}

void HandsFixture::ExpectStack(Place place, const standin::Tiles& ids, TileViews& shown) const {
    const auto stack = Items().Stacks[place]->GetStackView().As<StackView>();
    const engine::Node& node = stack->GetNode();
    const bool offersLook = node.Child("LeftDouble")->IsActive() || node.Child("RightDouble")->IsActive();
    EXPECT_EQ(offersLook, Truth()->GoesDouble(Model().MyPosition)) << "stack " << place;
    int below = -1;
    for (const int id : ids) {
        SCOPED_TRACE(testing::Message() << "on stack " << place << ", tile " << id);
        const TileView* view = TakeOut(shown, id);
        ASSERT_TRUE(view);
        ExpectLying(*view, Stack(place), 0.678f, *stack);
        EXPECT_TRUE(ShowsFace(*view));
        EXPECT_FALSE(Shows(*view, "Selected") || Shows(*view, "Drawn") || Shows(*view, "Pick"));
        const int order = PictureOf(*view).GetOrder().order;
        EXPECT_GT(order, std::exchange(below, order));
        if (place == Place::Left && Rack().CanDraw()) { EXPECT_EQ(CanBeTouched(*view), id == ids.back()); }
    }
}

testing::AssertionResult HandsFixture::TryToPlayTurn() {
    if (!IsMyTurn()) return testing::AssertionFailure() << "it isn't the person's turn";
    if (!Truth()->HasDrawn()) Carry(Pile(), Cell({13, 1})), Wait(0.5);
    Carry(CellOf(Truth().value().Hand(Model().MyPosition).front()), Stack(Place::Bottom));
    Wait(0.5);
    if (!IsMyTurn()) return testing::AssertionSuccess();
    return testing::AssertionFailure() << "the server waits for " << (Truth()->HasDrawn() ? "the discard" : "the draw");
}

}    // namespace tests
