#pragma once
#include "dev_scenarios/simulations/GamePlayUtils.h"
#include "table/rules/Index2D.h"

namespace Tessaro {
class BasicPlayerRackView;
class GameContext;
}    // namespace Tessaro

namespace Tessaro::Test::Simulation {

namespace GamePlayUtils = PlayMode::GamePlay::GamePlayUtils;

// The steps that scenarios at a table share.
class TableScenario : public PlayMode::IntegrationTestBase {
protected:
    static constexpr Index2D LastCell{13, 1};    // free after any deal

    bool LoadSceneOneTime() const override { return false; }

    void InitLogin();
    void PrepareTable();    // the user and three bots
    void Test_Create_Table(const std::string& gameStart);
    void LeaveTable();
    void GetThrowTileResponse(int tileId) { ReceiveMockGameRecord(GamePlayUtils::GetMockThrowTileResponse(tileId)); }
    void GetPickTileResponse(int tileId) { ReceiveMockGameRecord(GamePlayUtils::GetMockPickTileResponse(tileId)); }

    // The developer's moves.
    void WaitForPressOnPile();
    void WaitForDropInRack();
    Hand Draws(int tileId);    // from the left stack, or with Tile::PooledTileId from the pile

    GameContext& Table() const;
    BasicPlayerRackView& RackView() const;
    void ExpectInRack(int tileId, Place place = Place::current()) const;
};

}    // namespace Tessaro::Test::Simulation
