#include "table/objects/RemoteStacks.h"

#include "server_link/requests/IRequestService.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Constants.h"
#include "table/model/ActiveGameModel.h"

namespace Tessaro {

RemotePlayerStack::RemotePlayerStack(IServiceLocator& locator, IContext* context) : PlayerStackPile(locator, context) {
    _subscriptions.Add(ActiveGameModel->OnGameEnd, [this] { Reset(); });
    _subscriptions.Add(ActiveGameModel->GameStart, [this] { Reset(); });    // the last game's end may have been lost
    _subscriptions.Add(ActiveGameModel->OnThrowTile, [this](int, auto, bool) { EndTurn(); });
    _subscriptions.Add(ActiveGameModel->OnPickTile, [this](bool isFromPool, int, auto, bool) {
        // The server grants the draw, but the refusal of an earlier move has put the tile back on the screen.
        if (!isFromPool && ActiveGameModel->IsMyTurn() && !HasGivenTile()) ActiveGameModel->IllegalStateError();
    });
}

void RemotePlayerStack::OnViewUnloadStarted() {
    _subscriptions.Clear();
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
    WhileLoaded(game.OnGameEnd, [this] { Reset(); });
    WhileLoaded(game.OnPickTile,
                [this](bool isFromPool, int, auto, bool isAutoMove) { OnPickTile(isFromPool, isAutoMove); });
    WhileLoaded(game.OnThrowTile, [this](int, auto, bool) { EndTurn(); });
    WhileLoaded(game.GameStart, [this] {
        Reset();    // the message of the last game's end may have been lost
        if (GetRackId().empty()) Hide();
    });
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
