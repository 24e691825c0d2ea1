#include "shell/events/AsyncCompositeEvent.h"

namespace Tessaro {

void AsyncCompositeEvent::Execute() {
    const auto self = weak_from_this().lock();    // the last step may let go of the whole
    const auto commands = _commands;
    _completedCommands = 0;
    for (const auto& command : commands) {
        _onCompleted.push_back(command->OnCompleted.Subscribe([this] { OnCommandCompleted(); }));
        command->Execute();
    }
}

void AsyncCompositeEvent::OnCommandCompleted() {
    if (++_completedCommands != _commands.size()) return;
    _onCompleted.clear();
    OnEventCompleted();
}

}    // namespace Tessaro
