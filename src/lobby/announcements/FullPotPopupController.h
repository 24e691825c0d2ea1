#pragma once
#include "lobby/LobbyScreens.h"
#include "lobby/announcements/IFullPotPopupView.h"
#include "shell/screens/AutoDisplayController.h"

namespace Tessaro {

class ServerConfigModel;

// Announces that for a while no pot is empty, once for each server configuration that says so.
class FullPotPopupController : public AutoDisplayController<IFullPotPopupView, IFullPotPopupListener>,
                               public IFullPotPopupController,
                               public IBackButtonClickable {
public:
    FullPotPopupController(IServiceLocator& locator, IContext* context);

    bool IsPreconditionsSatisfied() const override;
    void OnClose() override { Context->Close<IFullPotPopupController>(); }
    void OnFindTable() override;
    void OnAndroidBack() override { OnClose(); }

protected:
    void OnViewShown() override;

private:
    const std::shared_ptr<ServerConfigModel> _serverConfigModel;
};

}    // namespace Tessaro
