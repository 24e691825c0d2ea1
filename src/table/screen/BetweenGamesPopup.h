#pragma once
#include "shell/screens/DisposableBaseController.h"
#include "shell/screens/IAutoDisplayViewService.h"
#include "shell/screens/IPartOfScreen.h"

namespace Tessaro {

struct ITrackService;
class ActiveGameModel;
class ServerConfigModel;
class UserModel;

// Base of the popups between two games. Each waits for its turn to open, and lets the player leave.
class BetweenGamesPopup : public DisposableBaseController, public IAutoDisplayable, public IPartOfScreen {
protected:
    BetweenGamesPopup(IServiceLocator& locator, IContext* context);
    engine::Task<> LoadView() override { return RequestAutoDisplay(); }
    void LeaveTable();

    const std::shared_ptr<ActiveGameModel> _activeGameModel;
    const std::shared_ptr<ITrackService> _trackService;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<ServerConfigModel> _serverConfigModel;
};

}    // namespace Tessaro
