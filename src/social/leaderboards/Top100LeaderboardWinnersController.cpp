#include "social/leaderboards/Top100LeaderboardWinnersController.h"

#include "server_link/models/UserModel.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Constants.h"

namespace Tessaro {

Top100LeaderboardWinnersController::Top100LeaderboardWinnersController(IServiceLocator& locator, IContext* context)
    : DisposableBaseController(locator, context), _previousTop100Model(locator.Require<PreviousTop100Model>()), _userModel(locator.Require<UserModel>()) {}

int Top100LeaderboardWinnersController::GetPriority() const { return Constants::AutoViewPriority::PreviousLeaderboard; }

void Top100LeaderboardWinnersController::OnRequestDisplaySucceed() {
    (void)TakeView(ViewGenerator->GetViewFromTop<ITop100LeaderboardWinnersView>(ViewName::Top100WinnersView),
                   [this](const engine::Ref<ITop100LeaderboardWinnersView>& view) {
                       _winnersView = view;
                       view->SetListener(this);
                       OnViewCreated(view);
                   });
}

void Top100LeaderboardWinnersController::OnRequestDisplayFailed() {
    Logger::Info("RequestDisplay not permitted or request cancelled by requester in Top100LeaderboardWinnersController");
}

void Top100LeaderboardWinnersController::OnViewLoaded() { _winnersView->Fill(*_previousTop100Model, _userModel->UserId); }

}
