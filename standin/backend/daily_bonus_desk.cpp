#include <nlohmann/json.hpp>

#include "engine/base/clock.h"
#include "standin/backend/office.h"

namespace standin {
namespace {

constexpr int BonusByDay[] = {2000, 3000, 4500, 6500, 9000, 12'000, 20'000};
constexpr int BonusPerLevel = 100, BonusPerFriend = 250;
constexpr int DaysOfRun = std::size(BonusByDay);

struct DailyBonus {
    explicit DailyBonus(const Account& account)
        : day(account.dailyBonus.lastDay == Today() - 1 ? account.dailyBonus.sequence % DaysOfRun + 1 : 1)
        , forLevel(account.level * BonusPerLevel)
        , forFriends(static_cast<int>(account.friends.size()) * BonusPerFriend) {}

    int TotalOn(int someDay) const { return BonusByDay[someDay - 1] + forLevel + forFriends; }
    int Total() const { return TotalOn(day); }

    const int day, forLevel, forFriends;
};

WebAnswer NoDailyBonus(const char* error) { return WebAnswer::Of({{"error", error}}); }

WebAnswer OfferDailyBonus(Office& office, const WebRequest&, Account& account) {
    if (!office.options.hasDailyBonus) return NoDailyBonus("not_available");
    if (account.dailyBonus.lastDay == Today()) return NoDailyBonus("already_claimed");
    const DailyBonus bonus(account);
    const std::int64_t now = engine::clock.UnixSeconds();
    Json answer{{"level", account.level},
                {"level_bonus", bonus.forLevel},
                {"friend_count", account.friends.size()},
                {"friend_bonus", bonus.forFriends},
                {"sequence", bonus.day},
                {"sequence_bonus", BonusByDay[bonus.day - 1]},
                {"total_bonus", bonus.Total()},
                {"video_bonus_rate", 2},
                {"total_bonus_ad", 2 * bonus.Total()},
                {"min_ad_level", 1},
                {"timestamp", now},
                {"token", office.Grant(account, "daily bonus", Today(), now)},
                {"error", ""}};
    for (int day = 1; day <= DaysOfRun; ++day) answer["total_bonus_by_day"][std::to_string(day)] = bonus.TotalOn(day);
    if (office.options.hasDailyBonusVideo)
        answer["ad"] = {{"remaining", 1},
                        {"prize", bonus.Total()},
                        {"token", office.Grant(account, "daily video", Today(), now)},
                        {"timestamp", now},
                        {"created_at", now}};
    return WebAnswer::Of(answer);
}

// The amount is the backend's own, whatever the request names.
WebAnswer ClaimDailyBonus(Office& office, const WebRequest& request, Account& account) {
    const auto holds = [&](const char* kind, const char* token, const char* time) {
        return request.Value(token) == office.Grant(account, kind, Today(), request.Number(time).value_or(0));
    };
    const bool hasWatched = request.Value("is_ad_watched") == "true";
    if (!holds("daily bonus", "token", "timestamp")) return NoDailyBonus("invalid_token");
    if (hasWatched && !holds("daily video", "ad_token", "ad_timestamp")) return NoDailyBonus("invalid_ad_token");
    if (account.dailyBonus.lastDay == Today()) return NoDailyBonus("already_claimed");
    const DailyBonus bonus(account);
    const int prize = bonus.Total() * (hasWatched ? 2 : 1);
    account.dailyBonus = {
        .lastDay = Today(), .sequence = bonus.day, .doubledEver = account.dailyBonus.doubledEver + hasWatched};
    office.Credit(account, Currency::Chips, prize, "daily-bonus");
    return WebAnswer::Of({{"total_prize", prize}, {"error", ""}});
}

}    // namespace

void OpenDailyBonusDesk(Office& office) {
    office.Route("GET", "dailybonus", OfferDailyBonus);
    office.Route("POST", "dailybonus", ClaimDailyBonus);
}

}    // namespace standin
