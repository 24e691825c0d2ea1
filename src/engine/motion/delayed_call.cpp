/*
 * Runs an action once or repeatedly after a delay in real time, so the game time passed to Step is
 * ignored. The handle and the motion list share the Entry; cancelling only clears isActive, and
 * StepMotion drops it later.
 */
#include "engine/base/clock.h"
#include "engine/motion/moving.h"
#include "engine/motion/tween.h"

namespace engine {

struct DelayedCall::Entry : Moving {
    double seconds = 0, due = 0;
    std::function<void()> action;
    bool repeats = false, isActive = true;

    void Step(double) override {
        if (clock.RealTime() + Hair < due) return;
        // Set before the action, so that a Cancel from within it holds.
        isActive = repeats;
        Guarded(action);
        // Counted from now, so late frames aren't made up for.
        due = clock.RealTime() + seconds;
    }
    bool IsOver() const override { return !isActive; }
};

DelayedCall::DelayedCall(double seconds, std::function<void()> action, bool repeats)
    : _entry(std::make_shared<Entry>()) {
    _entry->seconds = seconds;
    _entry->due = clock.RealTime() + seconds;
    _entry->action = std::move(action);
    _entry->repeats = repeats;
    StartMoving(_entry);
}

DelayedCall& DelayedCall::operator=(DelayedCall&& other) noexcept {
    if (this != &other) Cancel();
    _entry = std::move(other._entry);
    return *this;
}

bool DelayedCall::IsActive() const { return _entry && _entry->isActive; }

void DelayedCall::Cancel() {
    if (_entry) _entry->isActive = false;
    _entry.reset();
}

}    // namespace engine
