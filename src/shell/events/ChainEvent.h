#pragma once
#include <deque>

#include "shell/events/QueueableEvent.h"

namespace Tessaro {

// Runs its steps one after another, up to the first that fails.
class ChainEvent : public QueueableEvent {
public:
    void Enqueue(const std::shared_ptr<QueueableEvent>& event) { _queueableEvents.push_back(event); }
    void Execute() override { NextCommand(); }
    void Terminate() override;    // also drops the waiting steps; the running one reports nothing

protected:
    virtual void OnChainCompleted() {}    // after it succeeded

private:
    void NextCommand();
    void OnCommandFailed(const Error& error);

    std::shared_ptr<QueueableEvent> _currentEvent;
    std::deque<std::shared_ptr<QueueableEvent>> _queueableEvents;
    bool _terminated = false;
    // Steps that end at once are run in a loop, not by recursion.
    bool _isStarting = false, _isCurrentDone = false;
    engine::Subscription _onCompleted, _onFailed;
};

}    // namespace Tessaro
