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
    // Replaces those of its key; true: they finish.
    virtual void StartTimer(const std::shared_ptr<TimeData>& timeData, bool isFinishedCalled = false) = 0;
    virtual void Stop(const std::string& key) = 0;    // the countdown finishes now, with OnFinished
    virtual void Kill(const std::string& key) = 0;    // the countdown ends without OnFinished; so it does with Delete
    virtual void Pause(const std::string& key) = 0;
    virtual void Resume(const std::string& key) = 0;
    virtual void Delete(const std::string& key) = 0;
};

}    // namespace Tessaro
