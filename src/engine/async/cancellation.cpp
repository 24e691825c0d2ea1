#include "engine/async/cancellation.h"

#include <atomic>
#include <mutex>
#include <vector>

namespace engine {

struct CancellationToken::State {
    struct Action {
        explicit Action(std::function<void()> run) : run(std::move(run)) {}
        std::atomic<bool> live = true;
        const std::function<void()> run;
    };

    void Cancel() {
        std::vector<std::shared_ptr<Action>> waiting;
        {
            std::lock_guard lock(mutex);
            cancelled = true;
            waiting.swap(actions);
        }
        for (const auto& action : waiting) try {
                if (action->live) action->run();
            } catch (...) { ReportException(); }
    }

    std::mutex mutex;
    std::atomic<bool> cancelled = false;
    std::vector<std::shared_ptr<Action>> actions;
};

bool CancellationToken::IsCancelled() const { return _state && _state->cancelled; }

Subscription CancellationToken::WhenCancelled(std::function<void()> run) const {
    if (!_state) return {};
    const auto action = std::make_shared<State::Action>(std::move(run));
    std::vector<std::shared_ptr<State::Action>> ended;    // what they hold is freed outside the lock
    {
        std::lock_guard lock(_state->mutex);
        if (!_state->cancelled) {
            auto& actions = _state->actions;
            const auto firstEnded =
                std::stable_partition(actions.begin(), actions.end(), [](const auto& old) { return old->live.load(); });
            ended.assign(std::make_move_iterator(firstEnded), std::make_move_iterator(actions.end()));
            actions.erase(firstEnded, actions.end());
            actions.push_back(action);
            return Subscription(std::shared_ptr<std::atomic<bool>>(action, &action->live));
        }
    }
    action->run();
    return {};
}

CancellationSource::CancellationSource() { _token._state = std::make_shared<CancellationToken::State>(); }

void CancellationSource::Cancel() const {
    const auto state = _token._state;    // an action may end this source
    state->Cancel();
}

}    // namespace engine
