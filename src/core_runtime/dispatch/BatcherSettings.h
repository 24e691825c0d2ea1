#pragma once
#include "engine/base/date_time.h"

namespace Vantor::Core::Util {

struct BatcherSettings {
    BatcherSettings(int maxQueuedJobs, int maxConcurrentBatches, int maxBatchSize, float intervalSeconds,
                    int maxRetries, bool resetTimerOnNewBatch = false)
        : MaxQueuedJobs(maxQueuedJobs)
        , MaxConcurrentBatches(maxConcurrentBatches)
        , MaxBatchSize(maxBatchSize)
        , MaxRetries(maxRetries)
        , IntervalTimeSpan(engine::TimeSpan::FromSeconds(intervalSeconds))
        , ResetTimerOnNewBatch(resetTimerOnNewBatch) {}

    int MaxQueuedJobs;           // beyond it the oldest is dropped
    int MaxConcurrentBatches;    // sent and not answered yet
    int MaxBatchSize;            // this many jobs are sent without waiting for the interval
    int MaxRetries;              // of one job
    engine::TimeSpan IntervalTimeSpan;
    bool ResetTimerOnNewBatch;    // the interval counts from the first job of an empty queue on
};

enum class BatchRetryType { None, CountedRetry, UncountedRetry };
enum class JobDroppedCause { QueueSizeExceeded, MaxRetriesReached, Canceled };

}    // namespace Vantor::Core::Util
