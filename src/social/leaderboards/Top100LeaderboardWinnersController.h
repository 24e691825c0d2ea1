#pragma once
#include "shell/screens/AutoDisplayController.h"
#include "social/SocialScreens.h"
#include "social/leaderboards/ITop100.h"

namespace Tessaro {

class IPrefs;
class UserModel;

// Greets the player with last week's winners, when its turn comes.
class Top100LeaderboardWinnersController
    : public AutoDisplayController<ITop100LeaderboardWinnersView, ITop100LeaderboardWinnersListener>,
      public ITop100LeaderboardWinnersController,
      public IBackButtonClickable {
public:
    Top100LeaderboardWinnersController(IServiceLocator& locator, IContext* context);

    void OnClosed() override { Context->Close<ITop100LeaderboardWinnersController>(); }
    void OnAndroidBack() override { OnClosed(); }

protected:
    void OnViewLoaded() override;

private:
    const std::shared_ptr<PreviousTop100Model> _previousTop100Model;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<IPrefs> _prefs;
};

}    // namespace Tessaro
