#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

namespace standin {

enum class Standing { Good, Deleted, Suspended, Erased, Refused };    // all but Refused are numbers of the login answer
enum class Ban { None, Chat, Temporary, Permanent };
enum class TermsToAccept { None, Optional, Mandatory };
enum class Currency { Chips, Diamonds, Money };

struct Statistics {
    int games = 0, wins = 0, pots = 0, okeyFinishes = 0, pairFinishes = 0, giftsSent = 0;
    int tournamentsJoined = 0, silverCrowns = 0, goldCrowns = 0;
    std::int64_t biggestWin = 0, biggestPot = 0;
};

struct WeekScores {
    std::int64_t tournaments = 0, chips = 0, pots = 0;    // chips won in that week, and how many tournaments and pots
};

struct TournamentRun {
    Currency currency = Currency::Chips;
    int lives = 0, wins = 0;
    int number = 1;        // counts the player's runs in this tournament
    bool isWon = false;    // and the prize not yet claimed
};

struct DailyBonusRun {
    std::int64_t lastDay = 0;    // of the last claim, counted from 1970
    int sequence = 0;            // the day of the run that it was for
    int doubledEver = 0;         // how many claims a video has doubled
};

// Something that a video pays for, so many times a day.
struct VideoAllowance {
    std::int64_t day = 0, lastAt = 0;    // of the last use; `lastAt` in Unix seconds
    int usedThatDay = 0, usedEver = 0;

    int UsedToday() const;
    void Use();
};

struct Spin {    // bought, and its prize not yet claimed
    std::int64_t id = 0;
    bool isSuper = false;
    int segment = 0, slot = 0;
    bool isDouble = false;
};

struct ClubNews {    // told once, by the next loyalty answer
    std::int64_t boughtChips = 0;
    int earnedPoints = 0;
    std::optional<int> formerTier = {}, lastMonthsPoints = {};
    int lastMonth = 0;    // that those belong to, counted as Club::month; 0: the month before this one
};

struct Club {
    static constexpr int Plus = 0, Elite = 13, Vip = 17;

    int tier = Plus;
    int points = 0, totalPoints = 0;    // of this month, and ever
    int month = 0;                      // that `points` belong to, counted as ThisMonth(); 0: this month
    ClubNews news = {};
};

struct Invitee {    // whose inviter has a reward to claim
    std::int64_t id = 0;
    std::string name;
    int level = 1;
    std::int64_t reward = 0;
};

// What is saved of a player. Computer players have ids from -1 to -999, guests those below, Facebook users positive
// ones.
struct Account {
    std::int64_t id = 0, kesh = 0;
    std::string name;
    std::string loginKey;                          // by which a guest is known
    std::int64_t createdAt = 0, lastSeenAt = 0;    // Unix milliseconds
    Standing standing = Standing::Good;
    Ban ban = Ban::None;
    TermsToAccept terms = TermsToAccept::None;

    std::int64_t chips = 0, diamonds = 50;
    int level = 1, experience = 0;    // in per cent of the level
    Statistics statistics;
    std::map<int, std::int64_t> achievements;    // when each was won, in Unix milliseconds
    std::map<std::int64_t, WeekScores> weeks;    // this one and the last, see Week()
    std::set<std::int64_t> friends, blocked;
    std::set<std::int64_t> facebookFriends;    // those of the friends who came with Facebook
    std::string settings;                      // as the client sent them, or empty
    std::string language = "tr";
    bool showsTier = true, showsCrown = true;
    int lastingGift = 0;
    int bonusStage = 1;        // of the chest; 0: all done
    double bonusPlayed = 0;    // seconds of that stage, before this game
    std::optional<TournamentRun> run, expiredRun;

    DailyBonusRun dailyBonus;
    VideoAllowance homeVideos, freeSpins;
    std::vector<Spin> spins;
    int spinsBought = 0, superSpinsBought = 0;
    Club club;
    std::int64_t lastPurchaseAt = 0;                           // Unix seconds; 0: never
    std::set<std::string> taken;                               // campaigns and gift links, which each player gets once
    std::int64_t offerWallChips = 0, offerWallDiamonds = 0;    // earned, and paid with the next status request
    std::vector<Invitee> invitees;
    bool wasInvited = false;

    static bool IsComputerId(std::int64_t id) { return id < 0 && id > -1000; }
    bool IsComputer() const { return IsComputerId(id); }
    std::int64_t& Purse(Currency currency) { return currency == Currency::Diamonds ? diamonds : chips; }
    WeekScores& ThisWeek();
    WeekScores ScoresOf(std::int64_t week) const;    // a computer player has some in every week
    void SetDailyBonusDay(int day);                  // of the run, from 1: the one that can be claimed today
};

// By engine::clock, in UTC, counted from 1970. Weeks begin on Monday.
std::int64_t Today();
std::int64_t Week();
std::int64_t EndOfWeek();    // Unix milliseconds
int ThisMonth();             // counted from the year 0

}    // namespace standin
