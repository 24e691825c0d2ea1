#include "shell/events/QueueableEvent.h"

namespace Tessaro {

// A handler may release the step, which `self` keeps, or throw, which must not keep OnCompleted from the executor.

void QueueableEvent::OnEventSucceeded() {
    const auto self = weak_from_this().lock();
    OnSucceeded.RaiseGuarded();
    OnCompleted.RaiseGuarded();
}

void QueueableEvent::OnEventFailed(const Error& error) {
    const auto self = weak_from_this().lock();
    OnFailed.RaiseGuarded(error);
    OnCompleted.RaiseGuarded();
}

void QueueableEvent::OnEventCompleted() {
    const auto self = weak_from_this().lock();
    _isCompleted = true;
    OnCompleted.RaiseGuarded();
}

void QueueableEvent::OnEventCompleted(const std::string& message) {
    const auto self = weak_from_this().lock();
    _isCompleted = true;
    OnCompletedWithMessage.RaiseGuarded(message);
}

}    // namespace Tessaro
