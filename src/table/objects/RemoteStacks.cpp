#include "table/objects/RemoteStacks.h"

#include "server_link/requests/IRequestService.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Constants.h"
#include "table/model/ActiveGameModel.h"

namespace Tessaro {

RemotePlayerStack::RemotePlayerStack(IServiceLocator& locator, IContext* context) : PlayerStackPile(locator, context) {
    _subscriptions.push_back(ActiveGameModel->OnGameEnd.Subscribe([this] { Reset(); }));
    _subscriptions.push_back(
        ActiveGameModel->GameStart.Subscribe([this] { Reset(); }));    // the end may have been lost
    _subscriptions.push_back(ActiveGameModel->OnThrowTile.Subscribe([this](int, auto, bool) { EndTurn(); }));
    _subscriptions.push_back(ActiveGameModel->OnPickTile.Subscribe([this](bool isFromPool, int, auto, bool) {
        // Granted, but the refusal of an earlier move has put the tile back meanwhile.
        if (!isFromPool && ActiveGameModel->IsMyTurn() && !HasGivenTile()) ActiveGameModel->IllegalStateError();
    }));
}

void RemotePlayerStack::OnViewUnloadStarted() {
    _subscriptions.clear();
    PlayerStackPile::OnViewUnloadStarted();
}

bool RemotePlayerStack::TryToPush(const TilePtr& tile) {
    if (!PlayerStackPile::TryToPush(tile)) return false;
    RequestService->SendPick(Constants::PickRequest::FromStack, ActiveGameModel->GameId);
    return true;
}

void RemoteStackPile::OnViewLoaded() {
    StackPile::OnViewLoaded();
    auto& game = *ActiveGameModel;
    _subscriptions.clear();
    _subscriptions.push_back(game.OnGameEnd.Subscribe([this] { Reset(); }));
    _subscriptions.push_back(game.OnPickTile.Subscribe(
        [this](bool isFromPool, int, auto, bool isAutoMove) { OnPickTile(isFromPool, isAutoMove); }));
    _subscriptions.push_back(game.OnThrowTile.Subscribe([this](int, auto, bool) { EndTurn(); }));
    _subscriptions.push_back(game.GameStart.Subscribe([this] {
        Reset();    // the end of the game before may have been lost
        if (GetRackId().empty()) Hide();
    }));
}

void RemoteStackPile::OnViewUnloadStarted() {
    _subscriptions.clear();
    StackPile::OnViewUnloadStarted();
}

void RemoteStackPile::OnPickTile(bool isFromPool, bool isAutoMove) {
    if (isFromPool || isAutoMove) return;
    const auto player = ActiveGameModel->GetPlayerFromUserId(GetRackId());
    if (!player || player->Position != ActiveGameModel->CurrentPlayingPosition()) return;
    if (!Tiles().empty() && TryToPushToRack()) return;
    Logger::Error("[RemoteStackPile]::OnPickTile Tile could not be pushed to rack");
    ActiveGameModel->IllegalStateError();
}

}    // namespace Tessaro
