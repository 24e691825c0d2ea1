#include "table/objects/RemoteRack.h"

#include "table/model/ActiveGameModel.h"

namespace Tessaro {

void RemoteRack::OnViewLoaded() {
    InitializeUserId();
    auto& game = *ActiveGameModel;
    WhileLoaded(game.OnPlayerJoined, [this](const TablePlayerPtr& player) {
        if (player->Position == Index) _userId = std::to_string(player->UserId);
    });
    WhileLoaded(game.OnPlayerLeft, [this](const TablePlayerPtr& player) {
        if (player->Position == Index) _userId.clear();
    });
    WhileLoaded(game.OnThrowTile, [this](int tileId, auto, bool isAutoMove) { OnThrowTile(tileId, isAutoMove); });
    WhileLoaded(game.GameStart, [this] { PrepareRack(); });
    if (game.IsReconnectAndGameActive() || game.GameState() == Tessaro::ActiveGameModel::State::Playing) PrepareRack();
}

void RemoteRack::OnViewUnloadStarted() {
    _canDraw = false;
    Rack::OnViewUnloadStarted();
}

void RemoteRack::InitializeUserId() {
    if (ActiveGameModel->GetPlayerFromPosition(Index)) _userId = ActiveGameModel->GetPlayerUidFromPos(Index);
}

void RemoteRack::RearrangeRack() {
    if (!ActiveGameModel->GetPlayers().empty()) _userId = ActiveGameModel->GetPlayerUidFromPos(Index);
}

void RemoteRack::PrepareRack() {
    InitializeUserId();
    Indicator = ActiveGameModel->Trump;
    const bool isRunning = ActiveGameModel->AmISpectator() || ActiveGameModel->IsReconnectAndGameActive();
    if (isRunning && ActiveGameModel->CurrentPlayingPosition() == Index) _canDraw = true;
}

void RemoteRack::OnThrowTile(int tileId, bool isAutoMove) {
    if (_userId.empty()) return;
    _canDraw = ActiveGameModel->CurrentPlayingPosition() == Index;    // the model has already passed the turn on
    if (!_canDraw && ActiveGameModel->PreviousPlayingPosition() == Index) PushToStackPile(GetTile(tileId), isAutoMove);
}

}    // namespace Tessaro
