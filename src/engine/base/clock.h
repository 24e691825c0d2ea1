#pragma once
#include <atomic>
#include <cstdint>
#include <string>

#include "engine/base/date_time.h"

namespace engine {

// The one source of time. Game time moves by frames; real time counts on its own, also while the machine sleeps, unless a
// test took the clock into its hands. Reading is safe from any thread.
class Clock {
public:
    // Within a frame these stay as they are. Main thread only.
    double Time() const { return _time; }                    // scaled seconds of game time
    double Delta() const { return _delta; }                  // since the last frame
    double UnscaledTime() const { return _unscaledTime; }
    double UnscaledDelta() const { return _unscaledDelta; }
    std::int64_t FrameCount() const { return _frames; }
    double TimeScale() const { return _scale; }
    void SetTimeScale(double scale) { _scale = scale; }      // 0 freezes

    double RealTime() const;    // seconds since the start
    DateTime UtcNow() const;
    DateTime LocalNow() const;
    std::int64_t UnixSeconds() const;
    std::int64_t UnixMilliseconds() const;

    std::string ZoneId() const;                    // as "Europe/Istanbul"
    void SetZone(const std::string& id);           // for tests; "" is the system's
    TimeSpan ZoneOffset(DateTime utc) const;

    // Begins a frame: game time grows by at most a second.
    void NextFrame(double seconds);

    // From here on real time and the date move only by Advance. The wall clock can be set apart from real time.
    void TakeInHand(DateTime utc = DateTime(2026, 1, 1, 12, 0, 0, 0, DateKind::Utc));
    void Advance(double seconds);
    void SetUtcNow(DateTime utc);
    bool IsInHand() const { return _inHand; }
    void Release();    // back to the system's time, all counters at zero

private:
    double _time = 0, _delta = 0, _unscaledTime = 0, _unscaledDelta = 0, _scale = 1;
    std::int64_t _frames = 0;
    std::atomic<bool> _inHand = false;
    std::atomic<std::int64_t> _handTicks = 0;    // real time since the start
    std::atomic<std::int64_t> _handUtc = 0;
    std::atomic<std::int64_t> _zeroNanoseconds = 0;
};

inline Clock clock;

}  // namespace engine
