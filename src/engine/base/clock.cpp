#include "engine/base/clock.h"

#include <algorithm>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <fstream>

namespace engine {

namespace {

std::int64_t SystemTicks(clockid_t id) {
    timespec now;
    clock_gettime(id, &now);
    return now.tv_sec * TimeSpan::TicksPerSecond + now.tv_nsec / 100;
}

TimeSpan FromExactSeconds(double seconds) {
    return TimeSpan(static_cast<std::int64_t>(seconds * TimeSpan::TicksPerSecond + 0.5));
}

}    // namespace

Clock::Clock() : _zeroTicks(SystemTicks(CLOCK_BOOTTIME)) {}

TimeSpan Clock::RealSpan() const {
    if (_inHand) return TimeSpan(_handTicks.load());
    const std::int64_t zero = _zeroTicks;    // read first: Restart on another thread may move it past the time below
    return TimeSpan(SystemTicks(CLOCK_BOOTTIME) - zero);
}

DateTime Clock::UtcNow() const {
    return DateTime(_inHand ? _handUtc.load() : DateTime::UnixEpochTicks + SystemTicks(CLOCK_REALTIME), DateKind::Utc);
}

std::int64_t Clock::UnixMilliseconds() const {
    return (UtcNow().Ticks() - DateTime::UnixEpochTicks) / TimeSpan::TicksPerMillisecond;
}

std::string Clock::ZoneId() const {
    if (const char* zone = std::getenv("TZ"); zone && *zone) return *zone == ':' ? zone + 1 : zone;
    std::error_code error;
    std::string zone = std::filesystem::read_symlink("/etc/localtime", error).string();
    constexpr std::string_view folder = "/zoneinfo/";
    if (const std::size_t at = zone.find(folder); at != std::string::npos) return zone.substr(at + folder.size());
    return std::getline(std::ifstream("/etc/timezone"), zone) ? zone : "UTC";
}

void Clock::SetZone(const std::string& id) {
    static const std::string systems = [] {
        const char* zone = std::getenv("TZ");
        return std::string(zone ? zone : "");
    }();
    const std::string& zone = id.empty() ? systems : id;
    if (zone.empty()) unsetenv("TZ");
    else setenv("TZ", zone.c_str(), 1);
    tzset();
}

TimeSpan Clock::ZoneOffset(DateTime utc) const {
    const time_t seconds = (utc.Ticks() - DateTime::UnixEpochTicks) / TimeSpan::TicksPerSecond;
    tm local{};
    localtime_r(&seconds, &local);
    return TimeSpan(local.tm_gmtoff / 60 * 60 * TimeSpan::TicksPerSecond);
}

void Clock::NextFrame(double seconds) {
    ++_frames;
    _seenTime += std::min(seconds, std::max(0.1, _unscaledDelta));
    _unscaledDelta = seconds;
    _unscaledTime += seconds;
    _delta = std::min(seconds, 1.0) * _scale;
    _time += _delta;
}

void Clock::Restart(bool inHand) {
    const TimeSpan before = RealSpan();
    _time = _delta = _unscaledTime = _unscaledDelta = _seenTime = 0;
    _frames = 0;
    _scale = 1;
    _handTicks = 0;
    _zeroTicks = SystemTicks(CLOCK_BOOTTIME);
    _inHand = inHand;
    if (Alarms* alarms = _alarms) alarms->Shift(TimeSpan::Zero() - before);
}

void Clock::TakeInHand(DateTime utc) {
    SetUtcNow(utc);
    Restart(true);
}

void Clock::Release() { Restart(false); }

void Clock::SetUtcNow(DateTime utc) { _handUtc = utc.ToUtc().Ticks(); }

void Clock::Advance(double seconds) {
    const TimeSpan end = RealSpan() + FromExactSeconds(seconds);
    const auto moveTo = [this](TimeSpan moment) {
        const std::int64_t step = std::max<std::int64_t>(0, moment.Ticks() - _handTicks);
        _handTicks += step;
        _handUtc += step;
    };
    if (Alarms* alarms = _alarms) {
        alarms->Settle();
        for (TimeSpan due; (due = alarms->NextDue()) <= end; alarms->Settle()) {
            moveTo(due);
            alarms->RunNext();
        }
    }
    moveTo(end);
}

}    // namespace engine
