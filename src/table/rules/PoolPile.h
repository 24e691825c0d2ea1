#pragma once
#include <memory>
#include <vector>

#include "shell/screens/BaseController.h"
#include "table/objects/TableObjectInterfaces.h"
#include "table/views/TableViewInterfaces.h"

namespace Tessaro {

class ActiveGameModel;
class Rack;
struct IRequestService;

// The pile in the middle that everybody draws from. Only the server knows its tiles; the top one is shown face down.
class PoolPile : public BaseController, public IPoolListener {
public:
    PoolPile(IServiceLocator& locator, IContext* context);

    void AddRack(const std::shared_ptr<Rack>& rack);
    int GetRackIndex(const Rack& rack) const;    // in the order of AddRack; -1 for an unknown one
    int GetRack(int position) const;             // the index of that seat's rack
    void SetTopTile(const TilePtr& tile);
    void SetTileCount(int count);
    void SetTrumpId(int tileId);
    int GetTileCount() const { return _tileCount; }
    TilePtr Peek() const;    // throws when there is none
    bool TryToPushTileToRack(const TilePtr& tile, int rackIndex);

    void AddToPool(TileView& tileView) override { _tilePool->AddToPool(tileView); }
    TileView& GetTileView() override { return _tilePool->GetTileView(); }

protected:
    void OnViewUnloadStarted() override;
    bool HasTopTile() const { return _topTile != nullptr; }

    engine::Ref<IPoolPileView> PoolPileView;    // while it is loaded
    // The player's own, which takes tiles that the server drew and discarded.
    std::weak_ptr<IStackPile> StackPile;
    const std::shared_ptr<IRequestService> RequestService;
    const std::shared_ptr<Tessaro::ActiveGameModel> ActiveGameModel;

private:
    template <class Matches> int IndexOf(Matches matches) const;

    const std::shared_ptr<ITilePool> _tilePool;
    std::vector<std::weak_ptr<Rack>> _racks;
    TilePtr _topTile;
    int _tileCount = 0;
    engine::Subscription _onTrumpShowed;
};

// The pile as the player draws from it.
class PlayerPool : public PoolPile, public IPlayerPool {
public:
    using PoolPile::PoolPile;
    void SetPlayerRack(const std::shared_ptr<Rack>& rack);    // call AddRack with it first
    bool TryToPushTileToPlayerRack(const TilePtr& tile) override { return TryToPushTileToRack(tile, _playerRackIndex); }
    void TriggerAlertIfAny() override {}

protected:
    void ReplacePulledFromPoolTile(const TilePtr& tile);    // the server told which one the player drew

private:
    std::weak_ptr<Rack> _playerRack;
    int _playerRackIndex = -1;
};

}    // namespace Tessaro
