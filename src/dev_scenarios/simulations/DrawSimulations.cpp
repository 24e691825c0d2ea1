// The user draws by hand, and the server answers.
#include "dev_scenarios/Gestures.h"
#include "dev_scenarios/Scenarios.h"
#include "dev_scenarios/simulations/TableScenario.h"
#include "table/views/BasicPlayerRackView.h"

namespace Tessaro::Test::Simulation {

using GamePlayUtils::FakeJoker;

// Draws into a rack that was sorted or arranged beforehand. The scenarios differ in where the tile
// comes from and in whether the server's answer arrives before or after the tile is let go.
class PickingTileToEmptySlot : public TableScenario {
public:
    // The discard and the Hand must name the same tile, as the drag finds it by id. No pick
    // response follows, since the tile is already known.
    void Test_Pick_TileView_From_Stack() {
        Test_Create_Table(GamePlayUtils::GameStart());
        RackView().OnRunSortClicked();
        GetThrowTileResponse(2);
        WaitForKey(engine::Key::Escape, "Take the discard", Draws(2));
        LeaveTable();
    }

    // The tile is let go on Space and the answer comes only then, so the view has to wait for its
    // face without being held.
    void Test_Pick_TileView_From_Pool() {
        Test_Create_Table(GamePlayUtils::GameStart());
        Wait(0.1);
        RackView().OnRunSortClicked();
        GetThrowTileResponse(FakeJoker);
        WaitForPressOnPile();
        WaitForKey(engine::Key::Space, "Let it go", LetsGo());
        GetPickTileResponse(2);
        WaitForKey(engine::Key::Escape);
        LeaveTable();
    }

    // Moves tile 0, the first of the default deal, to a cell of its own instead of pressing a sort
    // button, so the draw meets a hand-made layout.
    void Test_Pick_TileView_From_Pool_Custom_Sort() {
        Test_Create_Table(GamePlayUtils::GameStart());
        WaitForKey(engine::Key::Escape, "Arrange the rack", [this] {
            Wait(1);    // for the deal to end
            dev_scenarios::DragToRack(Table(), 0, {6, 1});
        });
        GetThrowTileResponse(FakeJoker);
        // A tile of the pile is dragged by the pooled id, as its real id, here 3, is known only
        // from the response that follows.
        WaitForKey(engine::Key::Escape, "Draw from the pile", Draws(Tile::PooledTileId));
        GetPickTileResponse(3);
        WaitForKey(engine::Key::Escape);
        LeaveTable();
    }

    // The reverse order of the plain pool scenario: the answer arrives while the tile is still
    // held, and letting go comes after it.
    void Test_Pick_TileView_From_Pool_GoingDouble() {
        Test_Create_Table(GamePlayUtils::GameStart());
        GoToDouble();
        RackView().OnPairSortClicked();
        GetThrowTileResponse(2);
        WaitForPressOnPile();
        GetPickTileResponse(2);
        WaitForKey(engine::Key::Escape, "Let it go", LetsGo());
        LeaveTable();
    }

private:
    // Ends the press that WaitForPressOnPile left open, so it is of use only after that step.
    static Hand LetsGo() {
        return [] { engine::input.Release(); };
    }
    void GoToDouble() {
        ReceiveMockGameResponse(GamePlayUtils::GoingDouble());
        Wait(1);
    }
};

// Draws a tile and checks by id that it ended up in the rack. From the pile, the response is sent
// between press and drop, so the tile gets its face in the developer's hand.
class WaitingForPickResponseTest : public TableScenario {
public:
    void Test_Pick_Joker_TileView_From_Stack() { PickFromStack(Okey); }
    void Test_Pick_Joker_TileView_From_Pool() { PickFromPool(Okey); }
    void Test_Pick_Regular_TileView_From_Stack() { PickFromStack(Regular); }
    void Test_Pick_Regular_TileView_From_Pool() { PickFromPool(Regular); }

    // The view is fetched before the response, so the transparency is set on the very object that
    // was in hand when the answer came. It ends with the drop and makes no check of the rack.
    void Test_Pick_Null_TileView_From_Pool() {
        HoldTileOfPile();
        TileView& pulled = ExpectPresent(RackView().LastPulledTileView(), "the drawn tile");
        GetPickTileResponse(Regular);
        pulled.SetTransparency(0.25f);
        WaitForDropInRack();
    }

private:
    // 88 is also the id right after 87, the indicator of the default deal.
    static constexpr int Okey = 88, Regular = 2;    // neither was dealt, as the rack tells tiles apart by id

    // Like Test_Create_Table but slower: the waits add up to 5 instead of 3.5.
    void Deal() {
        InitLogin();
        Wait(1);
        PrepareTable();
        ReceiveMockGameResponse(GamePlayUtils::GameStart());
        Wait(1);
    }

    // The id thrown is the id dragged and the id looked for, so one parameter serves all three
    // steps.
    void PickFromStack(int tileId) {
        Deal();
        GetThrowTileResponse(tileId);
        WaitForMouseUp("Drag the discard into the rack", Draws(tileId));
        Wait(1);
        ExpectInRack(tileId);
    }

    // Returns with the tile still held; the caller has to send the response and then drop it.
    void HoldTileOfPile() {
        Deal();
        GetThrowTileResponse(FakeJoker);
        WaitForPressOnPile();
        Wait(1);
    }

    // The answer must come before the drop, or this would no longer test a tile that changes while
    // it is held.
    void PickFromPool(int tileId) {
        HoldTileOfPile();
        GetPickTileResponse(tileId);
        WaitForDropInRack();
        Wait(1);
        ExpectInRack(tileId);
    }
};

}    // namespace Tessaro::Test::Simulation

// A scenario can be chosen only if it is listed here; a new method in the classes above needs its
// own SCENARIO entry.
void dev_scenarios::AddDrawSimulations(ScenarioList& list) {
    using Picking = Tessaro::Test::Simulation::PickingTileToEmptySlot;
    list.Add<Picking>("PickingTileToEmptySlot", {SCENARIO(Picking, Test_Pick_TileView_From_Stack),
                                                 SCENARIO(Picking, Test_Pick_TileView_From_Pool),
                                                 SCENARIO(Picking, Test_Pick_TileView_From_Pool_Custom_Sort),
                                                 SCENARIO(Picking, Test_Pick_TileView_From_Pool_GoingDouble)});
    using Waiting = Tessaro::Test::Simulation::WaitingForPickResponseTest;
    list.Add<Waiting>("WaitingForPickResponseTest", {SCENARIO(Waiting, Test_Pick_Joker_TileView_From_Stack),
                                                     SCENARIO(Waiting, Test_Pick_Joker_TileView_From_Pool),
                                                     SCENARIO(Waiting, Test_Pick_Regular_TileView_From_Stack),
                                                     SCENARIO(Waiting, Test_Pick_Regular_TileView_From_Pool),
                                                     SCENARIO(Waiting, Test_Pick_Null_TileView_From_Pool)});
}
