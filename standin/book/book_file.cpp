/*
 * Turns the pages of a book into indented JSON text and back. The STORED lists generate the
 * conversions, so a member that is left out of its list is neither written nor read. On reading,
 * an absent key gets the value of a default-constructed object, so text written before a member
 * was added still loads.
 */
#include "standin/book/book_file.h"

#include <nlohmann/json.hpp>

// An empty optional is written as null, and null reads back as empty.
template <class T> struct nlohmann::adl_serializer<std::optional<T>> {
    static void to_json(json& written, const std::optional<T>& value) { written = value ? json(*value) : json(); }
    static void from_json(const json& written, std::optional<T>& value) {
        value = written.is_null() ? std::nullopt : std::optional(written.get<T>());
    }
};

namespace standin {

#define STORED NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT
STORED(Statistics, games, wins, pots, okeyFinishes, pairFinishes, giftsSent, tournamentsJoined, silverCrowns,
       goldCrowns, biggestWin, biggestPot)
STORED(WeekScores, tournaments, chips, pots)
STORED(TournamentRun, currency, lives, wins, number, isWon)
STORED(DailyBonusRun, lastDay, sequence, doubledEver)
STORED(VideoAllowance, day, lastAt, usedThatDay, usedEver)
STORED(Spin, id, isSuper, segment, slot, isDouble)
STORED(ClubNews, boughtChips, earnedPoints, formerTier, lastMonthsPoints, lastMonth)
STORED(Club, tier, points, totalPoints, month, news)
STORED(Invitee, id, name, level, reward)
STORED(Account, id, kesh, name, loginKey, createdAt, lastSeenAt, standing, ban, terms, chips, diamonds, level,
       experience, statistics, achievements, weeks, friends, blocked, facebookFriends, settings, language, showsTier,
       showsCrown, lastingGift, bonusStage, bonusPlayed, run, expiredRun, dailyBonus, homeVideos, freeSpins, spins,
       spinsBought, superSpinsBought, club, lastPurchaseAt, taken, offerWallChips, offerWallDiamonds, invitees,
       wasInvited)
STORED(BookPages, accounts, spent)
#undef STORED

// Computer players are made anew at each start, but for those who are somebody's friend.
std::string WriteBookPages(BookPages pages) {
    // Erases from the by-value parameter, so the computer players stay in the caller's own pages.
    std::erase_if(pages.accounts,
                  [](const auto& entry) { return entry.second.IsComputer() && entry.second.friends.empty(); });
    // Invalid UTF-8 is written as a replacement character. The strict handler would throw, and one
    // bad name would stop the whole book from being written.
    return nlohmann::json(pages).dump(1, ' ', false, nlohmann::json::error_handler_t::replace);
}

// Covers both malformed text and values of the wrong type, and spares callers the JSON library's
// exceptions.
BookPages ReadBookPages(const std::string& text) try {
    return nlohmann::json::parse(text).get<BookPages>();
} catch (const nlohmann::json::exception& error) { throw std::runtime_error(error.what()); }

}    // namespace standin
