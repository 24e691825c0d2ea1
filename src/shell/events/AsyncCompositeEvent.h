#pragma once
#include <vector>

#include "shell/events/QueueableEvent.h"

namespace Tessaro {

// Runs its steps side by side, and completes when all of them have, whatever they came to. Without any it never does.
class AsyncCompositeEvent : public QueueableEvent {
public:
    void Add(const std::shared_ptr<QueueableEvent>& event) { _commands.push_back(event); }
    void Execute() override;

    auto begin() const { return _commands.begin(); }
    auto end() const { return _commands.end(); }

private:
    void OnCommandCompleted();

    std::vector<std::shared_ptr<QueueableEvent>> _commands;
    std::size_t _completedCommands = 0;
    engine::Subscriptions _onCompleted;
};

}    // namespace Tessaro
