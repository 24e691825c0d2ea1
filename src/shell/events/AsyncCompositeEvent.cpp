#include "shell/events/AsyncCompositeEvent.h"

namespace Tessaro {

void AsyncCompositeEvent::Execute() {
    const auto self = weak_from_this().lock();    // the last step may release this event
    const auto commands = _commands;
    _completedCommands = 0;
    for (const auto& command : commands) {
        _onCompleted.Add(command->OnCompleted, [this] { OnCommandCompleted(); });
        command->Execute();
    }
}

void AsyncCompositeEvent::OnCommandCompleted() {
    if (++_completedCommands != _commands.size()) return;
    _onCompleted.Clear();
    OnEventCompleted();
}

}    // namespace Tessaro
