#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <utility>

namespace Tessaro {

// A countdown in whole seconds. Whoever starts one whose actions capture `this` ends it again with Kill.
struct TimeData {
    using Tick = std::function<void(std::int64_t)>;
    using Action = std::function<void()>;

    TimeData(std::string key, std::int64_t duration, Tick onTick = nullptr, Action onFinished = nullptr,
             Action onStart = nullptr)
        : Key(std::move(key))
        , OnTick(std::move(onTick))
        , OnFinished(std::move(onFinished))
        , OnStart(std::move(onStart))
        , Remaining(duration) {}

    const std::string Key;
    const Tick OnTick;    // every second, with the seconds that are left
    const Action OnFinished, OnStart;
    std::int64_t Remaining;
    bool IsPause = false;
};

struct ITimerManager {
    virtual ~ITimerManager() = default;
    // Replaces countdowns with the same key. With `isFinishedCalled` they get their OnFinished.
    virtual void StartTimer(const std::shared_ptr<TimeData>& timeData, bool isFinishedCalled = false) = 0;
    virtual void Stop(const std::string& key) = 0;    // ends the countdown now, with OnFinished
    virtual void Kill(const std::string& key) = 0;    // ends the countdown without OnFinished, as Delete does
    virtual void Pause(const std::string& key) = 0;
    virtual void Resume(const std::string& key) = 0;
    virtual void Delete(const std::string& key) = 0;
};

}    // namespace Tessaro
