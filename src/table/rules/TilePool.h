#pragma once
#include <deque>
#include <vector>

#include "engine/base/ref.h"
#include "shell/locator/IServiceLocator.h"
#include "table/objects/TableObjectInterfaces.h"

namespace Tessaro {

class BasicTileView;
class IViewGenerator;

// Lends tile views, and reuses them: a game moves more than a hundred tiles. Make it with std::make_shared.
class TilePool : public ITilePool, public std::enable_shared_from_this<TilePool> {
public:
    static constexpr int PoolSize = 50;
    explicit TilePool(IServiceLocator& locator);

    engine::Task<> Initialize() override;    // before anything is lent
    TileView& GetTileView() override;        // a new one when all are in use
    void AddToPool(TileView& tileView) override;
    void Dispose();    // not with the services: the table is seen until the curtain covers it

private:
    static engine::Task<> Fill(std::weak_ptr<TilePool> pool, engine::Task<engine::Ref<BasicTileView>> request);
    engine::Ref<TileView> MakeTileView();

    const std::shared_ptr<IViewGenerator> _viewGenerator;
    engine::Ref<TileView> _tile;    // the others are its copies
    std::deque<engine::Ref<TileView>> _tilePool;
    std::vector<engine::Ref<TileView>> _activeTiles;
    bool _isDisposed = false;
};

}    // namespace Tessaro
