#pragma once
#include "shell/screens/DisposableBaseController.h"
#include "shell/screens/IAutoDisplayViewService.h"
#include "social/SocialScreens.h"
#include "social/leaderboards/ITop100.h"

namespace Tessaro {

class UserModel;

// Greets the player with last week's winners, when its turn comes.
class Top100LeaderboardWinnersController : public DisposableBaseController, public ITop100LeaderboardWinnersController,
                                           public ITop100LeaderboardWinnersListener, public IAutoDisplayable, public IBackButtonClickable {
public:
    Top100LeaderboardWinnersController(IServiceLocator& locator, IContext* context);

    int GetPriority() const override;
    void OnClosed() override { Context->Close<ITop100LeaderboardWinnersController>(); }
    void OnAndroidBack() override { OnClosed(); }

protected:
    engine::Task<> LoadView() override { return RequestAutoDisplay(); }
    void OnRequestDisplaySucceed() override;
    void OnRequestDisplayFailed() override;
    void OnViewLoaded() override;
    void OnViewUnloadStarted() override { _winnersView = {}; }

private:
    const std::shared_ptr<PreviousTop100Model> _previousTop100Model;
    const std::shared_ptr<UserModel> _userModel;
    engine::Ref<ITop100LeaderboardWinnersView> _winnersView;
};

}
