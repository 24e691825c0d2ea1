#include "table/objects/RemotePlayerPool.h"

#include "server_link/requests/IRequestService.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Constants.h"
#include "shell/utils/Util.h"
#include "table/model/ActiveGameModel.h"
#include "table/model/InfoBarModel.h"
#include "table/rules/RackList.h"

namespace Tessaro {

RemotePlayerPool::RemotePlayerPool(IServiceLocator& locator, IContext* context)
    : PlayerPool(locator, context), _infoBarModel(locator.Require<InfoBarModel>()) {}

void RemotePlayerPool::OnViewLoaded() {
    auto& game = *ActiveGameModel;
    WhileLoaded(game.OnPickTile, [this](bool isFromPool, int tileId, auto, bool isAutoMove) {
        OnPickTile(isFromPool, tileId, isAutoMove);
    });
    WhileLoaded(game.OnThrowTile, [this](int tileId, auto, bool isAutoMove) { OnThrowTile(tileId, isAutoMove); });
    WhileLoaded(game.GameStart, [this] { ShowPile(); });
    WhileLoaded(game.OnIllegalState, [this] { Restore(); });
}

void RemotePlayerPool::OnViewUnloadStarted() {
    _playerDrawTile = false;
    PlayerPool::OnViewUnloadStarted();
}

void RemotePlayerPool::SetStackPile(const std::shared_ptr<IStackPile>& stackPile) {
    StackPile = stackPile;
    if (PoolPileView) PoolPileView->SetStackView(stackPile->GetStackView());
    if (ActiveGameModel->IsReconnectAndGameActive()) Restore();
}

void RemotePlayerPool::ShowPile() {
    Indicator = ActiveGameModel->Trump;
    SetTrumpId(Indicator);
    SetTileCount(ActiveGameModel->PileCount);
}

void RemotePlayerPool::ShowTopTile() {
    if (!HasTopTile()) SetTopTile(GetTile(Tile::PooledTileId));
}

void RemotePlayerPool::Restore() {
    ShowPile();
    ShowTopTile();
    _playerDrawTile = ActiveGameModel->IsMyTurn() && ActiveGameModel->TileIds.size() > RackList::Columns;
}

bool RemotePlayerPool::TryToPushTileToPlayerRack(const TilePtr& tile) {
    if (!PlayerPool::TryToPushTileToPlayerRack(tile)) {
        if (!ActiveGameModel->IsMyTurn()) _infoBarModel->AddMessage(Util::Localized("alert_not_your_turn"));
        return false;
    }
    _playerDrawTile = true;
    RequestService->SendPick(Constants::PickRequest::FromPool, ActiveGameModel->GameId);
    return true;
}

void RemotePlayerPool::OnPickTile(bool isFromPool, int tileId, bool isAutoMove) {
    if (isAutoMove) _lastPickedTile = tileId;
    if (!isFromPool) return;
    SetTileCount(ActiveGameModel->PileCount);
    if (isAutoMove) return;

    const int position = ActiveGameModel->CurrentPlayingPosition();
    const bool isMine = position == ActiveGameModel->MyPosition;
    if (!isMine || !_playerDrawTile) {
        ShowTopTile();
        if ((isMine || GetTileCount() > 0) && !TryToPushTileToRack(Peek(), GetRack(position))) {
            Logger::Error("[RemotePlayerPool]::OnPickTile Pool could not push tile to rack");
            return ActiveGameModel->IllegalStateError();
        }
        _playerDrawTile = false;
    }
    if (isMine && tileId >= 0) ReplacePulledFromPoolTile(GetTile(tileId));
}

void RemotePlayerPool::OnThrowTile(int tileId, bool isAutoMove) {
    ShowTopTile();
    const int picked = std::exchange(_lastPickedTile, -1);
    if (ActiveGameModel->PreviousPlayingPosition() == ActiveGameModel->MyPosition && isAutoMove && !_playerDrawTile) {
        if (tileId != picked) return ActiveGameModel->IllegalStateError();    // a tile from the hand, not the drawn one
        const TilePtr tile = GetTile(tileId);
        if (const auto stackPile = StackPile.lock()) stackPile->PushOnlyStack(tile);
        if (PoolPileView) PoolPileView->OnTilePushedToStack(tile);
        SetTopTile(GetTile(Tile::PooledTileId));
    }
    _playerDrawTile = false;
}

}    // namespace Tessaro
