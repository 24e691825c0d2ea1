#include "social/tournament/TournamentLoseController.h"

#include "server_link/models/UserModel.h"
#include "shell/events/ITimingManager.h"
#include "social/models/KovelaErrorModel.h"
#include "social/models/TournamentInfoModel.h"
#include "social/models/TournamentLobbyModel.h"

namespace Tessaro {

TournamentLoseController::TournamentLoseController(IServiceLocator& locator, IContext* context)
    : BaseController(locator, context)
    , _tournamentInfoModel(locator.Require<TournamentInfoModel>())
    , _userModel(locator.Require<UserModel>())
    , _tournamentOffersModel(locator.Require<TournamentOffersModel>())
    , _tournamentLobbyModel(locator.Require<TournamentLobbyModel>())
    , _timingManager(locator.Require<ITimingManager>())
    , _errorModel(locator.Require<KovelaErrorModel>())
    , _tracker(locator) {}

engine::Task<> TournamentLoseController::LoadView() {
    return LoadInto(_loseView, ViewName::TournamentLoseView, ViewLayer::Top);
}

void TournamentLoseController::OnViewLoaded() {
    const auto& active = _userModel->ActiveTournamentState();
    const TournamentUserModel run = active ? *active : TournamentUserModel();
    _loseView->SetTournamentInfo(_tournamentInfoModel->RequiredWinCount, _tournamentInfoModel->InitialLifeCount);
    _loseView->SetUserInfo(run.CurrentWinCount, run.RemainingLifeCount, run.Type() == TournamentType::Gold);
    _loseView->PlayAnimations(WhileHere([this] { OnAnimationCompleted(); }));
}

void TournamentLoseController::OnAnimationCompleted() {
    Context->Close<ITournamentLoseController>();
    const auto& run = _userModel->ActiveTournamentState();
    if (!run || run->IsCompleted) EndRun();
    else if (!_tournamentOffersModel->GetOffers().empty()) Context->Open<ITournamentOfferController>();
}

void TournamentLoseController::EndRun() {
    _tracker.TrackRunLost();
    _tournamentLobbyModel->SetIsActive(false);
    _userModel->SetActiveTournamentState(nullptr);
    _runLostNotice = _timingManager->SetDelayed(engine::TimeSpan::FromSeconds(1), [this] {
        _errorModel->SetTournamentClientError(TournamentClientsError::TournamentLoose);
    });
}

}    // namespace Tessaro
