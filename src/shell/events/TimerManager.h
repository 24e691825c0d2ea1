/*
 * Counts down keyed timers in one shared routine that wakes about once a second. The first
 * StartTimer starts the routine, which goes on even with an empty list until Clear stops it.
 */
#pragma once
#include <vector>

#include "engine/scene/component.h"
#include "shell/events/ITimerManager.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

class TimerManager : public engine::Component, public ITimerManager, public IClearable {
public:
    void StartTimer(const std::shared_ptr<TimeData>& timeData, bool isFinishedCalled) override;
    void Stop(const std::string& key) override;
    void Kill(const std::string& key) override;
    void Pause(const std::string& key) override { SetPause(key, true); }
    void Resume(const std::string& key) override { SetPause(key, false); }
    void Delete(const std::string& key) override { Kill(key); }
    void Clear() override;    // ends all countdowns without OnFinished

private:
    engine::Routine CountDown();
    // With 2 seconds remaining, OnTick gets 1, then 0, and OnFinished follows one round later.
    void Tick(const std::shared_ptr<TimeData>& timer);
    void SetPause(const std::string& key, bool isPause);

    // Walked as a copy, newest first, since actions may change it.
    std::vector<std::shared_ptr<TimeData>> _timerList;    // as they were started
    engine::RoutineId _mainTimerRoutine;                  // 0 while there is none
};

}    // namespace Tessaro
