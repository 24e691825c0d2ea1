#include "table/screen/BetweenGamesPopup.h"

#include "analytics/game/ITrackService.h"
#include "server_link/models/UserModel.h"
#include "table/model/ActiveGameModel.h"
#include "table/model/ServerConfigModel.h"

namespace Tessaro {

BetweenGamesPopup::BetweenGamesPopup(IServiceLocator& locator, IContext* context)
    : DisposableBaseController(locator, context)
    , _activeGameModel(locator.Require<ActiveGameModel>())
    , _trackService(locator.Require<ITrackService>())
    , _userModel(locator.Require<UserModel>())
    , _serverConfigModel(locator.Require<ServerConfigModel>()) {}

void BetweenGamesPopup::LeaveTable() {
    _trackService->Track(
        {"click", _activeGameModel->Source(), "leave_table", "before_game", "", _userModel->Genus(), 0, ""});
    _activeGameModel->SetSource("");
    _activeGameModel->OnLeavePressed.Raise();
}

}    // namespace Tessaro
