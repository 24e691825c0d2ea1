#pragma once
#include <atomic>
#include <deque>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "core_runtime/dispatch/BatcherSettings.h"
#include "core_runtime/dispatch/IHeartBeat.h"
#include "core_runtime/results/Preconditions.h"
#include "engine/base/clock.h"

namespace Vantor::Core::Util {

// Collects jobs and sends them in batches: a full one at the next tick, a smaller one when the interval is over. Any
// thread may add jobs and answer batches. Disposing drops the waiting jobs and ignores later answers.
template <class TJob> class Batcher {
public:
    struct CancelableJob {
        TJob Job;
        bool IsCanceled = false;
        std::optional<std::string> CancelReason = {};
    };
    struct JobBatchEventArgs {
        std::vector<CancelableJob> Jobs;
    };    // about to be sent; a handler may cancel some
    struct JobDroppedEventArgs {
        TJob Job;
        JobDroppedCause Cause;
        std::optional<std::string> CancelReason = {};
    };

    // Sends the jobs, then calls done once: on any thread, maybe before it returns. The jobs live as long as done. If
    // sending throws, they are retried, up to MaxRetries.
    using RunJobRetryTypeDelegate =
        std::function<void(const std::vector<TJob>& jobs, std::function<void(BatchRetryType)> done)>;
    using RunJobRetryDelegate =
        std::function<void(const std::vector<TJob>& jobs, std::function<void(bool retry)> done)>;
    using RunJobDelegate = std::function<void(const std::vector<TJob>& jobs, std::function<void()> done)>;

    // Settings may be shared. Without them: 64000 jobs, 16 batches of 2000, every 5 seconds, 3 retries.
    Batcher(const std::shared_ptr<IHeartBeat>& heartBeat, RunJobRetryTypeDelegate runJob,
            std::shared_ptr<BatcherSettings> settings = {})
        : _heartBeat(heartBeat), _core(std::make_shared<Core>(std::move(runJob), std::move(settings))) {
        using namespace ErrorHandling;
        const bool hasHeartBeat = Preconditions::NotNull(heartBeat, "heartBeat"),
                   hasRunner = Preconditions::NotNull(_core->runJob, "runJob");
        if (!hasHeartBeat || !hasRunner) Dispose();
        else
            _onTick = heartBeat->HeartBeat.Subscribe([weak = std::weak_ptr(_core)] {
                if (const auto core = weak.lock(); core && !core->paused) core->Process(false);
            });
    }
    Batcher(const std::shared_ptr<IHeartBeat>& heartBeat, RunJobRetryDelegate runJob,
            std::shared_ptr<BatcherSettings> settings = {})
        : Batcher(heartBeat,
                  !runJob ? nullptr : RunJobRetryTypeDelegate([runJob](const std::vector<TJob>& jobs, auto done) {
                      runJob(jobs,
                             [done](bool retry) { done(retry ? BatchRetryType::CountedRetry : BatchRetryType::None); });
                  }),
                  std::move(settings)) {}
    Batcher(const std::shared_ptr<IHeartBeat>& heartBeat, RunJobDelegate runJob,
            std::shared_ptr<BatcherSettings> settings = {})
        : Batcher(heartBeat,
                  !runJob ? nullptr : RunJobRetryTypeDelegate([runJob](const std::vector<TJob>& jobs, auto done) {
                      runJob(jobs, [done] { done(BatchRetryType::None); });
                  }),
                  std::move(settings)) {}
    Batcher(Batcher&&) = delete;
    ~Batcher() { Dispose(); }

    void Add(TJob job) {
        if (!IsLive()) return;
        Drops drops;
        {
            std::lock_guard lock(_core->mutex);
            _core->Enqueue({std::move(job)}, drops);
        }
        _core->Report(drops);
    }
    void Add(std::vector<TJob> jobs) {
        if (!IsLive()) return;
        Drops drops;
        {
            std::lock_guard lock(_core->mutex);
            for (TJob& job : jobs) _core->Enqueue({std::move(job)}, drops);
        }
        _core->Report(drops);
    }
    void SendBatchImmediately() {    // also while paused
        if (!IsLive()) return;
        {
            std::lock_guard lock(_core->mutex);
            _core->startTimeForNextBatch.reset();
        }
        _core->Process(true);
    }
    void Pause() { _core->paused = true; }
    void Resume() { _core->paused = false; }
    bool IsPaused() const { return _core->paused; }
    void SetIsPaused(bool paused) { _core->paused = paused; }

    // Removes the waiting jobs, for callers that send them another way.
    std::vector<std::vector<TJob>> DrainBatches() {
        std::vector<std::vector<TJob>> batches;
        std::lock_guard lock(_core->mutex);
        while (!_core->disposed && _core->MayStart(_core->queue))
            batches.push_back(std::move(_core->Take(_core->queue)->jobs));
        return batches;
    }

    void Dispose() {
        _onTick.Cancel();
        _core->disposed = true;
    }

    int QueuedJobs() const {
        if (!IsLive()) return 0;
        std::lock_guard lock(_core->mutex);
        return static_cast<int>(_core->queue.size());
    }
    engine::DateTime TimeOfLastBatch() const {
        std::lock_guard lock(_core->mutex);
        return _core->timeOfLastBatch;
    }

    // The setters change the settings, and so all batchers that share them.
    int MaxQueuedJobs() const { return Get(&BatcherSettings::MaxQueuedJobs); }
    int MaxConcurrentBatches() const { return Get(&BatcherSettings::MaxConcurrentBatches); }
    int MaxBatchSize() const { return Get(&BatcherSettings::MaxBatchSize); }
    int MaxRetries() const { return Get(&BatcherSettings::MaxRetries); }
    engine::TimeSpan IntervalTimeSpan() const { return Get(&BatcherSettings::IntervalTimeSpan); }
    void SetMaxQueuedJobs(int value) { Set(&BatcherSettings::MaxQueuedJobs, value, value > 0, "value > 0"); }
    void SetMaxConcurrentBatches(int value) {
        Set(&BatcherSettings::MaxConcurrentBatches, value, value > 0, "value > 0");
    }
    void SetMaxBatchSize(int value) { Set(&BatcherSettings::MaxBatchSize, value, value > 0, "value > 0"); }
    void SetMaxRetries(int value) { Set(&BatcherSettings::MaxRetries, value, value >= 0, "value >= 0"); }
    void SetIntervalTimeSpan(engine::TimeSpan value) {
        Set(&BatcherSettings::IntervalTimeSpan, value, value >= engine::TimeSpan::Zero(), "value >= TimeSpan.Zero");
    }

private:
    using Drops = std::vector<JobDroppedEventArgs>;
    struct QueuedJob {
        TJob Job;
        int Retries = 0;
    };
    using Queue = std::deque<QueuedJob>;
    struct Batch {
        std::vector<TJob> jobs;
        std::vector<int> retries;    // of each job
        std::atomic<bool> answered = false;
    };

    // The state, shared because a tick or a handler may destroy the batcher.
    struct Core : std::enable_shared_from_this<Core> {
        Core(RunJobRetryTypeDelegate runJob, std::shared_ptr<BatcherSettings> settings)
            : runJob(std::move(runJob))
            , settings(settings ? std::move(settings) : std::make_shared<BatcherSettings>(64000, 16, 2000, 5.f, 3)) {}

        // Enqueue, MayStart and Take run under the lock.

        void Enqueue(QueuedJob job, Drops& drops) {
            if (queue.empty() && settings->ResetTimerOnNewBatch) startTimeForNextBatch = engine::clock.RealSpan();
            while (!queue.empty() && static_cast<int>(queue.size()) >= settings->MaxQueuedJobs) {
                drops.push_back({std::move(queue.front().Job), JobDroppedCause::QueueSizeExceeded});
                queue.pop_front();
            }
            queue.push_back(std::move(job));
        }

        bool MayStart(const Queue& waiting) const {
            return !waiting.empty() && running < settings->MaxConcurrentBatches;
        }

        std::shared_ptr<Batch> Take(Queue& waiting) {
            const auto batch = std::make_shared<Batch>();
            // The settings are unchecked, and empty batches would never shorten the queue.
            const auto end = waiting.begin() + std::clamp<std::ptrdiff_t>(settings->MaxBatchSize, 1, waiting.size());
            for (auto job = waiting.begin(); job != end; ++job) {
                batch->jobs.push_back(std::move(job->Job));
                batch->retries.push_back(job->Retries);
            }
            waiting.erase(waiting.begin(), end);
            return batch;
        }

        // One run over the queue. Its end puts the jobs that weren't sent back in front of those that came meanwhile.
        struct Pass {
            ~Pass() {
                std::lock_guard lock(core.mutex);
                std::move(core.queue.begin(), core.queue.end(), std::back_inserter(waiting));
                core.queue.swap(waiting);
                core.updating = false;
            }
            std::shared_ptr<Batch> Next(bool ignorePaused) {
                std::lock_guard lock(core.mutex);
                if (core.disposed || !core.MayStart(waiting) || (core.paused && !ignorePaused)) return nullptr;
                // Only for the first batch: a handler may since have called SendBatchImmediately, which resets the
                // start time.
                if (!std::exchange(hasBegun, true)) {
                    core.startTimeForNextBatch = now;
                    core.timeOfLastBatch = engine::clock.UtcNow();
                }
                ++core.running;
                return core.Take(waiting);
            }

            Core& core;
            const engine::TimeSpan now;
            Queue waiting = {};
            bool hasBegun = false;
        };

        void Process(bool ignorePaused) {
            const auto self = this->shared_from_this();    // a send or a handler may end the batcher
            const auto now = engine::clock.RealSpan();
            std::unique_lock lock(mutex);
            if (updating || !MayStart(queue)) return;
            const bool isFull = static_cast<int>(queue.size()) >= settings->MaxBatchSize;
            if (!isFull && startTimeForNextBatch && now - *startTimeForNextBatch < settings->IntervalTimeSpan) return;
            updating = true;
            Pass pass{*this, now};
            pass.waiting.swap(queue);
            lock.unlock();
            while (const auto batch = pass.Next(ignorePaused)) Send(batch);
        }

        void Send(const std::shared_ptr<Batch>& batch) {
            try {
                if (OnBeforeBatch.HasHandlers()) LetCancel(*batch);
                if (batch->jobs.empty() || disposed) return Answer(*batch, BatchRetryType::None);
                runJob(batch->jobs, [weak = this->weak_from_this(), batch](BatchRetryType retry) {
                    if (const auto core = weak.lock()) core->Answer(*batch, retry);
                });
            } catch (...) {
                Answer(*batch, BatchRetryType::CountedRetry);
                throw;
            }
        }

        void LetCancel(Batch& batch) {
            JobBatchEventArgs asked;
            for (const TJob& job : batch.jobs) asked.Jobs.push_back({job});
            OnBeforeBatch.Raise(asked);
            Batch left;
            Drops drops;
            for (std::size_t i = 0; i < asked.Jobs.size(); ++i) {
                CancelableJob& job = asked.Jobs[i];
                if (job.IsCanceled)
                    drops.push_back({std::move(job.Job), JobDroppedCause::Canceled, std::move(job.CancelReason)});
                else left.jobs.push_back(std::move(job.Job)), left.retries.push_back(batch.retries[i]);
            }
            batch.jobs.swap(left.jobs);
            batch.retries.swap(left.retries);
            Report(drops);
        }

        void Answer(Batch& batch, BatchRetryType retry) {
            if (batch.answered.exchange(true)) return;
            Drops drops;
            {
                std::lock_guard lock(mutex);
                --running;
                if (retry == BatchRetryType::None || disposed) return;
                for (std::size_t i = 0; i < batch.jobs.size(); ++i) {
                    const bool isCounted = retry == BatchRetryType::CountedRetry;
                    if (isCounted && batch.retries[i] >= settings->MaxRetries)
                        drops.push_back({batch.jobs[i], JobDroppedCause::MaxRetriesReached});
                    else Enqueue({batch.jobs[i], batch.retries[i] + isCounted}, drops);
                }
            }
            Report(drops);
        }

        void Report(const Drops& drops) const {
            if (drops.empty()) return;
            const auto self = this->shared_from_this();    // a handler may end the batcher
            for (const auto& drop : drops) OnJobDropped.Raise(drop);
        }

        const RunJobRetryTypeDelegate runJob;
        const std::shared_ptr<BatcherSettings> settings;
        engine::SharedEvent<const JobDroppedEventArgs&> OnJobDropped;
        engine::SharedEvent<JobBatchEventArgs&> OnBeforeBatch;
        std::atomic<bool> paused = false, disposed = false;

        std::mutex mutex;    // for all below
        Queue queue;
        int running = 0;    // batches sent and not answered
        bool updating = false;
        std::optional<engine::TimeSpan> startTimeForNextBatch;    // the interval counts from it; null: due at once
        engine::DateTime timeOfLastBatch = engine::DateTime::Min();
    };

    bool IsLive() const { return ErrorHandling::Preconditions::False(_core->disposed, "disposed"); }

    template <class T> T Get(T BatcherSettings::* field) const {
        if (!IsLive()) return T();
        std::lock_guard lock(_core->mutex);
        return (*_core->settings).*field;
    }
    template <class T> void Set(T BatcherSettings::* field, T value, bool isValid, std::string_view check) {
        if (!IsLive() || !ErrorHandling::Preconditions::True(isValid, check)) return;
        std::lock_guard lock(_core->mutex);
        (*_core->settings).*field = value;
    }

    const std::shared_ptr<IHeartBeat> _heartBeat;    // kept alive: it may have been made for this batcher alone
    const std::shared_ptr<Core> _core;

public:
    engine::SharedEvent<const JobDroppedEventArgs&>& OnJobDropped = _core->OnJobDropped;
    engine::SharedEvent<JobBatchEventArgs&>& OnBeforeBatch = _core->OnBeforeBatch;

private:
    engine::Subscription _onTick;
};

}    // namespace Vantor::Core::Util
