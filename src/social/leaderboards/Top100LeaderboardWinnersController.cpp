#include "social/leaderboards/Top100LeaderboardWinnersController.h"

#include "server_link/models/UserModel.h"
#include "shell/prefs/IPrefs.h"
#include "shell/utils/Constants.h"
#include "social/models/LeaderboardPrefData.h"

namespace Tessaro {

Top100LeaderboardWinnersController::Top100LeaderboardWinnersController(IServiceLocator& locator, IContext* context)
    : AutoDisplayController(locator, context,
                            {ViewName::Top100WinnersView, Constants::AutoViewPriority::PreviousLeaderboard})
    , _previousTop100Model(locator.Require<PreviousTop100Model>())
    , _userModel(locator.Require<UserModel>())
    , _prefs(locator.Require<IPrefs>()) {}

void Top100LeaderboardWinnersController::OnViewLoaded() {
    _popupView->Fill(*_previousTop100Model, _userModel->UserId);
    _prefs->SetData(LeaderboardPrefData::KeyOf(_userModel->UserId),
                    LeaderboardPrefData{_previousTop100Model->ExpireTime});
}

}    // namespace Tessaro
