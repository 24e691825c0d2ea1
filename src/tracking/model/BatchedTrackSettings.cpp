#include "tracking/model/BatchedTrackSettings.h"

#include "core_runtime/results/MultiPreconditions.h"

namespace Vantor::Orvik::Services::Track {

BatchedTrackSettings::BatchedTrackSettings(const Builder& values) {
    Core::ErrorHandling::MultiPreconditions checks;
    checks.NotNull(values.NormalPrioritySettings, "NormalPrioritySettings");
    checks.NotNull(values.HighPrioritySettings, "HighPrioritySettings");
    checks.True(values.MaxBatchesSentBeforeFlood >= 0, "MaxBatchesSentBeforeFlood >= 0");
    checks.True(values.MaxCallsSentBeforeFlood >= 0, "MaxCallsSentBeforeFlood >= 0");
    checks.True(values.MaxCallsQueuedBeforeFlood >= 0, "MaxCallsQueuedBeforeFlood >= 0");
    checks.True(values.FloodTime >= engine::TimeSpan::Zero(), "FloodTime.TotalSeconds >= 0");
    if (checks.IsSuccessful()) _values = values;
}

std::shared_ptr<BatchedTrackSettings> BatchedTrackSettings::Builder::Build() const {
    auto settings = std::make_shared<BatchedTrackSettings>(*this);
    if (!settings->NormalPrioritySettings()) return nullptr;
    settings->_isInitialized = true;
    return settings;
}

BatchedTrackSettings::Builder BatchedTrackSettings::DefaultBuilder() {
    constexpr int MaxQueuedJobs = 10'000, MaxConcurrentBatches = 1, MaxBatchSize = 1000, MaxRetries = 5;
    constexpr float IntervalSeconds = 5;
    constexpr bool ResetTimerOnNewBatch = true;
    const Core::Util::BatcherSettings batching(MaxQueuedJobs, MaxConcurrentBatches, MaxBatchSize, IntervalSeconds,
                                               MaxRetries, ResetTimerOnNewBatch);
    return {.NormalPrioritySettings = std::make_shared<Core::Util::BatcherSettings>(batching),
            .HighPrioritySettings = std::make_shared<Core::Util::BatcherSettings>(batching),
            .MaxBatchesSentBeforeFlood = 100,
            .MaxCallsSentBeforeFlood = 50'000,
            .MaxCallsQueuedBeforeFlood = 50'000,
            .FloodTime = engine::TimeSpan::FromSeconds(60)};
}

}    // namespace Vantor::Orvik::Services::Track
