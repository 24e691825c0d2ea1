#pragma once
#include "shell/screens/DisposableBaseController.h"
#include "shell/screens/IAutoDisplayViewService.h"
#include "shell/utils/Constants.h"
#include "table/screen/IStartGamePopup.h"
#include "table/screen/TableScreens.h"

namespace Tessaro {

struct IRequestService;
struct ITrackService;
class ActiveGameModel;
class ServerConfigModel;
class UserModel;

// What a player sees between two games, until the server deals.
class StartGamePopupController : public DisposableBaseController, public IStartGamePopupController,
                                 public IStartGamePopupListener, public IAutoDisplayable {
public:
    StartGamePopupController(IServiceLocator& locator, IContext* context);
    int GetPriority() const override { return Constants::AutoViewPriority::StartGame; }
    void OnClickLeaveTable() override;

protected:
    engine::Task<> LoadView() override { return RequestAutoDisplay(); }
    void OnRequestDisplaySucceed() override;
    void OnRequestDisplayFailed() override;
    void OnViewLoaded() override;
    void OnViewUnloadStarted() override;
    void OnViewShown() override;

private:
    void UpdateData();
    void OnCanStartGame();

    engine::Ref<IStartGamePopupView> _view;
    const std::shared_ptr<ActiveGameModel> _activeGameModel;
    const std::shared_ptr<IRequestService> _requestService;
    const std::shared_ptr<ITrackService> _trackService;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<ServerConfigModel> _serverConfigModel;
    engine::Subscription _onJoinTable, _onPlayersChange;
};

}  // namespace Tessaro
