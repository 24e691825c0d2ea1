/*
 * Fills the popup once its view is loaded: the number of wins in the active run becomes the step,
 * which goes to the view with the tournament's length and type before the animation starts.
 */
#include "social/tournament/TournamentWinController.h"

#include <algorithm>

#include "server_link/models/UserModel.h"
#include "shell/logging/Logger.h"
#include "social/models/TournamentInfoModel.h"

namespace Tessaro {

TournamentWinController::TournamentWinController(IServiceLocator& locator, IContext* context)
    : BaseController(locator, context)
    , _tournamentInfoModel(locator.Require<TournamentInfoModel>())
    , _userModel(locator.Require<UserModel>()) {}

engine::Task<> TournamentWinController::LoadView() {
    return LoadInto(_winView, ViewName::TournamentWinView, ViewLayer::Top, this);
}

void TournamentWinController::OnViewLoaded() {
    const auto& run = _userModel->ActiveTournamentState();
    // No run or no wins still gives step 1; 3 wins give step 3.
    const int step = std::max(1, run ? run->CurrentWinCount : 0);
    Logger::Info("[TournamentWinController] CurrentStep: {0}", step);
    _winView->SetTournamentInfo(_tournamentInfoModel->RequiredWinCount);
    // Without a run the tournament is shown as silver.
    _winView->SetUserInfo(step, run && run->Type() == TournamentType::Gold);
    _winView->PlayAnimations(step);
}

}    // namespace Tessaro
