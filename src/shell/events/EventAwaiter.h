#pragma once
#include <memory>

#include "engine/async/task.h"
#include "shell/events/QueueableEvent.h"

namespace Tessaro {

// Base of whoever waits for events in coroutines. The waiting ends with it, or with EndTasks.
class EventAwaiter : public engine::TaskOwner {
protected:
    using Failure = std::shared_ptr<const Error>;    // null after a success

    engine::Task<Failure> OutcomeOf(std::shared_ptr<QueueableEvent> event);    // which somebody else executes
    engine::Task<Failure> Execute(const std::shared_ptr<QueueableEvent>& event);
};

}    // namespace Tessaro
