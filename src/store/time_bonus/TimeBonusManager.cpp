#include "store/time_bonus/TimeBonusManager.h"

#include <algorithm>

#include "server_link/requests/IRequestService.h"
#include "shell/events/ITimerManager.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Constants.h"
#include "social/models/TournamentLobbyModel.h"
#include "store/models/TimeBonusModel.h"
#include "store/time_bonus/TimeBonusController.h"
#include "table/model/ActiveGameModel.h"

namespace Tessaro {

using Constants::TimeBonusTimerKey;

std::shared_ptr<TimeBonusModel> TimeBonusManager::MakeModel() {
    constexpr int minute = Constants::OneMinInSecond;
    const std::vector prizes{100, 250, 500, 1000, 2500, 5000};
    const std::vector times{5 * minute, 10 * minute, 20 * minute, 45 * minute, 90 * minute, 120 * minute};
    return std::make_shared<TimeBonusModel>(prizes, times);
}

TimeBonusManager::TimeBonusManager(IServiceLocator& locator)
    : _serviceLocator(locator.shared_from_this())
    , _requestService(locator.Require<IRequestService>())
    , _timerManager(locator.Require<ITimerManager>())
    , _activeGameModel(locator.Require<ActiveGameModel>())
    , _tournamentLobbyModel(locator.Require<TournamentLobbyModel>()) {
    locator.Add<TimeBonusModel>(_model);
    // Before the next table he may play on another device: there the server's seconds count.
    _onConnectionState =
        locator.Require<IRemoteLayer>()->RegisterForConnectionState({.Disconnected = [this] { Stop(); }});
    ActiveGameModel& game = *_activeGameModel;
    _subscriptions.Add(game.OnSitTable, [this](int errorCode) {
        if (errorCode == Constants::Success) ShowChest();
    });
    _subscriptions.Add(game.OnGameEnd, [this] {
        if (!_activeGameModel->AmISpectator()) Pause();
    });
    _subscriptions.Add(game.GameStart, [this] { OnGameStart(); });
    _subscriptions.Add(game.OnReturnToRoom, [this] {
        if (_isAlreadyStarted) Pause();
    });
    _subscriptions.Add(game.OnJoinTable, [this] { OnJoinTable(); });
    _subscriptions.Add(_model->OnClaimed, [this](std::int64_t amount) { OnClaimed(amount); });
}

TimeBonusManager::~TimeBonusManager() { _timerManager->Kill(TimeBonusTimerKey); }

engine::Task<> TimeBonusManager::CreateTimeBonus(IContext* context, engine::Vec3 endPosition,
                                                 std::function<void()> onFinish) {
    if (_model->HasStage()) _model->RemainingTime = _model->StageTime();
    const auto controller = _controller = std::make_shared<TimeBonusController>(*_serviceLocator, context);
    controller->Initialize(_model, endPosition, std::move(onFinish));
    if (_activeGameModel->AmISpectator()) co_return;
    co_await controller->Show(nullptr);
    if (controller != _controller) co_return;    // the table has gone meanwhile
    if (!_model->CanClaim && _activeGameModel->IsGameActive) _isAlreadyStarted ? Resume() : Start();
}

void TimeBonusManager::DestroyView() {
    if (_isAlreadyStarted) Pause();    // not paused yet if the return to the room was refused
    if (const auto controller = std::exchange(_controller, nullptr)) controller->Dispose();
}

void TimeBonusManager::OnClick() { _requestService->SendTimeBonusClaim(); }

void TimeBonusManager::SetParticleTargetPosition(engine::Vec3 position) {
    if (_controller) _controller->SetTargetPosition(position);
}

void TimeBonusManager::Clear() { _model->Clear(); }

// --- what happens at the table

// A paused countdown goes on at this table, unless it has run out, a logout has removed it, or the server is at a later
// stage. Then a new one begins with the times that the server has just sent.
void TimeBonusManager::OnJoinTable() {
    if (_isAlreadyStarted && (_countdown.expired() || _countedStage != _model->CurrentStage || _model->CanClaim))
        Stop();
    if (!_activeGameModel->AmISpectator()) ShowChest();
}

void TimeBonusManager::OnGameStart() {
    // After a lost connection the player is back in a tournament's game without its lobby.
    const bool isTournament =
        _tournamentLobbyModel->IsActive() || _activeGameModel->GameType == ActiveGameModel::GameMode::Tournament;
    if (_activeGameModel->AmISpectator() || _model->CanClaim || isTournament) return;
    ShowChest();
    _isAlreadyStarted ? Resume() : Start();
}

void TimeBonusManager::OnClaimed(std::int64_t amount) {
    LogState("OnClaimed");
    Stop();
    if (_controller) _controller->PassNextStage(_model->CurrentStage, amount);
    Start();
    if (_activeGameModel->AmISpectator() || !_activeGameModel->IsGameActive) Pause();
}

void TimeBonusManager::ShowChest() {
    if (_controller && !_controller->ViewLoading()) engine::ReportIfFails(_controller->Show(nullptr));
}

// --- the countdown

void TimeBonusManager::Start() {
    if (!_model->HasStage()) return;
    LogState("Start");
    _isAlreadyStarted = true;
    const auto countdown = std::make_shared<TimeData>(
        TimeBonusTimerKey, std::max<std::int64_t>(_model->StageTime() - _model->PassedTime, 0),
        [this](std::int64_t remaining) { OnTick(remaining); }, [this] { OnFinished(); });
    _countdown = countdown;
    _countedStage = _model->CurrentStage;
    _timerManager->StartTimer(countdown, /*isFinishedCalled=*/true);
}

// Ends the countdown without its callback, which would open the chest of the model's new stage.
void TimeBonusManager::Stop() {
    LogState("Stop");
    _isAlreadyStarted = false;
    _timerManager->Kill(TimeBonusTimerKey);
}

void TimeBonusManager::Pause() {
    LogState("Pause");
    _timerManager->Pause(TimeBonusTimerKey);
}

void TimeBonusManager::Resume() {
    LogState("Resume");
    _timerManager->Resume(TimeBonusTimerKey);
}

void TimeBonusManager::OnTick(std::int64_t remaining) {
    ++_model->PassedTime;
    if (_controller) _controller->Tick(static_cast<int>(remaining));
}

void TimeBonusManager::OnFinished() {
    LogState("OnFinished");
    _model->PassedTime = 0;
    if (_controller) _controller->OpenChest();
}

void TimeBonusManager::LogState(const char* operation) const {
    Logger::Info("TimeBonusManager::[{0}]:: Current; IsCompleted: {1}, CanClaim: {2}, Stage: {3}, Remaining: {4}",
                 operation, _model->IsCompleted, _model->CanClaim, _model->CurrentStage, _model->RemainingTime);
}

}    // namespace Tessaro
