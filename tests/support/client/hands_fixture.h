#pragma once
#include <functional>
#include <optional>

#include "app/contexts/GameContext.h"
#include "engine/base/console.h"
#include "engine/device/screen.h"
#include "table/model/ActiveGameModel.h"
#include "table/rules/PlayerRack.h"
#include "table/views/BasicPlayerRackView.h"
#include "tests/support/client/whole_client_fixture.h"

namespace tests {

// A person with one finger at a table of the whole client, and a look at what the server knows. Places are in world
// coordinates. Every run is the same.
class HandsFixture : public WholeClientTest {
public:
    using Place = Tessaro::GameContext::Place;
    using Vec2 = engine::Vec2;

    HandsFixture();

    void SitDown(const standin::GameServerOptions& options);    // and wait for the deal
    void AwaitDeal();

    // Time.
    void Step(double seconds) override;
    void WaitUntil(const std::function<bool()>& isSo, const std::string& what);    // in long frames
    void WaitUntilTurnHas(double seconds);    // until so much of the player's next turn is left
    void LetTurnRunOut();
    void ComeToRest();    // nothing is held, and the server waits for the person or for the next game

    // The finger.
    void Press(Vec2 place);
    void MoveTo(Vec2 place);
    void Release();
    void Tap(Vec2 place) { Press(place), Release(); }
    void DoubleTap(Vec2 place) { Tap(place), Wait(0.1), Tap(place); }
    void Lift(Vec2 from) { Press(from), MoveTo(Cloth); }
    void Drop(Vec2 to) { MoveTo(to), Release(); }
    void Carry(Vec2 from, Vec2 to) { Lift(from), Wait(0.35), Drop(to); }
    void Sort(const char* button) { Tap(Button(button)), Step(0); }
    void LetSortCome() { RackView().OnPairSortClicked(), Step(0); }    // as if its slow worker were done only now
    void GoDouble();

    // The world around.
    void Do(standin::Fault fault) { Server().Do(fault); }
    void HoldAnswers();    // the line is slow: the server hears, and what it says comes later
    void LetAnswersIn();
    void LoseConnection();    // until the client has noticed
    void Reconnect();

    // Where things are.
    static constexpr Vec2 Cloth{-1.5f, -0.2f}, OffScreen{40, -30};
    Vec2 Cell(Tessaro::Index2D cell) const;
    Vec2 CellOf(int tileId) const;
    Vec2 Stack(Place place) const;
    Vec2 Pile() const;
    Vec2 Button(const char* name) const;

    // What is known.
    std::optional<standin::Game> Truth() const { return Server().GameOf(Guest); }
    Tessaro::ActiveGameModel& Model() const { return *Get<Tessaro::ActiveGameModel>(); }
    Tessaro::PlayerRack& Rack() const;
    bool IsMyTurn() const;    // says the server

    void ExpectTableOfServer() const;            // the client shows what the server knows; only at rest
    testing::AssertionResult TryToPlayTurn();    // draws and discards; whether the server has taken it

private:
    void ConfirmPopup();
    Tessaro::GameContext::TableItems Items() const { return client->Client().Table()->Items(); }
    Tessaro::BasicPlayerRackView& RackView() const;
    std::vector<const Tessaro::TileView*> ShownTiles() const;
    void ExpectHand(std::vector<const Tessaro::TileView*>& shown) const;
    void ExpectStack(Place place, const standin::Tiles& ids, std::vector<const Tessaro::TileView*>& shown) const;

    std::optional<double> _turnEnds;    // while it is the person's
    engine::Subscription _onConsole;
};

}    // namespace tests
