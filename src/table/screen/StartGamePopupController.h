#pragma once
#include "shell/utils/Constants.h"
#include "table/screen/BetweenGamesPopup.h"
#include "table/screen/IStartGamePopup.h"
#include "table/screen/TableScreens.h"

namespace Tessaro {

// What a player sees between two games, until the server deals.
class StartGamePopupController : public BetweenGamesPopup,
                                 public IStartGamePopupController,
                                 public IStartGamePopupListener {
public:
    StartGamePopupController(IServiceLocator& locator, IContext* context) : BetweenGamesPopup(locator, context) {}
    int GetPriority() const override { return Constants::AutoViewPriority::StartGame; }
    void OnClickLeaveTable() override { LeaveTable(); }

protected:
    void OnRequestDisplaySucceed() override;
    void OnViewLoaded() override;
    void OnViewShown() override;

private:
    void UpdateData();
    void OnCanStartGame();

    engine::Ref<IStartGamePopupView> _view;
};

}    // namespace Tessaro
