#pragma once
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/culture.h"

namespace engine {

// A length of time in ticks of 100 ns. The largest value means never.
class TimeSpan {
public:
    static constexpr std::int64_t TicksPerMillisecond = 10'000, TicksPerSecond = 10'000'000;

    constexpr TimeSpan() = default;
    constexpr explicit TimeSpan(std::int64_t ticks) : _ticks(ticks) {}
    static TimeSpan FromDays(double days);    // these round to whole milliseconds, halves away from zero
    static TimeSpan FromHours(double hours);
    static TimeSpan FromMinutes(double minutes);
    static TimeSpan FromSeconds(double seconds);
    static TimeSpan FromMilliseconds(double milliseconds);
    static constexpr TimeSpan Zero() { return TimeSpan(0); }
    static constexpr TimeSpan Max() { return TimeSpan(INT64_MAX); }
    static constexpr TimeSpan Min() { return TimeSpan(INT64_MIN); }

    constexpr std::int64_t Ticks() const { return _ticks; }
    double TotalSeconds() const { return static_cast<double>(_ticks) / TicksPerSecond; }
    double TotalMilliseconds() const { return static_cast<double>(_ticks) / TicksPerMillisecond; }
    int Days() const { return static_cast<int>(_ticks / (86400 * TicksPerSecond)); }
    int Hours() const { return static_cast<int>(_ticks / (3600 * TicksPerSecond) % 24); }    // within the day
    int Minutes() const { return static_cast<int>(_ticks / (60 * TicksPerSecond) % 60); }
    int Seconds() const { return static_cast<int>(_ticks / TicksPerSecond % 60); }
    int Milliseconds() const { return static_cast<int>(_ticks / TicksPerMillisecond % 1000); }

    // "" gives "[-][d.]hh:mm:ss[.fffffff]"; other formats hold d, hh, mm, ss, fff and quoted text.
    std::string ToText(std::string_view format = {}) const;

    friend TimeSpan operator+(TimeSpan a, TimeSpan b);    // sums and differences throw OverflowError
    friend TimeSpan operator-(TimeSpan a, TimeSpan b);
    friend TimeSpan operator*(TimeSpan a, double factor);    // cut to whole ticks
    friend constexpr auto operator<=>(TimeSpan, TimeSpan) = default;

private:
    std::int64_t _ticks = 0;
};

enum class DateKind : std::uint8_t { Unspecified, Utc, Local };    // unspecified reads as local

// A moment from 0001-01-01 to 9999-12-31. Compared by its ticks alone.
class DateTime {
public:
    static constexpr std::int64_t MaxTicks = 3'155'378'975'999'999'999, UnixEpochTicks = 621'355'968'000'000'000;

    constexpr DateTime() = default;
    constexpr explicit DateTime(std::int64_t ticks, DateKind kind = DateKind::Unspecified)
        : _ticks(ticks), _kind(kind) {}
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0, int millisecond = 0,
             DateKind kind = DateKind::Unspecified);
    static constexpr DateTime Min() { return DateTime(0); }
    static constexpr DateTime Max() { return DateTime(MaxTicks); }
    static DateTime FromUnixSeconds(std::int64_t seconds);    // both give UTC
    static DateTime FromUnixMilliseconds(std::int64_t milliseconds);

    constexpr std::int64_t Ticks() const { return _ticks; }
    constexpr DateKind Kind() const { return _kind; }
    int Year() const;
    int Month() const;
    int Day() const;
    int Hour() const;
    int Minute() const;
    int Second() const;
    int DayOfYear() const;
    int DayOfWeek() const;     // Sunday is 0
    int WeekOfYear() const;    // week 1 begins on 1 January, the others on Mondays
    DateTime Date() const;
    TimeSpan TimeOfDay() const;

    DateTime WithKind(DateKind kind) const { return DateTime(_ticks, kind); }
    DateTime ToUtc() const;
    DateTime ToLocal() const;                // in the zone of the clock, see clock.h
    DateTime AddMonths(int months) const;    // the day is cut to the month's last
    DateTime AddYears(int years) const { return AddMonths(12 * years); }
    std::int64_t ToUnixSeconds() const;    // toward zero
    double ToUnixMilliseconds() const;

    // Formats of letters (y M d H h m s f F z K t) and texts in quotes; "o" is the round trip form, "G" or "" the
    // culture's general one, "s" the sortable one.
    std::string ToText(std::string_view format = {}, const Culture& culture = Culture::Invariant()) const;
    static std::optional<DateTime> ParseExact(std::string_view text, std::string_view format);
    // Reads the culture's general form, ISO 8601 and other common ones.
    static std::optional<DateTime> Parse(std::string_view text, const Culture& culture = Culture::Invariant());

    friend DateTime operator+(DateTime a, TimeSpan b);    // stops at the first and the last date
    friend DateTime operator-(DateTime a, TimeSpan b);
    friend TimeSpan operator-(DateTime a, DateTime b) { return TimeSpan(a._ticks - b._ticks); }
    friend constexpr bool operator==(DateTime a, DateTime b) { return a._ticks == b._ticks; }
    friend constexpr auto operator<=>(DateTime a, DateTime b) { return a._ticks <=> b._ticks; }

private:
    std::int64_t _ticks = 0;
    DateKind _kind = DateKind::Unspecified;
};

}    // namespace engine
