#include "table/tournament/TournamentGameController.h"

#include "analytics/game/ITrackService.h"
#include "core_runtime/tasks/TaskUtil.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/events/ITimingManager.h"
#include "social/models/TournamentInfoModel.h"
#include "social/models/TournamentLobbyModel.h"
#include "social/tournament/TournamentMessages.h"
#include "store/models/PostPurchaseData.h"
#include "table/tournament/TournamentEndGameController.h"

namespace Tessaro {

TournamentGameController::TournamentGameController(IServiceLocator& locator, IContext* context)
    : BaseGameController(locator, context)
    , _tournamentInfoModel(locator.Require<TournamentInfoModel>())
    , _tournamentLobbyModel(locator.Require<TournamentLobbyModel>())
    , _basicPopupManager(locator.Require<IBasicPopupManager>())
    , _timingManager(locator.Require<ITimingManager>())
    , _postPurchaseData(locator.Require<PostPurchaseData>())
    , _tracker(locator) {}

bool TournamentGameController::IsGold() const {
    const auto& run = _userModel->ActiveTournamentState();
    return run && run->Type() == TournamentType::Gold;
}

engine::Task<> TournamentGameController::LoadView() {
    const auto onBaseViewCreated = [this](const engine::Ref<ITournamentGameBaseUIView>& view) {
        _tournamentBaseView = view;
        view->Show();
        view->SetTournamentType(IsGold());
    };
    const auto onGameViewCreated = [this](const engine::Ref<ITournamentGameUiView>& view) {
        _tournamentGameView = view;
        view->SetListener(this);
        OnViewCreated(view);
        const auto& run = _userModel->ActiveTournamentState();
        view->SetGameData(IsGold(), _tournamentInfoModel->RequiredWinCount, run ? run->CurrentWinCount : 0);
        _tournamentLobbyModel->SetIsActive(true);
    };
    return Vantor::Core::Tasks::TaskUtil::WhenAll(
        {TakeView(ViewGenerator->GetViewFromBottom<ITournamentGameBaseUIView>(ViewName::TournamentGameBase),
                  onBaseViewCreated),
         TakeView(ViewGenerator->GetViewFromMiddle<ITournamentGameUiView>(ViewName::TournamentGameView),
                  onGameViewCreated)});
}

// Nothing flies to the seat here: bought chips count at once.
void TournamentGameController::OnViewLoaded() {
    BaseGameController::OnViewLoaded();
    WhileLoaded(_postPurchaseData->OnPostPurchase, [this](PostPurchaseData::PurchaseCurrency currency, std::int64_t) {
        if (currency != PostPurchaseData::PurchaseCurrency::Chip) return;
        RequestService->SendUserRefreshChips();
        _postPurchaseData->InvokePostPurchaseEnd();
    });
}

void TournamentGameController::OnViewShown() {
    BaseGameController::OnViewShown();
    _activeGameModel->SetSource(IsGold() ? "tournament_gold" : "tournament_silver");
}

void TournamentGameController::OnViewUnloadStarted() {
    _returnToLobbyInterval.Cancel();
    if (const auto view = std::exchange(_tournamentBaseView, {})) view->Dispose();
    _tournamentGameView = {};
}

void TournamentGameController::OnGamePlaying() {
    _tracker.Track(_tracker.GameEvent("game_start", "play", _activeGameModel->GameId));
}

void TournamentGameController::OnGameEnd() {
    _isOver = true;
    if (_activeGameModel->LastWinnerUid != 0) return Context->Open<TournamentEndGameController>();
    _basicPopupManager->CreateBasicPopup(TournamentMessages::Draw());
    _tracker.TrackRun("game_end", "draw:" + std::to_string(_tracker.LivesLost()));
    _tracker.Track(_tracker.GameEvent("game_end", "draw", _activeGameModel->GameId));
}

void TournamentGameController::OnLeaveTablePressed() {
    if (_isOver) return BaseGameController::OnReturnToRoom();
    _basicPopupManager->CreateBasicPopup(TournamentMessages::ConfirmLeaving(WhileHere([this] { Leave(); })));
}

void TournamentGameController::Leave() {
    if (_isOver) return BaseGameController::OnReturnToRoom();    // the game ended while the question was open
    const bool isPlaying = _activeGameModel->IsGameActive;
    if (isPlaying) _tracker.TrackRun("game_end", "leave:" + std::to_string(_tracker.LivesLost() + 1));
    _trackService->Track({.Counter = "click",
                          .Kingdom = _activeGameModel->Source(),
                          .Phylum = "leave_table",
                          .Class = isPlaying ? "during_game" : "before_game",
                          .Genus = _userModel->Genus()});
    if (isPlaying) _tracker.Track(_tracker.GameEvent("game_end", "leave", _activeGameModel->GameId));
    _activeGameModel->SetSource("");
    _isLeaveMyself = true;
    LeaveTable();
}

void TournamentGameController::OnReturnToRoom() {
    constexpr double secondsToSeeWhy = 5;
    _isOver = true;
    const bool isKicked = _activeGameModel->KickReason == KickReason::ThreeAutoPlay;
    if (isKicked) TrackKick();
    if (isKicked || (_isLeaveMyself && _activeGameModel->IsGameActive)) {
        _userModel->LastGameStatus = LastGameStatus::Lost;
        _userModel->WasLastGameInTournament = true;
    }
    if (isKicked || _isLeaveMyself) _activeGameModel->Reset();
    _returnToLobbyInterval =
        _timingManager->SetDelayed(engine::TimeSpan::FromSeconds(_isLeaveMyself ? 0 : secondsToSeeWhy),
                                   [this] { BaseGameController::OnReturnToRoom(); });
}

void TournamentGameController::TrackKick() const {
    TournamentTracker::Event event = _tracker.GameEvent("game_end", "not_active", _activeGameModel->GameId);
    if (event) event->Family = IsGold() ? "Gold" : "Silver";    // this count alone has them capitalised
    _tracker.Track(event);
}

}    // namespace Tessaro
