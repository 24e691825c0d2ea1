#pragma once
#include <functional>
#include <memory>
#include <mutex>

#include "engine/async/pool.h"

namespace standin {

// The servers' time, and the one lock under which everything happens; copies share it. Goes by engine::clock, so that
// tests step it.
class Clockwork {
public:
    // A delayed call, cancelled when this object is destroyed. For use under the lock.
    class Alarm {
    public:
        Alarm() = default;
        Alarm(Alarm&&) = default;
        Alarm& operator=(Alarm&& other) noexcept {
            Stop();
            _live = std::move(other._live);
            _timer = std::move(other._timer);
            return *this;
        }
        ~Alarm() { Stop(); }
        void Stop() {
            if (_live) *_live = false;    // its call may be waiting for the lock
            _live.reset();
            _timer.Stop();
        }
        explicit operator bool() const { return _live != nullptr; }

    private:
        friend class Clockwork;
        std::shared_ptr<bool> _live;
        engine::PoolTimer _timer;
    };

    Clockwork Faster(double factor) const;    // with the same lock

    [[nodiscard]] std::unique_lock<std::recursive_mutex> Lock() const { return std::unique_lock(*_mutex); }
    double Now() const;                                                               // in seconds
    [[nodiscard]] Alarm After(double seconds, std::function<void()> action) const;    // which runs under the lock

private:
    double _factor = 1;
    std::shared_ptr<std::recursive_mutex> _mutex = std::make_shared<std::recursive_mutex>();
};

}    // namespace standin
