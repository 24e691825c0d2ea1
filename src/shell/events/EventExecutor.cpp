/*
 * Runs queued steps in turn: Seed starts one, and its completion event clears it and calls Seed
 * again. When a step ends inside Execute, that inner Seed returns at once and the outer loop takes
 * the next step, so the stack doesn't grow.
 */
#include "shell/events/EventExecutor.h"

#include "engine/scene/node.h"

namespace Tessaro {

void EventExecutor::Seed() {
    if (*_isStarting) return;
    // A step may destroy this executor while it runs; once this has expired, no member may be
    // touched.
    const std::weak_ptr<bool> alive = _isStarting;
    *_isStarting = true;
    while (!_currentAction && !_queueableEvents.empty()) {
        const auto command = _currentAction = _queueableEvents.front();
        _queueableEvents.pop_front();
        _onCompleted = command->OnCompleted.Subscribe([this] { OnCurrentCompleted(); });
        _onCompletedWithMessage =
            command->OnCompletedWithMessage.Subscribe([this](const std::string&) { OnCurrentCompleted(); });
        try {
            command->Execute();
        } catch (...) {    // a broken step doesn't hold up those behind it
            engine::ReportException();
            // A step that reported its end before it threw is no longer the current one and must
            // not be ended twice.
            if (!alive.expired() && _currentAction == command) OnCurrentCompleted();
        }
        if (alive.expired()) return;
    }
    *_isStarting = false;
}

void EventExecutor::OnCurrentCompleted() {
    _onCompleted.Cancel();
    _onCompletedWithMessage.Cancel();
    _currentAction.reset();
    Seed();
}

FrameEventExecutor::FrameEventExecutor() : _seeder(engine::Node::Make("FrameEventSeeder")) {
    _seeder->KeepAcrossScenes();
    _onUpdated = _seeder->Add<FrameEventSeeder>()->OnUpdated.Subscribe([this] { Seed(); });
}

FrameEventExecutor::~FrameEventExecutor() {
    if (_seeder) _seeder->Destroy();
}

}    // namespace Tessaro
