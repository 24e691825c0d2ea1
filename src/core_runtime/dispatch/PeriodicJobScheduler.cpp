/*
 * Turns the ticks of a heartbeat into updates at a longer interval. Start subscribes to the
 * heartbeat; each tick then asks Core whether the interval has passed, raises the update if so,
 * and marks it finished. Core holds the state and is shared with the subscription, so a tick under
 * way can end after the scheduler is gone. Once disposed, a scheduler can't be started again.
 */
#include "core_runtime/dispatch/PeriodicJobScheduler.h"

#include <atomic>
#include <mutex>

#include "core_runtime/results/Preconditions.h"
#include "engine/base/clock.h"

namespace Vantor::Core::Util {

using namespace ErrorHandling;

std::shared_ptr<PeriodicJobSchedulerSettings> PeriodicJobSchedulerSettings::Builder::Build() const {
    if (!Preconditions::True(Interval > engine::TimeSpan::Zero(), "Interval > TimeSpan.Zero")) return nullptr;
    return std::make_shared<PeriodicJobSchedulerSettings>(PeriodicJobSchedulerSettings{Interval});
}

struct PeriodicJobScheduler::Core {
    // Whether an update is due now.
    bool Begin() {
        std::lock_guard lock(mutex);
        const auto now = engine::clock.RealSpan();
        // A tick that comes while an earlier update still runs is turned away. As reference moves
        // to now and not by one interval, late ticks aren't made up for: with 60 s, an update at
        // 60.1 s puts the next at 120.1 s or later.
        if (disposed || updating || !running || now - reference < settings->Interval) return false;
        reference = now;
        return updating = true;
    }
    void End() {
        std::lock_guard lock(mutex);
        updating = false;
    }

    mutable std::mutex mutex;
    std::shared_ptr<PeriodicJobSchedulerSettings> settings;
    bool running = false;
    engine::TimeSpan reference;    // the interval counts from here, in real time
    bool updating = false;
    std::atomic<bool> disposed = false;
};

PeriodicJobScheduler::PeriodicJobScheduler(std::shared_ptr<IHeartBeat> heartBeat,
                                           std::shared_ptr<PeriodicJobSchedulerSettings> settings)
    : _heartBeat(std::move(heartBeat)), _core(std::make_shared<Core>()) {
    const bool hasHeartBeat = Preconditions::NotNull(_heartBeat, "heartBeat");
    const bool hasSettings =
        Preconditions::NotNull(settings, "settings") &&
        Preconditions::True(settings->Interval > engine::TimeSpan::Zero(), "settings.Interval > TimeSpan.Zero");
    _core->settings = std::move(settings);
    // Bad arguments leave the object disposed from birth, so Start and Interval turn back before
    // they touch a null heartbeat or null settings.
    _core->disposed = !hasHeartBeat || !hasSettings;
}

PeriodicJobScheduler::~PeriodicJobScheduler() { Dispose(); }

bool PeriodicJobScheduler::Start(std::optional<engine::TimeSpan> firstDelay) {
    {
        std::lock_guard lock(_core->mutex);
        if (_core->disposed || _core->running) return false;
        // Sets the reference back so that the first interval ends after firstDelay: with 60 s and
        // a delay of 5 s it lies 55 s ago, and 5 s are left.
        _core->reference =
            engine::clock.RealSpan() - _core->settings->Interval + firstDelay.value_or(engine::TimeSpan::Zero());
        _core->running = true;
    }
    // A handler may end the scheduler.
    _onTick = _heartBeat->HeartBeat.Subscribe([core = _core, updates = _updates] {
        if (!core->Begin()) return;
        // Raised with the mutex free, as a handler may call SetInterval or State, which lock it.
        updates->RaiseGuarded();
        core->End();
    });
    return true;
}

bool PeriodicJobScheduler::Stop() {
    std::lock_guard lock(_core->mutex);
    if (_core->disposed || !_core->running) return false;
    _onTick.Cancel();
    _core->running = false;
    return true;
}

engine::TimeSpan PeriodicJobScheduler::Interval() const {
    std::lock_guard lock(_core->mutex);
    return _core->disposed ? engine::TimeSpan::Zero() : _core->settings->Interval;
}

void PeriodicJobScheduler::SetInterval(engine::TimeSpan interval) {
    if (!Preconditions::False(_core->disposed, "disposed")) return;
    if (!Preconditions::True(interval > engine::TimeSpan::Zero(), "value > TimeSpan.Zero")) return;
    std::lock_guard lock(_core->mutex);
    // Writes into the settings object given to the constructor, so other holders of it see the
    // change. The reference stays, so the new interval counts from the same point.
    _core->settings->Interval = interval;
}

PeriodicJobSchedulerState PeriodicJobScheduler::State() const {
    std::lock_guard lock(_core->mutex);
    return _core->disposed || !_core->running ? PeriodicJobSchedulerState::Stopped : PeriodicJobSchedulerState::Running;
}

void PeriodicJobScheduler::Dispose() {
    std::lock_guard lock(_core->mutex);
    _onTick.Cancel();
    _core->disposed = true;
}

}    // namespace Vantor::Core::Util
