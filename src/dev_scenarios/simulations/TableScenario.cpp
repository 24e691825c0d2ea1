/*
 * Carries out the steps that table scenarios have in common, from login to leaving, by feeding
 * mocked server messages to the client with waits in between. The order is login, then table, then
 * deal, and the accessors work only once the table is the current context. The developer's moves
 * are wrapped as Hands, which look up the table when they run and not when they are made.
 */
#include "dev_scenarios/simulations/TableScenario.h"

#include "app/contexts/GameContext.h"
#include "dev_scenarios/Gestures.h"
#include "table/rules/PlayerRack.h"
#include "table/views/BasicPlayerRackView.h"

namespace Tessaro::Test::Simulation {

void TableScenario::InitLogin() {
    MockLogin(GamePlayUtils::MockUserModel);
    Wait(1);
}

// The user's own join comes first and has time to build the table before the bots arrive, all
// three without a pause.
void TableScenario::PrepareTable() {
    ReceiveMockGameResponse(GamePlayUtils::JoinedTable());
    Wait(1);
    ReceiveMockGameResponse(GamePlayUtils::User1Joined());
    ReceiveMockGameResponse(GamePlayUtils::User2Joined());
    ReceiveMockGameResponse(GamePlayUtils::User3Joined());
    Wait(1);
}

// Takes the finished start message, so each scenario can choose its deal.
void TableScenario::Test_Create_Table(const std::string& gameStart) {
    InitLogin();
    PrepareTable();
    ReceiveMockGameResponse(gameStart);
    Wait(0.5);
}

void TableScenario::LeaveTable() {
    ReceiveMockGameResponse(GamePlayUtils::LeaveTable());
    Wait(3);
}

// Leaves the tile pressed; a drop or a release has to follow.
void TableScenario::WaitForPressOnPile() {
    WaitForMouseDown("Press the pile and hold its tile", [this] {
        Wait(1);    // for the discard to land
        dev_scenarios::PressTile(Tile::PooledTileId);
    });
}

void TableScenario::WaitForDropInRack() {
    WaitForMouseUp("Drop it in the rack", [this] { dev_scenarios::CarryToRack(Table(), LastCell); });
}

TableScenario::Hand TableScenario::Draws(int tileId) {
    // The id is captured by value, since the Hand runs after this function has returned.
    return [this, tileId] {
        Wait(1);    // for the discard to land
        dev_scenarios::DragToRack(Table(), tileId, LastCell);
    };
}

GameContext& TableScenario::Table() const {
    // The cast gives null when another context is current, and ExpectPresent turns that into a
    // failed expectation.
    return ExpectPresent(dynamic_cast<GameContext*>(CurrentContext().Get()), "the table");
}

BasicPlayerRackView& TableScenario::RackView() const {
    return ExpectPresent(FindView<BasicPlayerRackView>(), "the own rack");
}

// Place defaults to the caller's position and is passed on, so a failure points at the scenario
// instead of this helper.
void TableScenario::ExpectInRack(int tileId, Place place) const {
    const auto rack = std::dynamic_pointer_cast<PlayerRack>(Table().Items().Racks[GameContext::Bottom]);
    const auto tiles = ExpectPresent(rack, "the own rack", place).TileListInRack().ToList();
    Expect(std::ranges::any_of(tiles, [&](const TilePtr& tile) { return tile->Id == tileId; }),
           "tile " + std::to_string(tileId) + " is in the rack", place);
}

}    // namespace Tessaro::Test::Simulation
