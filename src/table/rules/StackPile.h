#pragma once
#include <memory>
#include <string>
#include <vector>

#include "shell/screens/BaseController.h"
#include "table/objects/TableObjectInterfaces.h"
#include "table/views/TableViewInterfaces.h"

namespace Tessaro {

class ActiveGameModel;
class Rack;
struct IEventExecutor;
struct IRequestService;

// The tiles that one player discarded. The next one may take the top one, once a turn.
class StackPile : public BaseController, public IStackPile {
public:
    StackPile(IServiceLocator& locator, IContext* context);
    ~StackPile() override;

    void PrepareStack(const std::string& userId);       // as the model knows it, for the player who discards here
    void SetRack(const std::shared_ptr<Rack>& rack);    // that draws from here; null hides the stack
    std::string GetRackId() const;                      // the user id of that rack; empty without one
    void Fill(std::vector<TilePtr> stack);              // the top one last

    const std::vector<TilePtr>& Tiles() const { return _stack; }    // the top one last
    // Peek and Pop fail when there is no tile.
    TilePtr Peek() const;
    TilePtr Pop();

    bool CanPush() const;
    bool TryToPushToRack(const TilePtr& tile);    // only the top one
    bool TryToPushToRack() { return TryToPushToRack(Peek()); }
    void Push(const TilePtr& tile);
    void SetListener();
    void Reset();
    void EndTurn() { _pushedTile = nullptr; }

    void RunTileMoveEvent(const std::shared_ptr<QueueableEvent>& moveEvent) override;
    engine::Ref<IStackPileView> GetStackView() override { return StackPileView; }
    void PushOnlyStack(const TilePtr& tile) override { _stack.push_back(tile); }
    void ShowStackTilesInPopup(const std::vector<TilePtr>& tiles) override;

protected:
    void OnViewLoaded() override;
    void OnViewUnloadStarted() override;
    virtual TilePtr GetTile(int id, int indicator) = 0;
    std::shared_ptr<Rack> DrawingRack() const { return _rack.lock(); }
    bool HasGivenTile() const { return _pushedTile != nullptr; }    // in this turn

    engine::Ref<IStackPileView> StackPileView;    // while it is loaded
    const std::shared_ptr<IRequestService> RequestService;
    const std::shared_ptr<Tessaro::ActiveGameModel> ActiveGameModel;

private:
    void UpdateDoubleIndicator();

    const std::shared_ptr<ITilePool> _tilePool;
    const std::unique_ptr<IEventExecutor> _eventExecutor;
    std::vector<TilePtr> _stack;    // the top one last
    std::weak_ptr<Rack> _rack;
    TilePtr _pushedTile;    // taken in this turn
    engine::Subscription _onGoingDouble;
};

// The stack that the player draws from.
class PlayerStackPile : public StackPile, public IPlayerStackPile {
public:
    using StackPile::StackPile;
    TilePtr GetTopTile() override { return Peek(); }
    bool TryToPush(const TilePtr& tile) override { return TryToPushToRack(tile); }
    bool TryToPull() override { return false; }
};

}    // namespace Tessaro
