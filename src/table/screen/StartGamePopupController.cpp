#include "table/screen/StartGamePopupController.h"

#include "server_link/models/UserModel.h"
#include "table/model/ActiveGameModel.h"
#include "table/model/ServerConfigModel.h"

namespace Tessaro {

void StartGamePopupController::OnRequestDisplaySucceed() {
    engine::ReportIfFails(LoadInto(_view, ViewName::StartGamePopup, ViewLayer::Middle));
}

void StartGamePopupController::OnViewLoaded() {
    _view->SetStartGamePopupListener(this);
    WhileLoaded(_activeGameModel->OnJoinTable, [this] { UpdateData(); });
    WhileLoaded(_activeGameModel->OnPlayersChange, [this](bool) { OnCanStartGame(); });
}

void StartGamePopupController::OnViewShown() {
    BetweenGamesPopup::OnViewShown();
    UpdateData();
}

void StartGamePopupController::OnCanStartGame() {
    // Without the player in it the event is about a table that he has left.
    if (_activeGameModel->GetPlayerFromUserId(_userModel->UserId)) UpdateData();
}

void StartGamePopupController::UpdateData() {
    const ActiveGameModel& game = *_activeGameModel;
    _view->Show(game.GameCost, game.SafeChip, game.IsPair, 4 - static_cast<int>(game.GetPlayers().size()),
                game.IsFullTable(), _serverConfigModel->GameStartTime, static_cast<float>(game.SecondsCountedDown()));
}

}    // namespace Tessaro
