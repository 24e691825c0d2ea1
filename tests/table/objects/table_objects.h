#pragma once
#include <gmock/gmock.h>

#include "server_link/models/UserModel.h"
#include "server_link/requests/GameServerRequestService.h"
#include "server_link/requests/IRequest.h"
#include "shell/utils/Util.h"
#include "table/model/ActiveGameModel.h"
#include "table/model/InfoBarModel.h"
#include "table/objects/RemotePlayerPool.h"
#include "table/objects/RemotePlayerRack.h"
#include "table/objects/RemoteRack.h"
#include "table/objects/RemoteStacks.h"
#include "table/rules/TilePool.h"
#include "tests/support/client/screens_fixture.h"
#include "tests/support/fakes/experiments.h"
#include "tests/support/fakes/remote_layer.h"

namespace tests {

using Ids = std::vector<int>;
using namespace Tessaro;

inline Ids IdsOf(const std::vector<TilePtr>& tiles) {
    Ids ids;
    for (const TilePtr& tile : tiles) ids.push_back(tile->Id);
    return ids;
}

// --- views that only remember what they were told to show

template <class View> struct PlainView : View {
    bool isShown = false;
    void Show() override { isShown = true; }
    void Hide() override { isShown = false; }
    void Dispose() override {}
};

struct PlainRackView : PlainView<IRackView>, IPlayerRackView {
    std::vector<TilePtr> tiles;
    int sorts = 0;
    std::weak_ptr<PlayerRack> rack;    // none for opponents, who hide their tiles

    void Take(const TilePtr& tile) {
        if (!rack.expired()) tiles.push_back(tile);
    }

    void SetPosition(TablePosition) override {}
    TileView* GetTileView(const TilePtr&) override { return nullptr; }
    void Push(TileView&) override {}
    void OnTilePushedToStackPile(const TilePtr& tile, bool) override { std::erase(tiles, tile); }
    void SetStackView(const engine::Ref<IStackPileView>&) override {}
    void SetRack(const std::shared_ptr<IRack>&) override {}
    void Reset() override { tiles.clear(); }
    void SetPoolViewPosition(engine::Vec3) override {}

    void OnTilesAdded(const std::vector<TilePtr>& added, bool, bool) override {
        tiles.insert(tiles.end(), added.begin(), added.end());
    }
    void OnEndGameTilesAdded(const std::vector<TileSetPtr>& sets) override {
        for (const TileSetPtr& set : sets) OnTilesAdded(set->GetTiles(), /*isAnyDouble=*/false, /*isGameEnd=*/true);
    }
    void PushWithDrag(TileView&, engine::Vec3) override {}
    void SetSortButtonsActive(bool) override {}
    void SmartSort() override { ++sorts; }
    void UpdateLastPulledFromPoolTile(const TilePtr& tile) override {
        const auto hidden = std::ranges::find_if(tiles, [](const TilePtr& other) { return other->IsPulledFromPool; });
        if (hidden == tiles.end()) return;
        *hidden = tile;
        rack.lock()->UpdateEmptyTile(tile);
    }
};

struct PlainStackView : PlainView<IStackPileView> {
    std::vector<TilePtr> tiles;
    engine::Ref<IRackView> rack;
    void SetTilePool(const std::shared_ptr<ITilePool>&) override {}
    void OnTilePushedToRack(const TilePtr& tile) override {
        tiles.pop_back();
        rack.As<PlainRackView>()->Take(tile);
    }
    void OnTilePushedFromRack(const TilePtr& tile) override { tiles.push_back(tile); }
    void OnTilePushedFromPool(TileView&) override {}
    void SetPosition(TablePosition) override {}
    void OnFilled(const std::vector<TilePtr>& stack) override { tiles = stack; }
    void Reset() override { tiles.clear(); }
    void SetRack(const engine::Ref<IRackView>& view) override { rack = view; }
    void SetStackPile(const std::shared_ptr<IStackPile>&) override {}
    void SetDoubleIndicatorActive(bool) override {}
};

struct PlainPoolView : PlainView<IPoolPileView>, IPlayerPoolPileView {
    TilePtr top;
    int count = 0, trump = 0;
    std::vector<engine::Ref<IRackView>> racks;
    engine::Ref<IStackPileView> stack;

