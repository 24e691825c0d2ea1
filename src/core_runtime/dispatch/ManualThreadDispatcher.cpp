#include "core_runtime/dispatch/ManualThreadDispatcher.h"

namespace Vantor::Core::Util {

void ManualThreadDispatcher::Invoke(std::function<void()> action) {
    if (!IsLive()) return;
    if (std::this_thread::get_id() == _owner) return Run(action);
    std::lock_guard lock(_mutex);
    _actions.push_back(std::move(action));
}

void ManualThreadDispatcher::ProcessQueue() {
    if (!IsLive()) return;
    for (;;) {
        std::unique_lock lock(_mutex);
        if (_actions.empty()) return;
        const auto action = std::move(_actions.front());
        _actions.pop_front();
        lock.unlock();
        Run(action);
    }
}

bool ManualThreadDispatcher::HasQueuedActions() const {
    std::lock_guard lock(_mutex);
    return !_actions.empty();
}

}    // namespace Vantor::Core::Util
