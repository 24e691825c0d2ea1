#include "table/tournament/TournamentEndGameController.h"

#include "server_link/models/UserModel.h"
#include "server_link/responses/PlayerPicture.h"
#include "shell/audio/IAudioController.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/events/ITimingManager.h"
#include "table/model/ActiveGameModel.h"

namespace Tessaro {

TournamentEndGameController::TournamentEndGameController(IServiceLocator& locator, IContext* context)
    : BaseController(locator, context)
    , _transitionManager(locator.Require<ITransitionManager>())
    , _audioController(locator.Require<IAudioController>())
    , _facebookService(locator.Require<IFacebookService>())
    , _activeGameModel(locator.Require<ActiveGameModel>())
    , _userModel(locator.Require<UserModel>())
    , _timingManager(locator.Require<ITimingManager>())
    , _tracker(locator) {}

engine::Task<> TournamentEndGameController::LoadView() {
    // Both events are made now, as the server's next message changes the run or ends it: it also takes the life that
    // this game cost.
    const std::string outcome = IsPlayerWinner() ? "win" : "lose";
    const std::int64_t livesLost = _tracker.LivesLost() + (IsPlayerWinner() ? 0 : 1);
    _runEvent = _tracker.RunEvent("game_end", outcome + ":" + std::to_string(livesLost));
    _gameEvent = _tracker.GameEvent("game_end", outcome, _activeGameModel->GameId);
    return LoadInto(_tournamentEndGameView, ViewName::TournamentEndGameView, ViewLayer::Top, this);
}

void TournamentEndGameController::OnViewLoaded() {
    constexpr double trackingDelay = 0.5;
    _audioController->PlaySfx(IsPlayerWinner() ? AudioClipType::Win : AudioClipType::Lost);
    _tournamentEndGameView->SetWinner(IsPlayerWinner(), Winner());
    _activeGameModel->Reset();
    _tracking = _timingManager->SetDelayed(engine::TimeSpan::FromSeconds(trackingDelay), [this] {
        _tracker.Track(_runEvent);
        _tracker.Track(_gameEvent);
    });
}

bool TournamentEndGameController::IsPlayerWinner() const { return _userModel->IsMe(_activeGameModel->LastWinnerUid); }

TournamentWinnerPlayer TournamentEndGameController::Winner() const {
    const TablePlayerPtr winner = _activeGameModel->GetPlayerFromUserId(_activeGameModel->LastWinnerUid);
    if (!winner) return {};
    const auto& stats = winner->UserTournamentStats;
    return {.Name = winner->UserName,
            .Chips = std::to_string(winner->Chips),
            .PicUrl = PlayerPicture(*_facebookService, winner->UserId),
            .Level = std::to_string(winner->Level),
            .HasGoldCrown = stats && stats->TournamentWonDiamond > 0,
            .HasSilverCrown = stats && stats->TournamentWinChips > 0,
            .UserId = winner->UserId};
}

void TournamentEndGameController::OnLeavenButtonPressed() { _transitionManager->Switch(ContextInitializerType::Menu); }

}    // namespace Tessaro
