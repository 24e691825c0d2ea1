/*
 * Counts the points that purchases earn, pays a prize for each finished month and reports both to
 * the client. A purchase enters through `EarnClubPoints`, which may also raise the tier; `Loyalty`
 * answers with the member's record and the club's rules. What happened in between gathers in
 * `club.news`, which `Loyalty` empties. No timer ends a month, so both call `CloseLastMonth`
 * before they touch the points.
 */
#include <fmt/format.h>

#include <chrono>
#include <nlohmann/json.hpp>

#include "standin/backend/office.h"

namespace standin {
namespace {

struct Tier {
    int type;
    const char* name;
    int fromPoints;
    int percent;    // of the points that a purchase earns
};
// Keep the tiers in rising order: `EarnClubPoints` climbs them from first to last, and `TierOf`
// falls back on the first.
constexpr Tier Tiers[] = {
    {Club::Plus, "Plus", 0, 100}, {Club::Elite, "Elite", 1000, 125}, {Club::Vip, "VIP", 4000, 150}};

struct Rung {
    int points;
    std::int64_t chips;
};
constexpr Rung Ladder[] = {{65, 50'000},      {350, 250'000},     {1100, 1'000'000},
                           {2500, 5'000'000}, {6000, 25'000'000}, {16'000, 100'000'000}};

const Tier& TierOf(const Club& club) {
    for (const Tier& tier : Tiers)
        if (tier.type == club.tier) return tier;
    return Tiers[0];
}

// Started liras count as whole ones, and the division drops fractions: 19.99 liras give 19 + 1 =
// 20 points, or 20 * 125 / 100 = 25 for Elite.
int PointsFor(const Product& product, const Tier& tier) {
    constexpr std::int64_t microsPerPoint = 1'000'000;
    return static_cast<int>((product.priceMicros / microsPerPoint + 1) * tier.percent / 100);
}

// The highest rung reached replaces those below it, so the ladder must rise: 400 points pay
// 250'000 chips, and 64 pay none.
std::int64_t MonthsPrize(int points) {
    std::int64_t chips = 0;
    for (const Rung& rung : Ladder)
        if (points >= rung.points) chips = rung.chips;
    return chips;
}

void CloseLastMonth(Office& office, Account& account) {
    Club& club = account.club;
    // The new month is stored at once, so a second call in the same month pays nothing. A zero
    // means that no month was noted yet.
    const int before = std::exchange(club.month, ThisMonth());
    if (!before || before == club.month || !club.points) return;
    club.news.lastMonth = before;
    club.news.lastMonthsPoints = std::exchange(club.points, 0);
    if (const std::int64_t prize = MonthsPrize(*club.news.lastMonthsPoints))
        office.Credit(account, Currency::Chips, prize, "club");
}

// A month is counted as year * 12 plus the month from zero: 24'313 is 2026 and 1, so February,
// from 01.02.2026 to 28.02.2026.
Json LastMonthsPrize(int points, int month) {
    const auto lastDay = std::chrono::year(month / 12) / (month % 12 + 1) / std::chrono::last;
    const auto date = [&](unsigned day) {
        return fmt::format("{:02}.{:02}.{}", day, unsigned(lastDay.month()), int(lastDay.year()));
    };
    return {{"bonus", points},
            {"chips", MonthsPrize(points)},
            {"date", {{"start", date(1)}, {"finish", date(unsigned(lastDay.day()))}}}};
}

// An empty text stands for "nothing to report".
Json MemberRecord(const Account& account, const ClubNews& news) {
    const Club& club = account.club;
    const Json nothing = "";
    const int month = news.lastMonth ? news.lastMonth : ThisMonth() - 1;
    return {
        {"uid", account.id},
        {"type", club.tier},
        {"bonus", club.points},
        {"total_amount", club.totalPoints},
        {"earn_bonus_info",
         news.earnedPoints ? Json{{"chips", news.boughtChips}, {"bonus", news.earnedPoints}} : nothing},
        {"type_change", news.formerTier.has_value()},
        {"type_change_info", news.formerTier ? Json{{"new_type", club.tier}, {"old_type", *news.formerTier}} : nothing},
        {"last_month_prize_info", news.lastMonthsPoints ? LastMonthsPrize(*news.lastMonthsPoints, month) : nothing}};
}

Json ClubRules(const std::vector<Product>& products) {
    Json rules;
    for (const Tier& tier : Tiers) {
        Json points = Json::object();
        for (const Product& product : products)
            if (product.shelf == Shelf::Chips) points[std::to_string(product.amount)] = PointsFor(product, tier);
        rules["user_types"].push_back({{"type", tier.type}, {"name", tier.name}, {"min", tier.fromPoints}});
        rules["bonus_values"]["purchase"].push_back({{"type", tier.type}, {"data", points}});
    }
    for (const Rung& rung : Ladder)
        rules["prize_chip_packages"].push_back({{"bonus", rung.points}, {"chips", rung.chips}});
    return rules;
}

WebAnswer Loyalty(Office& office, const WebRequest& request, Account& account) {
    if (!Office::IsSigned(request, request.Value("uid") + request.Value("time") + office.Salt("LoyaltySalt")))
        return Office::WrongSignature();
    CloseLastMonth(office, account);
    const ClubNews news = std::exchange(account.club.news, {});
    // Taking the news changes the account, but `Office::Route` doesn't save after a GET, so the
    // handler asks for it.
    office.book.SaveSoon();
    return WebAnswer::Of(
        {{"user_info", MemberRecord(account, news)}, {"loyalty_info", ClubRules(office.options.products)}});
}

}    // namespace

void EarnClubPoints(Office& office, Account& account, const Product& product, std::int64_t chips) {
    CloseLastMonth(office, account);
    Club& club = account.club;
    // The tier held before the purchase sets the rate: a Plus member with 990 points gets 20 for
    // 19.99 liras and becomes Elite, and only the next purchase earns 25.
    const int points = PointsFor(product, TierOf(club));
    club.points += points;
    club.totalPoints += points;
    club.news.earnedPoints += points;
    club.news.boughtChips += chips;
    for (const Tier& tier : Tiers) {
        if (club.totalPoints < tier.fromPoints || tier.type <= club.tier) continue;
        // After two rises between reports, the client still hears of the tier it last knew.
        club.news.formerTier = club.news.formerTier.value_or(club.tier);
        club.tier = tier.type;
    }
}

void OpenClubDesk(Office& office) { office.Route("GET", "loyalty/service.php", Loyalty); }

}    // namespace standin
