#include "engine/base/date_time.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <stdexcept>

#include "engine/base/clock.h"
#include "engine/base/errors.h"

namespace engine {

namespace {

constexpr std::int64_t TicksPerDay = 86400 * TimeSpan::TicksPerSecond;
constexpr std::int64_t EpochDay = DateTime::UnixEpochTicks / TicksPerDay;

std::chrono::year_month_day Calendar(DateTime date) {
    return std::chrono::sys_days(std::chrono::days(date.Ticks() / TicksPerDay - EpochDay));
}

std::int64_t TicksOf(std::chrono::year_month_day day) {
    return (std::chrono::sys_days(day).time_since_epoch().count() + EpochDay) * TicksPerDay;
}

DateTime Cut(std::int64_t ticks, DateKind kind) {
    return DateTime(std::clamp<std::int64_t>(ticks, 0, DateTime::MaxTicks), kind);
}

TimeSpan FromWhole(double milliseconds) {
    const double rounded = std::round(milliseconds);
    if (!(std::abs(rounded) <= INT64_MAX / TimeSpan::TicksPerMillisecond))
        throw OverflowError("a time span out of range");
    return TimeSpan(static_cast<std::int64_t>(rounded) * TimeSpan::TicksPerMillisecond);
}

}    // namespace

TimeSpan TimeSpan::FromDays(double days) { return FromWhole(days * 86'400'000); }
TimeSpan TimeSpan::FromHours(double hours) { return FromWhole(hours * 3'600'000); }
TimeSpan TimeSpan::FromMinutes(double minutes) { return FromWhole(minutes * 60'000); }
TimeSpan TimeSpan::FromSeconds(double seconds) { return FromWhole(seconds * 1000); }
TimeSpan TimeSpan::FromMilliseconds(double milliseconds) { return FromWhole(milliseconds); }

TimeSpan operator+(TimeSpan a, TimeSpan b) {
    std::int64_t ticks;
    if (__builtin_add_overflow(a.Ticks(), b.Ticks(), &ticks)) throw OverflowError("a time span out of range");
    return TimeSpan(ticks);
}

TimeSpan operator-(TimeSpan a, TimeSpan b) {
    std::int64_t ticks;
    if (__builtin_sub_overflow(a.Ticks(), b.Ticks(), &ticks)) throw OverflowError("a time span out of range");
    return TimeSpan(ticks);
}

TimeSpan operator*(TimeSpan a, double factor) {
    const double ticks = static_cast<double>(a.Ticks()) * factor;
    if (!(std::abs(ticks) < 0x1p63)) throw OverflowError("a time span out of range");
    return TimeSpan(static_cast<std::int64_t>(ticks));
}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, int millisecond, DateKind kind)
    : _kind(kind) {
    const std::chrono::year_month_day date{std::chrono::year(year), std::chrono::month(month), std::chrono::day(day)};
    const auto within = [](int value, int limit) { return value >= 0 && value < limit; };
    if (!within(year - 1, 9999) || !within(month - 1, 12) || !within(day - 1, 31) || !date.ok() || !within(hour, 24) ||
        !within(minute, 60) || !within(second, 60) || !within(millisecond, 1000))
        throw std::out_of_range("no such date or time");
    _ticks = TicksOf(date) + ((hour * 60 + minute) * 60 + second) * TimeSpan::TicksPerSecond +
             millisecond * TimeSpan::TicksPerMillisecond;
}

DateTime DateTime::FromUnixSeconds(std::int64_t seconds) {
    constexpr std::int64_t epoch = UnixEpochTicks / TimeSpan::TicksPerSecond,
                           last = MaxTicks / TimeSpan::TicksPerSecond;
    if (seconds > last - epoch) return Max().WithKind(DateKind::Utc);
    return DateTime(std::max<std::int64_t>(seconds, -epoch) * TimeSpan::TicksPerSecond + UnixEpochTicks, DateKind::Utc);
}

DateTime DateTime::FromUnixMilliseconds(std::int64_t milliseconds) {
    constexpr std::int64_t epoch = UnixEpochTicks / TimeSpan::TicksPerMillisecond,
                           last = MaxTicks / TimeSpan::TicksPerMillisecond;
    if (milliseconds > last - epoch) return Max().WithKind(DateKind::Utc);
    return DateTime(std::max(milliseconds, -epoch) * TimeSpan::TicksPerMillisecond + UnixEpochTicks, DateKind::Utc);
}

int DateTime::Year() const { return static_cast<int>(Calendar(*this).year()); }
int DateTime::Month() const { return static_cast<int>(static_cast<unsigned>(Calendar(*this).month())); }
int DateTime::Day() const { return static_cast<int>(static_cast<unsigned>(Calendar(*this).day())); }
int DateTime::Hour() const { return TimeOfDay().Hours(); }
int DateTime::Minute() const { return TimeOfDay().Minutes(); }
int DateTime::Second() const { return TimeOfDay().Seconds(); }
int DateTime::DayOfYear() const { return static_cast<int>((_ticks - DateTime(Year(), 1, 1)._ticks) / TicksPerDay) + 1; }
// 0001-01-01 was a Monday.
int DateTime::DayOfWeek() const { return static_cast<int>((_ticks / TicksPerDay + 1) % 7); }

int DateTime::WeekOfYear() const {
    const int daysSinceMonday = (DateTime(Year(), 1, 1).DayOfWeek() + 6) % 7;
    return (DayOfYear() - 1 + daysSinceMonday) / 7 + 1;
}

DateTime DateTime::Date() const { return DateTime(_ticks - _ticks % TicksPerDay, _kind); }
TimeSpan DateTime::TimeOfDay() const { return TimeSpan(_ticks % TicksPerDay); }

DateTime DateTime::ToUtc() const {
    if (_kind == DateKind::Utc) return *this;
    const auto with = [this](TimeSpan offset) { return Cut(_ticks - offset.Ticks(), DateKind::Utc); };
    const auto fits = [&](TimeSpan offset) { return clock.ZoneOffset(with(offset)) == offset; };
    const TimeSpan before = clock.ZoneOffset(Cut(_ticks - TicksPerDay, DateKind::Utc));
    const TimeSpan after = clock.ZoneOffset(Cut(_ticks + TicksPerDay, DateKind::Utc));
    // When the clocks change, an hour comes twice or never: then standard time counts.
    if (fits(before) == fits(after)) return with(std::min(before, after));
    return with(fits(before) ? before : after);
}

DateTime DateTime::ToLocal() const {
    return _kind == DateKind::Utc ? Cut(_ticks + clock.ZoneOffset(*this).Ticks(), DateKind::Local)
                                  : WithKind(DateKind::Local);
}

DateTime DateTime::AddMonths(int months) const {
    const auto from = Calendar(*this);
    auto date = from + std::chrono::months(months);
    if (date.year() < std::chrono::year(1)) return Min().WithKind(_kind);
    if (date.year() > std::chrono::year(9999)) return Max().WithKind(_kind);
    if (!date.ok()) date = date.year() / date.month() / std::chrono::last;
    return DateTime(TicksOf(date) + TimeOfDay().Ticks(), _kind);
}

std::int64_t DateTime::ToUnixSeconds() const { return (ToUtc()._ticks - UnixEpochTicks) / TimeSpan::TicksPerSecond; }
double DateTime::ToUnixMilliseconds() const { return TimeSpan(ToUtc()._ticks - UnixEpochTicks).TotalMilliseconds(); }

DateTime operator+(DateTime a, TimeSpan b) {
    std::int64_t ticks;
    if (__builtin_add_overflow(a.Ticks(), b.Ticks(), &ticks)) return DateTime::Max().WithKind(a.Kind());
    return Cut(ticks, a.Kind());
}

DateTime operator-(DateTime a, TimeSpan b) {
    std::int64_t ticks;
    if (__builtin_sub_overflow(a.Ticks(), b.Ticks(), &ticks)) return DateTime::Max().WithKind(a.Kind());
    return Cut(ticks, a.Kind());
}

}    // namespace engine
