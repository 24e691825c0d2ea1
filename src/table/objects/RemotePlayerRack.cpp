#include "table/objects/RemotePlayerRack.h"

#include "server_link/messaging/IRemoteLayer.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "server_link/responses/PlayResponses.h"
#include "table/model/ActiveGameModel.h"

namespace Tessaro {

RemotePlayerRack::RemotePlayerRack(IServiceLocator& locator, IContext* context)
    : PlayerRack(locator, context)
    , _onFinishRefused(locator.Require<IRemoteLayer>()->RegisterForResponse<GameEndFailResponse>(
          [this](const GameEndFailResponse&) { OnFinishRefused(); })) {}

void RemotePlayerRack::OnViewShown() {
    PlayerRack::OnViewShown();
    auto& game = *ActiveGameModel;
    _subscriptions.Clear();
    _subscriptions.Add(game.OnPrepareRackWhenReconnect, [this] {
        const auto& running = *ActiveGameModel;
        if (running.IsReconnectAndGameActive())
            PrepareRack(running.TileIds, running.CurrentPlayingPosition(), /*isReconnect=*/true);
    });
    _subscriptions.Add(game.OnIllegalState, [this] {
        const auto& running = *ActiveGameModel;    // after a game's end there is nothing to lay out
        if (running.IsGameActive) PrepareRack(running.TileIds, running.CurrentPlayingPosition());
    });
    _subscriptions.Add(game.OnThrowTile, [this](int tileId, auto, bool) { OnThrowTile(tileId); });
    _subscriptions.Add(game.OnTrumpShowed, [this](int position) {
        if (position == ActiveGameModel->MyPosition) ActiveGameModel->IsTrumpTurn = false;
    });
    _subscriptions.Add(game.OnGameDraw, [this] { Reset(); });
    _subscriptions.Add(game.GameStart, [this] { OnGameStarted(); });
    _subscriptions.Add(game.OnGameEnd, [this] { OnGameEnd(); });
    _subscriptions.Add(game.OnPlayerLeft, [this](const TablePlayerPtr& player) {
        const bool isEnding = ActiveGameModel->GameState() == Tessaro::ActiveGameModel::State::Ending;
        if (!isEnding && player->Position == Index) SetUserIdFromPosition(Index);
    });
    _subscriptions.Add(game.OnJoinTable, [this] { SetUserIdFromPosition(ActiveGameModel->MyPosition); });
    _subscriptions.Add(game.OnGameStarting, [this] { Reset(); });
}

void RemotePlayerRack::OnViewUnloadStarted() {
    if (RackView) RackView->Reset();
    _subscriptions.Clear();
    PlayerRack::OnViewUnloadStarted();
}

void RemotePlayerRack::SetUserIdFromPosition(int position) { _userId = ActiveGameModel->GetPlayerUidFromPos(position); }

void RemotePlayerRack::OnGameStarted() { PrepareRack(ActiveGameModel->TileIds, ActiveGameModel->DealerPosition); }

void RemotePlayerRack::PrepareRack(const std::vector<int>& tileIds, int starterPosition, bool isReconnect) {
    Reset();
    Indicator = ActiveGameModel->Trump;
    if (UserModel->UserId != _userId) return;
    std::vector<TilePtr> tiles;
    for (const int id : tileIds) tiles.push_back(GetTile(id));
    AddTiles(tiles);
    if (ActiveGameModel->GetPlayerUidFromPos(starterPosition) == _userId) {
        const bool hasDrawn = GetTileCount() > RackList::Columns;
        SetRights(!hasDrawn, hasDrawn);
    }
    if (const auto view = RackView.As<IPlayerRackView>()) {
        view->SetSortButtonsActive(true);
        if (!isReconnect) view->SmartSort();
    }
}

void RemotePlayerRack::OnThrowTile(int tileId) {
    auto& game = *ActiveGameModel;
    if (game.CurrentPlayingPosition() == Index) {    // the model has already passed the turn to this player
        OnTurnStarted();
    } else if (game.PreviousPlayingPosition() == game.MyPosition) {
        // The tile is still on the rack when the server has discarded it for the player.
        const TilePtr tile = TileListInRack().Find([&](const Tile& other) { return other.Id == tileId; });
        if (tile && game.AmIDraw) PushTileToStackPileForAutoThrow(tile);
        game.IsTrumpTurn = false;
        OnTurnEnded();
    }
    game.AmIDraw = false;
}

void RemotePlayerRack::OnTilePushedToStackPile(const TilePtr& tile) {
    ActiveGameModel->IsTrumpTurn = false;
    RequestService->SendThrowTile(tile->Id, /*isAutoMove=*/false, ActiveGameModel->GameId);
}

void RemotePlayerRack::OnGameEnd() {
    Reset();
    const auto end = ActiveGameModel->LastEndGameData;
    if (!end || end->WinnerTileIds.empty()) return;
    std::vector<TileSetPtr> sets;
    for (const std::vector<int>& ids : end->WinnerTileIds) {
        std::vector<TilePtr> tiles;
        for (const int id : ids) tiles.push_back(GetTile(id));
        sets.push_back(std::make_shared<TileSet>(std::move(tiles), Indicator));
    }
    AddTilesForGameEnd(sets);
}

}    // namespace Tessaro
