#include "shell/events/QueueableEvent.h"

namespace Tessaro {

// A handler may let go of the step that reports to it.

void QueueableEvent::OnEventSucceeded() {
    const auto self = weak_from_this().lock();
    OnSucceeded.Raise();
    OnCompleted.Raise();
}

void QueueableEvent::OnEventFailed(const Error& error) {
    const auto self = weak_from_this().lock();
    OnFailed.Raise(error);
    OnCompleted.Raise();
}

void QueueableEvent::OnEventCompleted() {
    const auto self = weak_from_this().lock();
    _isCompleted = true;
    OnCompleted.Raise();
}

void QueueableEvent::OnEventCompleted(const std::string& message) {
    const auto self = weak_from_this().lock();
    _isCompleted = true;
    OnCompletedWithMessage.Raise(message);
}

}    // namespace Tessaro
