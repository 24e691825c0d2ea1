#include "table/screen/StartGamePopupController.h"

#include "analytics/game/ITrackService.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/logging/Logger.h"
#include "table/model/ActiveGameModel.h"
#include "table/model/ServerConfigModel.h"

namespace Tessaro {

StartGamePopupController::StartGamePopupController(IServiceLocator& locator, IContext* context)
    : DisposableBaseController(locator, context)
    , _activeGameModel(locator.Get<ActiveGameModel>())
    , _requestService(locator.Get<IRequestService>())
    , _trackService(locator.Get<ITrackService>())
    , _userModel(locator.Get<UserModel>())
    , _serverConfigModel(locator.Get<ServerConfigModel>()) {}

void StartGamePopupController::OnRequestDisplaySucceed() {
    const auto onArrived = [this](const engine::Ref<IStartGamePopupView>& view) {
        _view = view;
        view->SetStartGamePopupListener(this);
        OnViewCreated(view);
    };
    static_cast<void>(TakeView(ViewGenerator->GetViewFromMiddle<IStartGamePopupView>(ViewName::StartGamePopup), onArrived));
}

void StartGamePopupController::OnRequestDisplayFailed() {
    Logger::Info("RequestDisplay not permitted or request cancelled by requester in StartGamePopupController");
}

void StartGamePopupController::OnViewLoaded() {
    _onJoinTable = _activeGameModel->OnJoinTable.Subscribe([this] { UpdateData(); });
    _onPlayersChange = _activeGameModel->OnPlayersChange.Subscribe([this](bool) { OnCanStartGame(); });
}

void StartGamePopupController::OnViewUnloadStarted() {
    _onJoinTable.Cancel();
    _onPlayersChange.Cancel();
    _view = {};
}

void StartGamePopupController::OnViewShown() {
    DisposableBaseController::OnViewShown();
    UpdateData();
}

void StartGamePopupController::OnCanStartGame() {
    if (_activeGameModel->GetPlayerFromUserId(_userModel->UserId)) UpdateData();    // else it is about a table left by now
}

void StartGamePopupController::UpdateData() {
    const ActiveGameModel& game = *_activeGameModel;
    _view->Show(game.GameCost, game.SafeChip, game.IsPair, 4 - static_cast<int>(game.GetPlayers().size()), game.IsFullTable(),
                _serverConfigModel->GameStartTime);
}

void StartGamePopupController::OnClickLeaveTable() {
    _trackService->Track({"click", _activeGameModel->Source(), "leave_table", "before_game", "", _userModel->Genus(), 0, ""});
    _activeGameModel->SetSource("");
    _requestService->SendReturnToRoom();
}

}  // namespace Tessaro
