#include "shell/events/TimerManager.h"

#include <algorithm>

#include "engine/base/clock.h"

namespace Tessaro {
namespace {

// An action that throws must not end the countdowns of others.
template <class... Args> void Run(const std::function<void(Args...)>& action, std::type_identity_t<Args>... args) {
    try {
        if (action) action(args...);
    } catch (...) { engine::ReportException(); }
}

}    // namespace

void TimerManager::StartTimer(const std::shared_ptr<TimeData>& timeData, bool isFinishedCalled) {
    if (_mainTimerRoutine.number == 0) _mainTimerRoutine = StartRoutine(CountDown());
    if (isFinishedCalled) Stop(timeData->Key);
    else Kill(timeData->Key);
    _timerList.push_back(timeData);
    Run(timeData->OnStart);
}

// Actions may start and end countdowns: each is out of the list before it is told that it has finished.

void TimerManager::Stop(const std::string& key) {
    const auto timers = _timerList;
    for (auto timer = timers.rbegin(); timer != timers.rend(); ++timer)
        if ((*timer)->Key == key && std::erase(_timerList, *timer) > 0) Run((*timer)->OnFinished);
}

void TimerManager::Kill(const std::string& key) {
    std::erase_if(_timerList, [&](const auto& timer) { return timer->Key == key; });
}

void TimerManager::SetPause(const std::string& key, bool isPause) {
    const auto timer =
        std::find_if(_timerList.begin(), _timerList.end(), [&](const auto& each) { return each->Key == key; });
    if (timer != _timerList.end()) (*timer)->IsPause = isPause;
}

void TimerManager::Clear() {
    StopRoutine(std::exchange(_mainTimerRoutine, {}));
    _timerList.clear();
}

engine::Routine TimerManager::CountDown() {
    double next = engine::clock.RealTime();
    while (true) {
        // Counted from the last second, so that late frames don't add up. Time in which the machine slept is skipped.
        next = std::max(next, engine::clock.RealTime() - 1) + 1;
        co_await engine::RealSeconds{next - engine::clock.RealTime()};
        const auto timers = _timerList;
        for (auto timer = timers.rbegin(); timer != timers.rend(); ++timer)
            if (!(*timer)->IsPause && std::find(_timerList.begin(), _timerList.end(), *timer) != _timerList.end())
                Tick(*timer);
    }
}

void TimerManager::Tick(const std::shared_ptr<TimeData>& timer) {
    if (timer->Remaining == 0) {
        std::erase(_timerList, timer);
        Run(timer->OnFinished);
    }
    if (timer->Remaining > 0) Run(timer->OnTick, --timer->Remaining);
}

}    // namespace Tessaro
