/*
 * Offers a bonus that grows over a run of days, and pays it when the player claims it. The offer
 * isn't stored: its amount travels in a token, which the claim derives again and compares. The
 * account keeps just the last day claimed and the place in the run. Since the day is part of the
 * token, an offer can be claimed only on the day it was made.
 */
#include <nlohmann/json.hpp>

#include "engine/base/clock.h"
#include "standin/backend/office.h"

namespace standin {
namespace {

constexpr int BonusByDay[] = {2000, 3000, 4500, 6500, 9000, 12'000, 20'000};
constexpr int BonusPerLevel = 100, BonusPerFriend = 250;
constexpr int DaysOfRun = std::size(BonusByDay);

struct DailyBonus {
    // A claim yesterday continues the run, and any gap starts it again: after day 3 comes 3 % 7 +
    // 1 = 4, after day 7 comes 1. This holds only until today's claim is written to the account.
    explicit DailyBonus(const Account& account)
        : day(account.dailyBonus.lastDay == Today() - 1 ? account.dailyBonus.sequence % DaysOfRun + 1 : 1)
        , forLevel(account.level * BonusPerLevel)
        , forFriends(static_cast<int>(account.friends.size()) * BonusPerFriend) {}

    // Days count from 1 to `DaysOfRun`, unchecked. On day 3, level 12 with 4 friends gets 4500 +
    // 1200 + 1000 = 6700.
    int TotalOn(int someDay) const { return BonusByDay[someDay - 1] + forLevel + forFriends; }
    int Total() const { return TotalOn(day); }

    const int day, forLevel, forFriends;
};

// A token names its chips: it pays what was offered, whatever has changed since.
std::string TokenFor(const Office& office, const Account& account, const std::string& kind, std::int64_t chips,
                     std::int64_t time) {
    const std::string amount = std::to_string(chips);
    // The amount stands in front in plain digits and again inside the hash, so another number in
    // front no longer matches. The kind keeps a bonus token from passing as a video token.
    return amount + "-" + office.Grant(account, kind + " of " + amount, Today(), time);
}

WebAnswer NoDailyBonus(const char* error) { return WebAnswer::Of({{"error", error}}); }

WebAnswer OfferDailyBonus(Office& office, const WebRequest&, Account& account) {
    if (!office.options.hasDailyBonus) return NoDailyBonus("not_available");
    if (account.dailyBonus.lastDay == Today()) return NoDailyBonus("already_claimed");
    const DailyBonus bonus(account);
    // Read once, because the client sends this time back and the tokens are hashed with it.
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
                {"token", TokenFor(office, account, "daily bonus", bonus.Total(), now)},
                {"error", ""}};
    for (int day = 1; day <= DaysOfRun; ++day) answer["total_bonus_by_day"][std::to_string(day)] = bonus.TotalOn(day);
    // The video pays the same amount once more, which makes the doubled total above.
    if (office.options.hasDailyBonusVideo)
        answer["ad"] = {{"remaining", 1},
                        {"prize", bonus.Total()},
                        {"token", TokenFor(office, account, "daily video", bonus.Total(), now)},
                        {"timestamp", now},
                        {"created_at", now}};
    return WebAnswer::Of(answer);
}

// The amount is that of the signed token, whatever else the request names.
WebAnswer ClaimDailyBonus(Office& office, const WebRequest& request, Account& account) {
    // Takes the chips from the digits before the dash and builds the token anew with them. Zero
    // means that the token is missing or doesn't match.
    const auto worthOf = [&](const char* kind, const char* tokenName, const char* timeName) {
        const std::string token = request.Value(tokenName);
        const std::int64_t chips = WholeNumber(token.substr(0, token.find('-'))).value_or(0);
        return token == TokenFor(office, account, kind, chips, request.Number(timeName).value_or(0)) ? chips : 0;
    };
    const bool hasWatched = request.Value("is_ad_watched") == "true";
    const std::int64_t bonus = worthOf("daily bonus", "token", "timestamp");
    const std::int64_t forVideo = hasWatched ? worthOf("daily video", "ad_token", "ad_timestamp") : 0;
    if (!bonus) return NoDailyBonus("invalid_token");
    if (hasWatched && !forVideo) return NoDailyBonus("invalid_ad_token");
    // The token stays valid all day, so this check is what stops a second payment.
    if (account.dailyBonus.lastDay == Today()) return NoDailyBonus("already_claimed");
    const std::int64_t prize = bonus + forVideo;
    // The right side is worked out before the assignment, so `DailyBonus` still sees the previous
    // claim and finds the right day.
    account.dailyBonus = {.lastDay = Today(),
                          .sequence = DailyBonus(account).day,
                          .doubledEver = account.dailyBonus.doubledEver + hasWatched};
    office.Credit(account, Currency::Chips, prize, "daily-bonus");
    return WebAnswer::Of({{"total_prize", prize}, {"error", ""}});
}

}    // namespace

void OpenDailyBonusDesk(Office& office) {
    office.Route("GET", "dailybonus", OfferDailyBonus);
    office.Route("POST", "dailybonus", ClaimDailyBonus);
}

}    // namespace standin
