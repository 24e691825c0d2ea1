#include "social/tournament/TournamentMatchMakeController.h"

#include "engine/base/number_text.h"
#include "server_link/messaging/IRemoteLayer.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "server_link/responses/PlayerPicture.h"
#include "shell/events/ITimingManager.h"
#include "social/models/KovelaErrorModel.h"
#include "social/models/TournamentInfoModel.h"
#include "social/tournament/ITournamentTimeManager.h"
#include "table/model/ActiveGameModel.h"

namespace Tessaro {

TournamentMatchMakeController::TournamentMatchMakeController(IServiceLocator& locator, IContext* context)
    : BaseController(locator, context)
    , _activeGameModel(locator.Require<ActiveGameModel>())
    , _matchMakeModel(locator.Require<TournamentMatchMakeModel>())
    , _tournamentInfoModel(locator.Require<TournamentInfoModel>())
    , _tournamentTimeManager(locator.Require<ITournamentTimeManager>())
    , _userModel(locator.Require<UserModel>())
    , _facebookService(locator.Require<IFacebookService>())
    , _requestService(locator.Require<IRequestService>())
    , _remoteLayer(locator.Require<IRemoteLayer>())
    , _timingManager(locator.Require<ITimingManager>())
    , _errorModel(locator.Require<KovelaErrorModel>())
    , _tracker(locator) {}

bool TournamentMatchMakeController::IsPreconditionsSatisfied() const {
    return _userModel->ActiveTournamentState() != nullptr;
}

engine::Task<> TournamentMatchMakeController::LoadView() {
    return LoadInto(_matchMakeView, ViewName::TournamentMatchMakeView, ViewLayer::Middle, this);
}

void TournamentMatchMakeController::OnViewLoaded() {
    WhileLoaded(_matchMakeModel->OnOpponentsFound, [this](const auto& opponents) { OnOpponentsFound(opponents); });
    const auto close = [this] { Context->Close<ITournamentMatchMakeController>(); };
    WhileLoaded(_matchMakeModel->OnCancelled, close);
    WhileLoaded(_activeGameModel->OnJoinTableError,
                [this](int) { _matchMakeModel->Reset(); });    // HomeTables says why
    WhileLoaded(_remoteLayer->RegisterForConnectionState({.Disconnected = [this] { _noTable.Cancel(); }}).Disconnected);
}

void TournamentMatchMakeController::OnViewShown() {
    BaseController::OnViewShown();
    if (!_userModel->ActiveTournamentState())    // it ended while the view was loading
        return Context->Close<ITournamentMatchMakeController>();
    ShowSearch();
    _onNextTournament = _tournamentTimeManager->OnTournamentTickStarted.Subscribe([this] { ShowSearch(); });
    _requestService->SendTournamentMatchMake();
}

void TournamentMatchMakeController::Hide() {
    BaseController::Hide();
    EndSearch();
}

void TournamentMatchMakeController::EndSearch() {
    _onNextTournament.Cancel();
    _noTable.Cancel();
}

// The ladder is the current tournament's, even if the run began in an earlier one.
void TournamentMatchMakeController::ShowSearch() {
    const auto run = _userModel->ActiveTournamentState();
    if (!run) return;
    _matchMakeView->SetTournamentInfo(_tournamentInfoModel->RequiredWinCount);
    _matchMakeView->SetUserInfo(run->CurrentWinCount, run->Type() == TournamentType::Gold, _userModel->Username,
                                OwnCard());
}

TournamentMatchMakePlayer TournamentMatchMakeController::OwnCard() const {
    const auto& stats = _userModel->TournamentStats;
    std::int64_t userId = 0;
    engine::TryParseNumber(_userModel->UserId, engine::NumberStyle::Whole, userId);
    return {.Name = _userModel->Username,
            .PicUrl = PlayerPicture(*_facebookService, _userModel->UserId),
            .Level = std::to_string(_userModel->Level),
            .HasGoldCrown = stats && stats->HasGoldCrown(),
            .HasSilverCrown = stats && stats->HasSilverCrown(),
            .UserId = userId};
}

void TournamentMatchMakeController::OnOpponentsFound(const TournamentMatchMakeModel::Players& opponents) {
    _onNextTournament.Cancel();
    _tracker.TrackRun("game_start", std::to_string(_tracker.LivesLost()));
    _matchMakeView->SetOpponentsInfo(opponents);
    constexpr double longestWait = 20;    // a silent line is noticed before
    _noTable = _timingManager->SetDelayed(engine::TimeSpan::FromSeconds(longestWait), [this] { OnNoTable(); });
}

// As if the server had refused the search. That a tournament is over is told by the home screen.
void TournamentMatchMakeController::OnNoTable() {
    if (_tournamentInfoModel->IsActive)
        _errorModel->SetTournamentMatchMakeError(static_cast<int>(MatchMakeError::CantFindOpponent));
    _matchMakeModel->Reset();
}

void TournamentMatchMakeController::OnCancelButtonPressed() { _requestService->SendTournamentMatchMakeCancel(); }

}    // namespace Tessaro