    void OnTopTileUpdated(const TilePtr& tile) override {
        if (!top) top = tile;
    }
    void AddRackView(const engine::Ref<IRackView>& rack) override { racks.push_back(rack); }
    void SetStackView(const engine::Ref<IStackPileView>& view) override { stack = view; }
    void OnTilePushedToRack(const TilePtr&, int rackIndex) override {
        racks.at(static_cast<std::size_t>(rackIndex)).As<PlainRackView>()->Take(top);
        top = nullptr;
    }
    void OnTilePushedToStack(const TilePtr& tile) override {
        top = nullptr;
        stack.As<PlainStackView>()->tiles.push_back(tile);
    }
    void OnTileCountChanged(int value) override { count = value; }
    void SetSpectator(bool) override {}
    void SetPoolListener(const std::shared_ptr<IPoolListener>&) override {}
    void SetTrumpTile(int tileId) override { trump = tileId; }
    void OnShowedTrump() override {}
    void SetPlayerPool(const std::shared_ptr<IPlayerPool>&) override {}
    void SetPlayerRackView(const engine::Ref<IRackView>& view) override { EXPECT_TRUE(view); }
};

// --- the table's objects with such a view

struct OwnRack : RemotePlayerRack {
    std::shared_ptr<PlainRackView> view = std::make_shared<PlainRackView>();
    using RemotePlayerRack::RemotePlayerRack;
    void Open() {
        RackView = view;
        view->rack = std::static_pointer_cast<OwnRack>(shared_from_this());
        OnViewCreated(view);
    }
    void OnViewLoaded() override {}
    TilePtr GetTile(int id) override { return std::make_shared<Tile>(id, Indicator); }
    bool IsFilled() const override { return true; }
    void GoToDouble() override {}
};

struct OpponentRack : RemoteRack {
    std::shared_ptr<PlainRackView> view = std::make_shared<PlainRackView>();
    using RemoteRack::RemoteRack;
    void Open() {
        RackView = view;
        OnViewCreated(view);
    }
    TilePtr GetTile(int id) override { return std::make_shared<Tile>(id, Indicator); }
};

template <class Base> struct Stack : Base {
    std::shared_ptr<PlainStackView> view = std::make_shared<PlainStackView>();
    using Base::Base;
    void Open() {
        this->StackPileView = view;
        this->OnViewCreated(view);
    }
    TilePtr GetTile(int id, int indicator) override { return std::make_shared<Tile>(id, indicator); }
};

struct Pool : RemotePlayerPool {
    std::shared_ptr<PlainPoolView> view = std::make_shared<PlainPoolView>();
    using RemotePlayerPool::RemotePlayerPool;
    void Open() {
        PoolPileView = view;
        OnViewCreated(view);
    }
    TilePtr GetTile(int id) override { return std::make_shared<Tile>(id, Indicator); }
};

// Everything on the table of a player on seat 1, and the server's answers as the model gets them. Who sits on seat n
// has the id 10 + n.
class TableObjects : public ScreensTest {
protected:
    static constexpr int Me = 1;

    TableObjects() {
        locator->Add<Tessaro::ActiveGameModel>(game);
        locator->Add<UserModel>(user);
        locator->Add<InfoBarModel>(infoBar);
        locator->Add<ITilePool>(std::make_shared<TilePool>(*locator));
        locator->Add<IOptimizationService>(std::make_shared<fakes::Experiments>());
        locator->Add<IRemoteLayer>(line);
        locator->Add<IRequestService>(std::make_shared<GameServerRequestService>(*locator));
        user->UserId = "11";
        std::vector<TablePlayerPtr> players;
        for (int position = 0; position < 4; ++position) {
            players.push_back(std::make_shared<TablePlayer>());
            players.back()->Position = position;
            players.back()->UserId = 10 + position;
        }
        game->InitPlayers(players);
        game->MyPosition = Me;
        game->Trump = 34;    // Black 9
        game->GameId = 5;
    }

