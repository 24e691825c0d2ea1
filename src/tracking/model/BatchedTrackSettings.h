#pragma once
#include <memory>

#include "core_runtime/dispatch/BatcherSettings.h"
#include "engine/base/event.h"

namespace Vantor::Orvik::Services::Track {

// The limits of the batched service. Each change of one raises SettingsChanged.
class BatchedTrackSettings {
public:
    using Batching = std::shared_ptr<Core::Util::BatcherSettings>;

    // A limit or a flood time of 0 limits nothing.
    struct Builder {
        Batching NormalPrioritySettings{}, HighPrioritySettings{};
        std::int32_t MaxBatchesSentBeforeFlood = 0, MaxCallsSentBeforeFlood = 0, MaxCallsQueuedBeforeFlood = 0;
        engine::TimeSpan FloodTime{};
        bool LogInvalidTrackCalls = false;

        std::shared_ptr<BatchedTrackSettings> Build() const;    // none, and reported, when a check fails
    };
    static Builder DefaultBuilder();

    // Settings made this way never raise SettingsChanged; when a check fails every value stays unset.
    explicit BatchedTrackSettings(const Builder& values);

    engine::SharedEvent<> SettingsChanged;

    Builder ToBuilder() const { return _values; }    // shares the batchers' settings

    const Batching& NormalPrioritySettings() const { return _values.NormalPrioritySettings; }
    const Batching& HighPrioritySettings() const { return _values.HighPrioritySettings; }
    std::int32_t MaxBatchesSentBeforeFlood() const { return _values.MaxBatchesSentBeforeFlood; }
    std::int32_t MaxCallsSentBeforeFlood() const { return _values.MaxCallsSentBeforeFlood; }
    std::int32_t MaxCallsQueuedBeforeFlood() const { return _values.MaxCallsQueuedBeforeFlood; }
    engine::TimeSpan FloodTime() const { return _values.FloodTime; }
    std::int32_t FloodTimeInMilliseconds() const { return static_cast<std::int32_t>(FloodTime().TotalMilliseconds()); }
    bool LogInvalidTrackCalls() const { return _values.LogInvalidTrackCalls; }

    void SetNormalPrioritySettings(Batching value) { Change(_values.NormalPrioritySettings, value); }
    void SetHighPrioritySettings(Batching value) { Change(_values.HighPrioritySettings, value); }
    void SetMaxBatchesSentBeforeFlood(std::int32_t value) { Change(_values.MaxBatchesSentBeforeFlood, value); }
    void SetMaxCallsSentBeforeFlood(std::int32_t value) { Change(_values.MaxCallsSentBeforeFlood, value); }
    void SetMaxCallsQueuedBeforeFlood(std::int32_t value) { Change(_values.MaxCallsQueuedBeforeFlood, value); }
    void SetFloodTime(engine::TimeSpan value) { Change(_values.FloodTime, value); }
    void SetFloodTimeInMilliseconds(std::int32_t value) { SetFloodTime(engine::TimeSpan::FromMilliseconds(value)); }
    void SetLogInvalidTrackCalls(bool value) { Change(_values.LogInvalidTrackCalls, value); }

private:
    template <class T> void Change(T& setting, const T& value) {
        if (setting == value) return;
        setting = value;
        if (_isInitialized) SettingsChanged.Raise();
    }

    Builder _values;
    bool _isInitialized = false;
};

}    // namespace Vantor::Orvik::Services::Track
