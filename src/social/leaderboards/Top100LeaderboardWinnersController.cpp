#include "social/leaderboards/Top100LeaderboardWinnersController.h"

#include "server_link/models/UserModel.h"
#include "shell/utils/Constants.h"

namespace Tessaro {

Top100LeaderboardWinnersController::Top100LeaderboardWinnersController(IServiceLocator& locator, IContext* context)
    : AutoDisplayController(locator, context,
                            {ViewName::Top100WinnersView, Constants::AutoViewPriority::PreviousLeaderboard})
    , _previousTop100Model(locator.Require<PreviousTop100Model>())
    , _userModel(locator.Require<UserModel>()) {}

void Top100LeaderboardWinnersController::OnViewLoaded() {
    _popupView->SetListener(this);
    _popupView->Fill(*_previousTop100Model, _userModel->UserId);
}

}    // namespace Tessaro
