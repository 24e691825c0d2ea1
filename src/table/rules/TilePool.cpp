#include "table/rules/TilePool.h"

#include "shell/screens/IViewGenerator.h"
#include "table/views/TileView.h"

namespace Tessaro {

TilePool::TilePool(IServiceLocator& locator) : _viewGenerator(locator.Require<IViewGenerator>()) {}

engine::Task<> TilePool::Initialize() {
    return Fill(weak_from_this(), _viewGenerator->GetViewInWorld<BasicTileView>(ViewName::Tile));
}

engine::Task<> TilePool::Fill(std::weak_ptr<TilePool> pool, engine::Task<engine::Ref<BasicTileView>> request) {
    const engine::Ref<BasicTileView> tile = co_await request;
    const auto self = pool.lock();
    if (!self || self->_isDisposed) {    // the table was left meanwhile
        tile->Dispose();
        co_return;
    }
    tile->Hide();
    self->_tile = tile;
    while (self->_tilePool.size() < PoolSize) self->_tilePool.push_back(self->MakeTileView());
}

engine::Ref<TileView> TilePool::MakeTileView() {
    const engine::Ref<engine::Node> node = _tile->GetNode().Copy(_viewGenerator->GetGameLayoutParent());
    TileView* tileView = node->Get<TileView>();
    tileView->Initialize();
    return tileView;
}

TileView& TilePool::GetTileView() {
    engine::Ref<TileView> tileView;
    if (_tilePool.empty()) {
        tileView = MakeTileView();
    } else {
        tileView = _tilePool.front();
        _tilePool.pop_front();
    }
    tileView->Show();
    _activeTiles.push_back(tileView);
    return *tileView;
}

void TilePool::AddToPool(TileView& tileView) {
    const engine::Ref<TileView> returned = &tileView;
    if (!returned || std::erase(_activeTiles, returned) == 0) return;    // destroyed, or back already
    tileView.Reset();
    tileView.Hide();
    _tilePool.push_back(returned);
}

void TilePool::Dispose() {
    _isDisposed = true;
    _activeTiles.insert(_activeTiles.end(), _tilePool.begin(), _tilePool.end());
    _activeTiles.push_back(std::exchange(_tile, {}));
    for (const auto& tileView : _activeTiles)
        if (tileView) tileView->Dispose();
    _activeTiles.clear();
    _tilePool.clear();
}

}    // namespace Tessaro
