/*
 * Checks dates and time spans: writing, parsing, Unix times, calendar arithmetic and time zones.
 * Part of the expected results come from dates.json, whose entries the fixture turns into dates;
 * the rest stand in tables here. Local conversions depend on the zone of the shared clock, so a
 * test sets the zone before it converts, and the fixture resets it afterwards.
 */
#include "engine/base/date_time.h"

#include <gtest/gtest.h>

#include "engine/base/clock.h"
#include "engine/base/errors.h"
#include "tests/support/vectors.h"

namespace engine {

// GoogleTest finds this by the namespace of its argument, so it must stand in engine itself and
// not in the unnamed namespace below. Failures then show a readable date.
static void PrintTo(const DateTime& date, std::ostream* out) { *out << date.ToText("o"); }

namespace {

// The zone outlives a test because the clock is shared; without the reset, New York's rules would
// carry over into whichever test runs next.
struct DateTimes : testing::Test {
    ~DateTimes() override { clock.SetZone(""); }

    // Also sets the clock's zone, so it must run before anything that depends on the zone of this
    // entry. Ticks are stored as text, and a missing or unknown kind counts as unspecified.
    static DateTime Read(const nlohmann::json& vector) {
        clock.SetZone(vector.value("zone", ""));
        const std::string kind = vector.value("kind", "unspecified");
        return DateTime(std::stoll(vector["ticks"].get<std::string>()), kind == "utc"     ? DateKind::Utc
                                                                        : kind == "local" ? DateKind::Local
                                                                                          : DateKind::Unspecified);
    }
};

TEST_F(DateTimes, AreWrittenAndReadAsExpected) {
    for (const auto& vector : tests::Vectors("dates.json", "format"))
        EXPECT_EQ(Read(vector).ToText(vector["format"].get<std::string>()), vector["gives"].get<std::string>())
            << vector;
    for (const auto& vector : tests::Vectors("dates.json", "general text")) {
        EXPECT_EQ(Read(vector).ToText(), vector["gives"].get<std::string>());
        // The order in which the two arguments are evaluated is not fixed, but the line above has
        // already set the zone for both.
        EXPECT_EQ(DateTime::Parse(vector["gives"].get<std::string>()), Read(vector));
    }
}

TEST_F(DateTimes, GiveUnixTimesAsExpected) {
    for (const auto& vector : tests::Vectors("dates.json", "to unix seconds"))
        EXPECT_EQ(std::to_string(Read(vector).ToUnixSeconds()), vector["gives"].get<std::string>()) << vector;
    for (const auto& vector : tests::Vectors("dates.json", "to unix milliseconds"))
        EXPECT_EQ(Read(vector).ToUnixMilliseconds(), std::stod(vector["gives"].get<std::string>())) << vector;
    // Compares ticks alone, so the kind of the result is not checked here.
    for (const auto& vector : tests::Vectors("dates.json", "from unix seconds"))
        EXPECT_EQ(std::to_string(DateTime::FromUnixSeconds(std::stoll(vector["value"].get<std::string>())).Ticks()),
                  vector["gives"].get<std::string>());
}

TEST_F(DateTimes, AreReadInManyForms) {
    const DateTime noon(2024, 2, 29, 12, 30, 0, 0, DateKind::Utc);
    // An empty optional means that the text must be refused. Offsets are taken off to reach UTC:
    // 15:30 at +03:00 and 05:00 at -07:30 are both 12:30. The first moment of year 1 at +03:00
    // would fall three hours before the earliest date and is held at Min. With slashes the month
    // comes first, with dashes and a trailing year the day does.
    const std::pair<const char*, std::optional<DateTime>> cases[] = {
        {"2024-02-29T12:30:00Z", noon},
        {" 2024-02-29 15:30:00 +03:00 ", noon},
        {"2024-02-29T05:00:00.000000000-0730", noon},
        {"2024-02-29T12:30Z", noon},
        {"2024-02-29 12:30:00.25", noon + TimeSpan::FromMilliseconds(250)},
        {"20240229 12:30:00.000", noon},
        {"02/29/2024 12:30 ", noon},
        {"2/29/2024 12:30:00 PM", noon},
        {"2024-02-29", noon.Date()},
        {"29-02-2024", noon.Date()},
        {"0001-01-01T00:00:00+03:00", DateTime::Min()},
        {"2023-02-29", {}},
        {"2024-02-29T24:30:00Z", {}},
        {"2024-02-29T12:30:00+", {}},
        {"2024-02-29T12:30:00Z.", {}},
        {"today", {}},
        {"", {}},
    };
    for (const auto& [text, date] : cases) EXPECT_EQ(DateTime::Parse(text), date) << text;
    EXPECT_EQ(DateTime::Parse("29.02.2024 12:30:00", Culture::TrTr()), noon);
    // Dates of different kinds can compare equal, so the table above does not prove the kind.
    EXPECT_EQ(DateTime::Parse("2024-02-29T12:30:00Z")->Kind(), DateKind::Utc);
    EXPECT_EQ(DateTime::Parse("2024-02-29T12:30:00")->Kind(), DateKind::Unspecified);
    for (const DateTime date : {noon, noon.WithKind(DateKind::Local), DateTime::Max().WithKind(DateKind::Utc)})
        EXPECT_EQ(DateTime::ParseExact(date.ToText("o"), "o"), date.ToUtc());
}

TEST_F(DateTimes, KnowTheCalendar) {
    // A day that the target month lacks becomes that month's last day: 31 January plus 13 months
    // is 28 February 2025, with the hour kept.
    EXPECT_EQ(DateTime(2024, 2, 29).AddYears(-1), DateTime(2023, 2, 28));
    EXPECT_EQ(DateTime(2024, 1, 31, 5).AddMonths(13), DateTime(2025, 2, 28, 5));
    // Date arithmetic stops at Min and Max instead of throwing, unlike the sums of time spans
    // further down.
    EXPECT_EQ(DateTime(2024, 5, 1).AddYears(-3000), DateTime::Min());
    EXPECT_EQ(DateTime(2024, 5, 1) + TimeSpan::Max(), DateTime::Max());
    EXPECT_EQ(DateTime(2024, 5, 1) - TimeSpan::Max(), DateTime::Min());
    EXPECT_EQ(DateTime(2024, 12, 31).DayOfYear(), 366);
    // That day was a Thursday, so Monday counts as 1.
    EXPECT_EQ(DateTime(2024, 2, 29).DayOfWeek(), 4);
    EXPECT_THROW(DateTime(2023, 2, 29), std::out_of_range);

    // Week 1 is the one with 1 January, however short, and each Monday starts another. In 2023
    // week 1 is therefore a single Sunday, and 2 January is already in week 2.
    const std::tuple<DateTime, int> weeks[] = {
        {DateTime(2024, 1, 7), 1},    {DateTime(2024, 1, 8), 2},    // 1 January 2024 was a Monday
        {DateTime(2023, 1, 1), 1},    {DateTime(2023, 1, 2), 2},    // and in 2023 a Sunday
        {DateTime(2024, 12, 31), 53},
    };
    for (const auto& [date, week] : weeks) EXPECT_EQ(date.WeekOfYear(), week) << date.ToText();
}

TEST_F(DateTimes, AnHourThatComesTwiceOrNeverCountsAsStandardTime) {
    clock.SetZone("America/New_York");
    // Standard time is five hours behind UTC, so 1:30 becomes 6:30. Read as summer time it would
    // be 5:30.
    EXPECT_EQ(DateTime(2024, 11, 3, 1, 30).ToUtc(), DateTime(2024, 11, 3, 6, 30));    // twice
    EXPECT_EQ(DateTime(2024, 3, 10, 2, 30).ToUtc(), DateTime(2024, 3, 10, 7, 30));    // never
    // The minutes on either side of the doubled hour are unambiguous: 0:59 is still four hours
    // behind, 2:00 is five.
    EXPECT_EQ(DateTime(2024, 11, 3, 0, 59).ToUtc(), DateTime(2024, 11, 3, 4, 59));
    EXPECT_EQ(DateTime(2024, 11, 3, 2, 0).ToUtc(), DateTime(2024, 11, 3, 7, 0));
    EXPECT_EQ(DateTime(2024, 11, 3, 4, 59, 0, 0, DateKind::Utc).ToLocal(), DateTime(2024, 11, 3, 0, 59));
    EXPECT_EQ(clock.ZoneId(), "America/New_York");
}

TEST(TimeSpans, AreWrittenAndRounded) {
    // A negative span has one sign for the whole text: -25.5 hours is minus one day, one hour and
    // thirty minutes. A custom format shows only the parts it names, so 25 hours as hh:mm:ss loses
    // its day.
    const std::tuple<TimeSpan, const char*, const char*> cases[] = {
        {TimeSpan::FromSeconds(5), "", "00:00:05"},
        {TimeSpan::FromHours(-25.5), "", "-1.01:30:00"},
        {TimeSpan(1), "", "00:00:00.0000001"},
        {TimeSpan::Min(), "", "-10675199.02:48:05.4775808"},
        {TimeSpan::FromHours(25), "hh:mm:ss", "01:00:00"},
        {TimeSpan::FromSeconds(3599), "mm:ss", "59:59"},
        {TimeSpan::FromSeconds(3599), "\\:mm\\:ss", ":59:59"},
    };
    for (const auto& [span, format, text] : cases) EXPECT_EQ(span.ToText(format), text);
    // Milliseconds are rounded to whole ones, halves away from zero, at 10,000 ticks each: 1.5
    // gives 2 and -2.5 gives -3. Multiplying cuts off instead, so 2.7 ticks become 2.
    EXPECT_EQ(TimeSpan::FromMilliseconds(1.5).Ticks(), 20'000);
    EXPECT_EQ(TimeSpan::FromMilliseconds(-2.5).Ticks(), -30'000);
    EXPECT_EQ((TimeSpan(3) * 0.9).Ticks(), 2);
    EXPECT_THROW(TimeSpan::Max() + TimeSpan(1), OverflowError);
    EXPECT_THROW(TimeSpan::Max() * 2, OverflowError);
    EXPECT_THROW(TimeSpan::FromDays(1e10), OverflowError);
}

}    // namespace
}    // namespace engine
