#include "engine/async/cancellation.h"

namespace engine {

struct CancellationToken::State {
    std::atomic<bool> cancelled = false;
    SharedEvent<> onCancelled;
};

bool CancellationToken::IsCancelled() const { return _state && _state->cancelled; }

Subscription CancellationToken::WhenCancelled(std::function<void()> action) const {
    if (!_state) return {};
    // Another thread may cancel meanwhile: whoever comes first runs the action.
    const auto runOnce = [action = std::move(action), hasRun = std::make_shared<std::atomic<bool>>(false)] {
        if (!hasRun->exchange(true)) action();
    };
    Subscription subscription = _state->onCancelled.Subscribe(runOnce);
    if (IsCancelled()) runOnce();
    return subscription;
}

CancellationSource::CancellationSource() { _token._state = std::make_shared<CancellationToken::State>(); }

void CancellationSource::Cancel() const {
    const auto state = _token._state;    // an action may destroy this source
    if (!state->cancelled.exchange(true)) state->onCancelled.RaiseGuarded();
}

}    // namespace engine
