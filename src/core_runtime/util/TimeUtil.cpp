/*
 * Answers what time it is and converts dates to Unix timestamps and back. The methods for the
 * current time all go through CurrentDateTime, which prefers the override to the engine's clock,
 * so one override moves them together. The override is shared by all threads and is read and
 * written only under its mutex.
 */
#include "core_runtime/util/TimeUtil.h"

#include <cmath>
#include <mutex>

#include "core_runtime/results/Preconditions.h"
#include "engine/base/clock.h"

namespace Vantor::Core::Util::TimeUtil {

using engine::DateTime, engine::TimeSpan;
namespace Preconditions = ErrorHandling::Preconditions;

static std::mutex overrideMutex;
static std::optional<DateTime> overrideDateTimeUtc;

DateTime CurrentDateTime() {
    // Works on a copy taken under the lock, so the override can't be cleared by another thread
    // between the test and the use.
    const auto time = OverrideDateTimeUtc();
    return time ? *time : engine::clock.UtcNow();
}

std::optional<DateTime> OverrideDateTimeUtc() {
    std::lock_guard lock(overrideMutex);
    return overrideDateTimeUtc;
}

void SetOverrideDateTimeUtc(std::optional<DateTime> time) {
    std::lock_guard lock(overrideMutex);
    overrideDateTimeUtc = time;
}

std::int64_t CurrentTimestamp() { return DateTimeToTimestamp(CurrentDateTime()); }
double CurrentTimestampDouble() { return DateTimeToTimestampDouble(CurrentDateTime()); }

float CurrentTime() {
    const DateTime now = CurrentDateTime();
    // Set once, by the first call, which therefore returns 0. With an override, the result follows
    // it: one set 10 seconds before the start gives -10.
    static const DateTime start = now;
    return static_cast<float>((now - start).TotalSeconds());
}

std::int64_t DateTimeToTimestamp(DateTime dateTime) { return dateTime.ToUnixSeconds(); }
double DateTimeToTimestampDouble(DateTime dateTime) { return (dateTime.ToUtc() - Epoch).TotalSeconds(); }
double DateTimeToMillisecondsTimestamp(DateTime dateTime) { return dateTime.ToUnixMilliseconds(); }

DateTime TimestampToDateTime(double seconds) { return MillisecondsTimestampToDateTime(seconds * 1000); }

DateTime MillisecondsTimestampToDateTime(double milliseconds) {
    // Written as a negation because each comparison with NaN is false: NaN thus counts as too
    // early and never reaches llround, which has no defined result for it.
    const bool tooEarly = !(milliseconds > TimeSpan::Min().TotalMilliseconds());    // or NaN
    if (!Preconditions::False(tooEarly, "timestamp min ms")) return DateTime::Min().WithKind(engine::DateKind::Utc);
    const bool tooLate = milliseconds >= TimeSpan::Max().TotalMilliseconds();
    if (!Preconditions::False(tooLate, "timestamp max ms")) return DateTime::Max().WithKind(engine::DateKind::Utc);

    // Halves go away from zero: 2.5 becomes 3 and -2.5 becomes -3.
    const DateTime dateTime = DateTime::FromUnixMilliseconds(std::llround(milliseconds));    // clamps
    // A TimeSpan reaches further than a date, so a value can pass both checks and still be clamped
    // here. That is only reported; the last date is returned all the same.
    Preconditions::False(dateTime == DateTime::Max(), "timestamp max ticks");
    return dateTime;
}

}    // namespace Vantor::Core::Util::TimeUtil
