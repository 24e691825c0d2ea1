/*
 * Wraps a function as a step that is over when the function returns; it raises OnCompleted, but
 * neither OnSucceeded nor OnFailed.
 */
#pragma once
#include <functional>
#include <utility>

#include "shell/events/QueueableEvent.h"

namespace Tessaro {

// An action as a step.
class QueueableActionEvent : public QueueableEvent {
public:
    explicit QueueableActionEvent(std::function<void()> action) : _act(std::move(action)) {}
    void Execute() override {
        _act();
        OnEventCompleted();
    }

private:
    const std::function<void()> _act;
};

}    // namespace Tessaro
