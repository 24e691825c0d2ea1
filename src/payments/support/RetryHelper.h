#pragma once
#include <atomic>
#include <memory>

#include "core_runtime/tasks/RetryHelper.h"
#include "payments/settings/InAppPurchaseSettings.h"

namespace Vantor::Payments::IAP::Impl {

// The core's retry helper on one of the package's schedules. Its runs end with it, so the work may capture its owner.
template <class T> class RetryHelper : public Core::Tasks::RetryHelper<T> {
    using Base = Core::Tasks::RetryHelper<T>;
    using Flag = std::shared_ptr<std::atomic<bool>>;

public:
    RetryHelper(typename Base::Work work, const RetrySchedule& schedule, Core::Tasks::TaskUtil::Dispatcher dispatcher,
                typename Base::Delayer delayer = {})
        : RetryHelper(std::make_shared<std::atomic<bool>>(false), std::move(work), schedule, std::move(dispatcher),
                      std::move(delayer)) {}
    RetryHelper(const RetryHelper&) = delete;
    ~RetryHelper() { Cancel(); }

    // Unlike after Stop, a wait under way leads to no further try.
    void Cancel() {
        *_isCancelled = true;
        this->Stop();
        this->ForceRetryNow();
    }

private:
    RetryHelper(Flag isCancelled, typename Base::Work work, const RetrySchedule& schedule,
                Core::Tasks::TaskUtil::Dispatcher dispatcher, typename Base::Delayer delayer)
        : Base([isCancelled, work = std::move(work)] { return *isCancelled ? engine::Task<T>::Cancelled() : work(); },
               schedule.MaxRetries, schedule.InitialDelay, schedule.IntervalMultiplier, schedule.MaxDelay, nullptr,
               std::move(dispatcher), std::move(delayer))
        , _isCancelled(std::move(isCancelled)) {}

    const Flag _isCancelled;
};

// Ends as the task does, or is cancelled when the time runs out first. The task goes on.
template <class T>
engine::Task<T> InTime(const engine::Task<T>& task, engine::TimeSpan limit, const InAppPurchaseSettings& settings) {
    namespace Tasks = Core::Tasks::QueloExtensions;
    return Tasks::SynchronousUnwrap(Tasks::Timeout(task, limit, settings.ThreadDispatcher));
}

}    // namespace Vantor::Payments::IAP::Impl
