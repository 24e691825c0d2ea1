#include "standin/book/account.h"

#include <chrono>
#include <random>

#include "engine/base/clock.h"

namespace standin {
namespace {

constexpr std::int64_t SecondsPerDay = 86'400;
constexpr int FirstWeekday = 3;    // 1970 began on a Thursday

}    // namespace

std::int64_t Today() { return engine::clock.UnixSeconds() / SecondsPerDay; }
std::int64_t Week() { return (Today() + FirstWeekday) / 7; }
std::int64_t EndOfWeek() { return ((Week() + 1) * 7 - FirstWeekday) * SecondsPerDay * 1000; }

int ThisMonth() {
    const std::chrono::year_month_day date{std::chrono::sys_days(std::chrono::days(Today()))};
    return static_cast<int>(date.year()) * 12 + static_cast<int>(unsigned(date.month())) - 1;
}

int VideoAllowance::UsedToday() const { return day == Today() ? usedThatDay : 0; }

void VideoAllowance::Use() {
    usedThatDay = UsedToday() + 1;
    ++usedEver;
    day = Today();
    lastAt = engine::clock.UnixSeconds();
}

WeekScores& Account::ThisWeek() {
    weeks.erase(weeks.begin(), weeks.lower_bound(Week() - 1));
    return weeks[Week()];
}

WeekScores Account::ScoresOf(std::int64_t week) const {
    if (!IsComputer()) return weeks.contains(week) ? weeks.at(week) : WeekScores();
    std::mt19937_64 luck(static_cast<std::uint64_t>(week * 1000 - id));
    const auto upTo = [&](std::uint64_t most) { return static_cast<std::int64_t>(1 + luck() % most); };
    const std::int64_t skill = upTo(45);    // not his level, which each start draws anew
    return {.tournaments = upTo(1 + skill / 3), .chips = upTo(200) * skill * 1000, .pots = upTo(60)};
}

void Account::SetDailyBonusDay(int day) { dailyBonus = {.lastDay = Today() - 1, .sequence = day - 1}; }

}    // namespace standin