    // Opens everything on the table, and joins it as the game context does.
    void Open() {
        rack = std::make_shared<OwnRack>(*locator, /*context=*/nullptr);
        rack->SetUserIdFromPosition(Me);
        leftStack = std::make_shared<Stack<RemotePlayerStack>>(*locator, /*context=*/nullptr);
        pool = std::make_shared<Pool>(*locator, /*context=*/nullptr);
        rack->Index = Me;
        rack->Open();
        leftStack->Open();
        pool->Open();
        std::vector<std::shared_ptr<Rack>> racks{rack};
        for (int i = 0; i < 3; ++i) {
            opponents[i] = std::make_shared<OpponentRack>(*locator, /*context=*/nullptr);
            opponents[i]->Index = (Me + 1 + i) % 4;
            opponents[i]->Open();
            racks.push_back(opponents[i]);
            stacks[i] = std::make_shared<Stack<RemoteStackPile>>(*locator, /*context=*/nullptr);
            stacks[i]->Open();
        }
        const std::vector<std::shared_ptr<StackPile>> discards{stacks[0], stacks[1], stacks[2], leftStack};
        for (std::size_t i = 0; i < 4; ++i) {
            racks[i]->SetStackPile(discards[i]);
            discards[i]->SetRack(racks[(i + 1) % 4]);
            pool->AddRack(racks[i]);
        }
        pool->SetStackPile(stacks[0]);
        pool->SetPlayerRack(rack);
    }

    void Deal(int dealer) {
        Ids hand{0, 1, 2, 17, 18, 19, 45, 6, 32, 50, 51, 39, 23, 8};
        if (dealer == Me) hand.push_back(60);
        game->BeginGame({.GameId = 5, .Trump = 34, .PileCount = 48, .Dealer = 10 + dealer, .TileIds = hand});
    }
    void AnswerPick(bool isFromPool, int tileId, bool isAutoMove = false) {
        const int seat = game->CurrentPlayingPosition();
        game->AmIDraw = seat == Me;
        game->PileCount -= isFromPool;
        game->PickTile(isFromPool, tileId, 10 + seat, isAutoMove);
    }
    void AnswerPickFromPool(int tileId, bool isAutoMove = false) { AnswerPick(true, tileId, isAutoMove); }
    void AnswerPickFromStack(int tileId) { AnswerPick(false, tileId); }
    void AnswerThrow(int tileId, bool isAutoMove = false) {
        game->ThrowTile(tileId, 10 + (game->CurrentPlayingPosition() + 1) % 4, isAutoMove);
    }
    void Refuse() { game->IllegalStateError(); }

    // What the player sees and what the rules hold are what the model says.
    void ExpectInStep(const std::string& when) {
        SCOPED_TRACE(when);
        EXPECT_THAT(IdsOf(rack->TileListInRack().ToList()), testing::UnorderedElementsAreArray(game->TileIds));
        EXPECT_THAT(IdsOf(rack->view->tiles), testing::UnorderedElementsAreArray(game->TileIds));
        EXPECT_EQ(IdsOf(stacks[0]->view->tiles), game->StackTileIds[Me]);
        EXPECT_EQ(IdsOf(stacks[1]->view->tiles), game->StackTileIds[2]);
        EXPECT_EQ(IdsOf(stacks[2]->view->tiles), game->StackTileIds[3]);
        EXPECT_EQ(IdsOf(leftStack->view->tiles), game->StackTileIds[0]);
        EXPECT_EQ(pool->view->count, game->PileCount);
    }
    TilePtr Held(int id) const {
        return rack->TileListInRack().Find([&](const Tile& tile) { return tile.Id == id; });
    }
    std::vector<std::string> Sent() { return std::exchange(line->texts, {}); }

    const std::shared_ptr<Tessaro::ActiveGameModel> game = std::make_shared<Tessaro::ActiveGameModel>();
    const std::shared_ptr<UserModel> user = std::make_shared<UserModel>();
    const std::shared_ptr<InfoBarModel> infoBar = std::make_shared<InfoBarModel>();
    const std::shared_ptr<fakes::RemoteLayer> line = std::make_shared<fakes::RemoteLayer>();
    std::shared_ptr<OwnRack> rack;
    std::array<std::shared_ptr<OpponentRack>, 3> opponents;           // from the right to the left
    std::array<std::shared_ptr<Stack<RemoteStackPile>>, 3> stacks;    // the player's own, and the next two
    std::shared_ptr<Stack<RemotePlayerStack>> leftStack;
    std::shared_ptr<Pool> pool;
};

}    // namespace tests
