#include "shell/events/ChainEvent.h"

namespace Tessaro {

void ChainEvent::NextCommand() {
    _onCompleted.Cancel();
    _onFailed.Cancel();
    _isCurrentDone = true;
    if (_isStarting) return;

    const auto self = weak_from_this().lock();    // a step may release this chain
    _isStarting = true;
    while (_isCurrentDone && !_terminated && !_queueableEvents.empty()) {
        _isCurrentDone = false;
        const auto command = _currentEvent = _queueableEvents.front();
        _queueableEvents.pop_front();
        _onCompleted = command->OnCompleted.Subscribe([this] { NextCommand(); });
        _onFailed = command->OnFailed.Subscribe([this](const Error& error) { OnCommandFailed(error); });
        try {
            command->Execute();
        } catch (...) {    // else whoever waits for the chain would wait for ever
            engine::ReportException();
            if (_onFailed) OnCommandFailed(Error());
        }
    }
    _isStarting = false;
    if (!_isCurrentDone || _terminated) return;
    OnEventSucceeded();
    OnChainCompleted();
}

void ChainEvent::OnCommandFailed(const Error& error) {
    _onCompleted.Cancel();
    _onFailed.Cancel();
    _queueableEvents.clear();
    if (!_terminated) OnEventFailed(error);
}

void ChainEvent::Terminate() {
    _terminated = true;
    const auto waiting = _queueableEvents;
    for (const auto& command : waiting) command->Terminate();
}

}    // namespace Tessaro
