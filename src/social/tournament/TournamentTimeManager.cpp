/*
 * Runs one named timer over the tournament's remaining time and turns its ticks into a clock text,
 * which is both raised as an event and kept for later readers. Initialize replaces a timer that
 * still runs, and the same kill serves a finish, a lost connection and the destructor.
 */
#include "social/tournament/TournamentTimeManager.h"

#include <fmt/format.h>

#include "shell/events/ITimerManager.h"
#include "shell/utils/Constants.h"
#include "social/models/TournamentInfoModel.h"

namespace Tessaro {

TournamentTimeManager::TournamentTimeManager(IServiceLocator& locator)
    : _timerManager(locator.Require<ITimerManager>())
    , _tournamentInfoModel(locator.Require<TournamentInfoModel>())
    , _onConnectionState(
          locator.Require<IRemoteLayer>()->RegisterForConnectionState({.Disconnected = [this] { StopCounting(); }})) {}

// The timer's callbacks hold a bare pointer to this object, so the timer must not outlive it.
TournamentTimeManager::~TournamentTimeManager() { StopCounting(); }

void TournamentTimeManager::Initialize(bool isNotification) {
    StopCounting();
    if (!_tournamentInfoModel->IsActive) return;
    const auto onTick = [this](std::int64_t seconds) { OnTick(seconds); };
    const auto onStart = [this] { OnTick(0); };
    _timerManager->StartTimer(std::make_shared<TimeData>(
        Constants::Tournament::TimerKey, _tournamentInfoModel->RemainingTime, onTick, /*onFinished=*/nullptr, onStart));
    if (isNotification) OnTournamentTickStarted.Raise();
}

void TournamentTimeManager::Finish() {
    StopCounting();
    OnTournamentTickFinished.Raise();
}

void TournamentTimeManager::OnTick(std::int64_t seconds) {
    constexpr int minute = 60, hour = 60 * minute;
    // Hours are not wrapped into days: 3725 seconds give "1:02:05" and 90000 give "25:00:00".
    _formattedDate = fmt::format("{}:{:02}:{:02}", seconds / hour, seconds % hour / minute, seconds % minute);
    OnTournamentTick.Raise(_formattedDate);
}

void TournamentTimeManager::StopCounting() { _timerManager->Kill(Constants::Tournament::TimerKey); }

}    // namespace Tessaro
