#pragma once
#include <cstdint>
#include <optional>

#include "engine/base/date_time.h"

// The kit's clock: that of the engine, unless it is overridden. Timestamps count from 1970 in UTC. Any thread.
namespace Vantor::Core::Util::TimeUtil {

inline constexpr engine::DateTime Epoch(engine::DateTime::UnixEpochTicks, engine::DateKind::Utc);

engine::DateTime CurrentDateTime();    // UTC
std::optional<engine::DateTime> OverrideDateTimeUtc();
void SetOverrideDateTimeUtc(std::optional<engine::DateTime> time);    // none goes back to the real clock

std::int64_t CurrentTimestamp();
double CurrentTimestampDouble();
float CurrentTime();    // seconds since it was first asked for

// Fractions are cut off; a date that isn't UTC counts as local.
std::int64_t DateTimeToTimestamp(engine::DateTime dateTime);
double DateTimeToTimestampDouble(engine::DateTime dateTime);
double DateTimeToMillisecondsTimestamp(engine::DateTime dateTime);

// Rounded to whole milliseconds, halves away from zero. What is out of range gives the first or the last date.
engine::DateTime TimestampToDateTime(double seconds);
engine::DateTime MillisecondsTimestampToDateTime(double milliseconds);

}    // namespace Vantor::Core::Util::TimeUtil
