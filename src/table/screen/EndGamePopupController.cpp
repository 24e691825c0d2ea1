#include "table/screen/EndGamePopupController.h"

#include <algorithm>
#include <cmath>

#include "analytics/game/ITrackService.h"
#include "engine/base/format.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/events/ITimingManager.h"
#include "shell/screens/BackKey.h"
#include "social/facebook/IFacebookService.h"
#include "table/model/ActiveGameModel.h"
#include "table/model/ServerConfigModel.h"

namespace Tessaro {

EndGamePopupController::EndGamePopupController(IServiceLocator& locator, IContext* context)
    : BetweenGamesPopup(locator, context)
    , _requestService(locator.Require<IRequestService>())
    , _facebookService(locator.Require<IFacebookService>())
    , _audioController(locator.Require<IAudioController>())
    , _timingManager(locator.Require<ITimingManager>()) {}

void EndGamePopupController::OnRequestDisplaySucceed() {
    engine::ReportIfFails(LoadInto(_view, ViewName::EndGamePopup, ViewLayer::Middle));
}

void EndGamePopupController::OnViewLoaded() {
    _view->SetEndGamePopupListener(this);
    Fill();
    const auto onPlayersChange = [this](const TablePlayerPtr&) { _view->DisposeAfterCountdown(); };
    WhileLoaded(_activeGameModel->OnPlayerLeft, onPlayersChange);
    WhileLoaded(_activeGameModel->OnPlayerJoined, onPlayersChange);
}

void EndGamePopupController::OnViewUnloadStarted() {
    _timingDisposable.Cancel();
    _audioController->StopSfx(_audioClipType);
}

bool EndGamePopupController::AmIAmong(const Players& players) const {
    return std::ranges::any_of(players, [&](const TablePlayerPtr& player) { return _userModel->IsMe(player->UserId); });
}

void EndGamePopupController::Fill() {
    const std::shared_ptr<const WinnerData> data = _activeGameModel->LastEndGameData;
    if (!data) return;
    TrackResult(*data);
    if (!_activeGameModel->AmISpectator()) _activeGameModel->IsRematch = true;
    if (data->Winners.empty()) return;
    if (!data->IsWinSafe) return ShowWinners(data->Winners, data->WinAmount);
    const auto play = [this](AudioClipType sound) {
        return WhileHere([this, sound] { _audioController->PlaySfx(sound); });
    };
    const auto showWinners =
        WhileHere([this, data] { ShowWinners(data->Winners, data->WinAmount + data->SafeAmount); });
    _view->StartKovelaAnimation(showWinners, play(AudioClipType::PotDrop), play(AudioClipType::ChipSound));
}

void EndGamePopupController::TrackResult(const WinnerData& data) {
    const ActiveGameModel& game = *_activeGameModel;
    const bool hasWon = AmIAmong(data.Winners);
    if (!hasWon && (data.Winners.empty() || game.AmISpectator())) return;
    const bool isNumbered = data.LastThrownTile >= 0 && data.LastThrownTile <= Tile::FakeOkeyIdLimit;
    const bool isWithOkey = isNumbered && Tile(data.LastThrownTile, game.Trump).IsJoker;
    const std::string way = !data.IsWinSafe ? "duz" : isWithOkey ? "okey" : "cift";
    const std::int64_t potShare = hasWon && data.IsWinSafe ? data.SafeAmount / (game.IsPair ? 2 : 1) : 0;
    const std::int64_t value = hasWon ? data.WinAmount + potShare : 0;
    _trackService->Track({.Counter = "game_end",
                          .Kingdom = "classic",
                          .Phylum = engine::Format("{0}:{1}", game.Source(), potShare),
                          .Class = (hasWon ? "win:" : "lose:") + way,
                          .Family = game.IsPair ? "esli" : "tek",
                          .Genus = _userModel->Genus(),
                          .Value = value,
                          .Attribute = std::to_string(game.GameId)});
}

void EndGamePopupController::ShowWinners(const Players& players, std::int64_t gamePot) {
    _requestService->SendUserRefreshChips();
    const std::size_t shown = std::min<std::size_t>(players.size(), 2);
    for (std::size_t i = 0; i < shown; ++i)
        players[i]->PpImageUrl = _facebookService->GetProfilePictureUrl(std::to_string(players[i]->UserId), 128, 128);
    const int startTime = static_cast<int>(_serverConfigModel->GameStartTime) - 1;
    if (shown == 1) _view->ShowWinner(*players[0], gamePot, startTime);
    else _view->ShowWinner(*players[0], *players[1], gamePot / 2, startTime);
    if (!_activeGameModel->IsFullTable()) _view->DisposeAfterCountdown();
    PlayEndSound(players);
}

void EndGamePopupController::PlayEndSound(const Players& winners) {
    const bool hasWon = AmIAmong(winners);
    _audioClipType = hasWon ? AudioClipType::Win : AudioClipType::Lost;
    if (hasWon) _audioController->PlaySfx(AudioClipType::BonusCollect);
    if (_activeGameModel->AmISpectator()) return;
    const auto play = [this] { _audioController->PlaySfx(_audioClipType); };
    _timingDisposable = _timingManager->SetDelayed(engine::TimeSpan::FromSeconds(hasWon ? 2 : 0), play);
}

// The back key neither closes it nor reaches what lies behind it.
bool EndGamePopupController::ClosePanel() {
    LogBackKeyOfButtonsOnly();
    return true;
}

// A player sent away for lack of chips still sees the popup for a while after the model was cleared.
std::optional<NextGame> EndGamePopupController::GetNextGame() const {
    const ActiveGameModel& game = *_activeGameModel;
    const bool isSentAway = game.KickReason == KickReason::NotEnoughChip;
    if (!isSentAway && game.GetPlayers().empty()) return {};
    return NextGame{.HasPlayerChips = !isSentAway && (game.AmISpectator() || _userModel->Chips >= game.GameCost),
                    .MissingPlayers = 4 - static_cast<int>(game.GetPlayers().size()),
                    .SecondsLeft = static_cast<int>(_serverConfigModel->GameStartTime) -
                                   static_cast<int>(std::floor(game.SecondsCountedDown()))};
}

void EndGamePopupController::OnClickNewGame() {
    _activeGameModel->SetGameState(ActiveGameModel::State::Starting);    // which closes this popup
    _activeGameModel->InvokeCanStartAction();
}

}    // namespace Tessaro
