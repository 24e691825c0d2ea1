#include "table/rules/PoolPile.h"

#include <algorithm>
#include <stdexcept>

#include "server_link/requests/IRequestService.h"
#include "table/model/ActiveGameModel.h"
#include "table/rules/Rack.h"

namespace Tessaro {

PoolPile::PoolPile(IServiceLocator& locator, IContext* context)
    : BaseController(locator, context)
    , RequestService(locator.Get<IRequestService>())    // null at a table without a server
    , ActiveGameModel(locator.Require<Tessaro::ActiveGameModel>())
    , _tilePool(locator.Require<ITilePool>())
    , _onTrumpShowed(ActiveGameModel->OnTrumpShowed.Subscribe([this](int) {
        if (PoolPileView) PoolPileView->OnShowedTrump();
    })) {}

void PoolPile::OnViewUnloadStarted() {
    _onTrumpShowed.Cancel();
    _topTile = nullptr;
    _tileCount = 0;
    PoolPileView = {};
}

void PoolPile::AddRack(const std::shared_ptr<Rack>& rack) {
    _racks.push_back(rack);
    if (PoolPileView) PoolPileView->AddRackView(rack->GetRackView());
}

template <class Matches> int PoolPile::IndexOf(Matches matches) const {
    const auto found = std::ranges::find_if(_racks, [&](const std::weak_ptr<Rack>& rack) {
        const auto other = rack.lock();
        return other && matches(*other);
    });
    return found == _racks.end() ? -1 : static_cast<int>(found - _racks.begin());
}

int PoolPile::GetRackIndex(const Rack& rack) const {
    return IndexOf([&](const Rack& other) { return &other == &rack; });
}

int PoolPile::GetRack(int position) const {
    return IndexOf([&](const Rack& other) { return other.Index == position; });
}

void PoolPile::SetTopTile(const TilePtr& tile) {
    _topTile = tile;
    if (PoolPileView) PoolPileView->OnTopTileUpdated(tile);
}

void PoolPile::SetTileCount(int count) {
    _tileCount = count;
    if (PoolPileView) PoolPileView->OnTileCountChanged(count);
}

void PoolPile::SetTrumpId(int tileId) {
    if (PoolPileView) PoolPileView->SetTrumpTile(tileId);
}

TilePtr PoolPile::Peek() const {
    if (!_topTile) throw std::logic_error("Pool top tile is null");
    return _topTile;
}

bool PoolPile::TryToPushTileToRack(const TilePtr& tile, int rackIndex) {
    const auto rack = rackIndex < 0 ? nullptr : _racks.at(static_cast<std::size_t>(rackIndex)).lock();
    if (!rack || !rack->CanDraw()) return false;
    tile->IsPulledFromPool = true;
    rack->PushTile(tile, /*fromLeft=*/false);
    _topTile = nullptr;
    if (PoolPileView) PoolPileView->OnTilePushedToRack(tile, rackIndex);
    return true;
}

void PlayerPool::SetPlayerRack(const std::shared_ptr<Rack>& rack) {
    _playerRack = rack;
    _playerRackIndex = rack ? GetRackIndex(*rack) : -1;
    if (const auto view = PoolPileView.As<IPlayerPoolPileView>())
        view->SetPlayerRackView(rack ? rack->GetRackView() : nullptr);
}

void PlayerPool::ReplacePulledFromPoolTile(const TilePtr& tile) {
    const auto rack = _playerRack.lock();
    if (!rack) return;
    if (const auto view = rack->GetRackView().As<IPlayerRackView>()) view->UpdateLastPulledFromPoolTile(tile);
}

}    // namespace Tessaro
