#pragma once
#include <atomic>
#include <mutex>

#include "core_runtime/results/Preconditions.h"
#include "core_runtime/tasks/TaskUtil.h"

namespace Vantor::Core::Tasks {

// Does some work again while it fails or gives an unsuccessful result. The first try comes at once, the next after the
// initial delay, and each later one after a longer wait. A run under way goes on when the helper is gone.
template <std::derived_from<Util::Result<>> T> class RetryHelper {
public:
    using Work = std::function<engine::Task<T>()>;
    using Delayer =
        std::function<engine::Task<>(engine::TimeSpan, const engine::CancellationToken&, TaskUtil::Dispatcher)>;

    RetryHelper(Work task, int maxRetries, engine::TimeSpan initialDelay, double retryIntervalMultiplier,
                engine::TimeSpan maxRetryDelay, const Sorvel::LoggerBase* = nullptr,
                TaskUtil::Dispatcher threadDispatcher = {}, Delayer taskDelayer = {})
        : _run(std::make_shared<Run>()) {
        using namespace ErrorHandling;
        Preconditions::True(retryIntervalMultiplier >= 1);
        Preconditions::True(maxRetryDelay >= engine::TimeSpan::Zero());
        Preconditions::True(maxRetries >= 0, "For infinite retries, set maxRetries to int.MaxValue");
        Preconditions::True(initialDelay >= engine::TimeSpan::Zero());
        _run->task = std::move(task);
        _run->maxRetries = maxRetries;
        _run->initialDelay = initialDelay;
        _run->multiplier = retryIntervalMultiplier;
        _run->maxDelay = maxRetryDelay;
        _run->dispatcher = std::move(threadDispatcher);
        _run->delay = std::move(taskDelayer);
        if (!_run->delay) _run->delay = [](auto... arguments) { return TaskUtil::Delay(arguments...); };
    }

    // Ends as the last try does.
    engine::Task<T> RunTask() const { return TryTask(0, _run->initialDelay); }

    // Begins in the middle of a run: after so many retries, and with that wait after the next failure.
    engine::Task<T> TryTask(int retries, engine::TimeSpan currentDelay) const {
        const engine::TaskSource<T> outcome;
        _run->Try(retries, currentDelay, outcome);
        return outcome.Task();
    }
    void ForceRetryNow() const { _run->EndWait(); }    // if it waits
    void Stop() const { _run->isStopped = true; }      // a wait under way still leads to one more try
    bool IsStopped() const { return _run->isStopped; }

private:
    struct Run : std::enable_shared_from_this<Run> {
        void Try(int retries, engine::TimeSpan wait, const engine::TaskSource<T>& outcome) {
            const auto attempt = QueloExtensions::Callback(engine::Task<>::Done(), task);    // may throw
            attempt.WhenDone([self = this->shared_from_this(), attempt, retries, wait, outcome] {
                if (self->IsFinal(attempt, retries)) QueloExtensions::MarshalResults(outcome, attempt);
                else self->TryAfter(wait, retries + 1, outcome);
            });
        }

        bool IsFinal(const engine::Task<T>& attempt, int retries) const {
            if (isStopped || retries >= maxRetries || attempt.Status() == engine::TaskStatus::Cancelled) return true;
            return !attempt.Error() && attempt.Result().IsSuccessful();
        }

        void TryAfter(engine::TimeSpan wait, int retries, const engine::TaskSource<T>& outcome) {
            const engine::CancellationSource ending;
            {
                std::lock_guard lock(mutex);
                waiting = ending;
            }
            const double ticks = static_cast<double>(wait.Ticks()) * multiplier;
            const auto next = ticks < static_cast<double>(maxDelay.Ticks())
                                  ? engine::TimeSpan(static_cast<std::int64_t>(ticks))
                                  : maxDelay;
            delay(wait, ending.Token(), dispatcher).WhenDone([self = this->shared_from_this(), next, retries, outcome] {
                {
                    std::lock_guard lock(self->mutex);
                    self->waiting.reset();
                }
                self->Try(retries, next, outcome);
            });
        }

        void EndWait() {
            std::unique_lock lock(mutex);
            const auto ending = waiting;
            lock.unlock();
            if (ending) ending->Cancel();
        }

        Work task;
        int maxRetries = 0;
        engine::TimeSpan initialDelay, maxDelay;
        double multiplier = 1;
        TaskUtil::Dispatcher dispatcher;
        Delayer delay;
        std::atomic<bool> isStopped = false;
        std::mutex mutex;
        std::optional<engine::CancellationSource> waiting;    // cancels the latest wait
    };

    const std::shared_ptr<Run> _run;
};

}    // namespace Vantor::Core::Tasks
