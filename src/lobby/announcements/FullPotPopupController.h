#pragma once
#include "engine/motion/tween.h"
#include "lobby/LobbyScreens.h"
#include "lobby/announcements/IFullPotPopupView.h"
#include "shell/screens/AutoDisplayController.h"

namespace Tessaro {

struct ITimingManager;
class ServerConfigModel;

// Announces that for a while no pot is empty, once for each server configuration that says so, and closes when that is
// over.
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
    void OnViewLoaded() override;
    void OnViewShown() override;
    void OnViewUnloadStarted() override { _checks.Cancel(); }

private:
    void CloseIfOver();

    const std::shared_ptr<ServerConfigModel> _serverConfigModel;
    const std::shared_ptr<ITimingManager> _timingManager;
    engine::DelayedCall _checks;
};

}    // namespace Tessaro
