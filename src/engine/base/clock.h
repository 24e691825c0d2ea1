#pragma once
#include <atomic>
#include <cstdint>
#include <string>

#include "engine/base/date_time.h"

namespace engine {

// The one source of time. Game time moves by frames. Real time counts on its own, also while the machine sleeps, unless
// a test controls the clock (TakeInHand); reading it is thread-safe.
class Clock {
public:
    Clock();

    // Within a frame these stay as they are. Main thread only.
    double Time() const { return _time; }      // scaled seconds of game time
    double Delta() const { return _delta; }    // since the last frame
    double UnscaledTime() const { return _unscaledTime; }
    double UnscaledDelta() const { return _unscaledDelta; }
    std::int64_t FrameCount() const { return _frames; }
    // Time in which the player saw the latest picture: a long frame shows an old one meanwhile. Of such a frame at most
    // 0.1 s counts, or as much as the frame before took, as on a slow device.
    double SeenTime() const { return _seenTime; }
    void SetTimeScale(double scale) { _scale = scale; }    // 0 freezes

    double RealTime() const { return RealSpan().TotalSeconds(); }    // since the start
    TimeSpan RealSpan() const;
    DateTime UtcNow() const;
    DateTime LocalNow() const { return UtcNow().ToLocal(); }
    std::int64_t UnixSeconds() const { return UtcNow().ToUnixSeconds(); }
    std::int64_t UnixMilliseconds() const;

    std::string ZoneId() const;                 // as "Europe/Istanbul"
    void SetZone(const std::string& id);        // for tests; "" is the system's
    TimeSpan ZoneOffset(DateTime utc) const;    // in whole minutes

    // Begins a frame: game time grows by at most a second, unscaled time by all `seconds`.
    void NextFrame(double seconds);

    // For tests: real time and the date move only by Advance from here on, and SetUtcNow sets the date alone. Release
    // goes back to the system's time. Both set all counters to zero.
    void TakeInHand(DateTime utc = DateTime(2026, 1, 1, 12, 0, 0, 0, DateKind::Utc));
    void Release();
    bool IsInHand() const { return _inHand; }
    void SetUtcNow(DateTime utc);

    // Stops whenever a timer is due, until its calls have returned and the pool is at rest.
    void Advance(double seconds);

    // The thread pool, which keeps the timers (pool.cpp). Times are real time since the start.
    class Alarms {
    public:
        virtual void Settle() = 0;              // waits, within reason, for the work under way
        virtual TimeSpan NextDue() = 0;         // the largest span when nothing waits
        virtual void RunNext() = 0;             // starts the first call that is due
        virtual void Shift(TimeSpan by) = 0;    // real time jumped: moves the timers with it
    protected:
        ~Alarms() = default;
    };
    void SetAlarms(Alarms* alarms) { _alarms = alarms; }

private:
    void Restart(bool inHand);

    double _time = 0, _delta = 0, _unscaledTime = 0, _unscaledDelta = 0, _seenTime = 0, _scale = 1;
    std::int64_t _frames = 0;
    std::atomic<bool> _inHand = false;
    std::atomic<std::int64_t> _handTicks = 0;    // real time since the start
    std::atomic<std::int64_t> _handUtc = 0;
    std::atomic<std::int64_t> _zeroTicks;    // of the system's clock at the start
    std::atomic<Alarms*> _alarms = nullptr;
};

inline Clock clock;

}    // namespace engine
