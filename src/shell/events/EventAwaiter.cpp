/*
 * Turns the success or failure event of a step into a task result. A step that raises only
 * OnCompleted leaves the task waiting.
 */
#include "shell/events/EventAwaiter.h"

namespace Tessaro {

engine::Task<EventAwaiter::Failure> EventAwaiter::OutcomeOf(std::shared_ptr<QueueableEvent> event) {
    const engine::TaskSource<Failure> outcome;
    const auto onSucceeded = event->OnSucceeded.Subscribe([outcome] { outcome.SetResult(nullptr); });
    const auto onFailed = event->OnFailed.Subscribe([outcome](const Error& error) { outcome.SetResult(error.Copy()); });
    co_return co_await outcome.Task();
}

engine::Task<EventAwaiter::Failure> EventAwaiter::Execute(const std::shared_ptr<QueueableEvent>& event) {
    // Subscribed before the step starts, as a step that ends inside Execute would otherwise go
    // unheard.
    const auto outcome = OutcomeOf(event);
    event->Execute();
    return outcome;
}

}    // namespace Tessaro
