/*
 * Answers how one user has done and who leads in a week. Both answers are built from the accounts
 * without changing them. Profile sorts the achievements into won and waiting, while Leaders picks
 * the week and the players once and has WeeklyBoard make three boards from them.
 */
#include <algorithm>
#include <nlohmann/json.hpp>

#include "standin/game_server/catalogues.h"
#include "standin/game_server/house.h"

namespace standin {
namespace {

// The best hundred, and below them the asker's own row.
Json WeeklyBoard(const std::vector<const Account*>& players, std::int64_t week, std::int64_t WeekScores::* kind,
                 std::int64_t asker) {
    constexpr std::size_t places = 100;
    std::vector<std::pair<std::int64_t, const Account*>> best;
    // Who has no score is left out, so a board can be shorter than a hundred rows, or empty.
    for (const Account* account : players)
        if (const std::int64_t score = account->ScoresOf(week).*kind) best.emplace_back(score, account);
    // Highest first. Equal scores keep the order of the players, and still get different ranks.
    std::ranges::stable_sort(best, std::greater(), [](const auto& entry) { return entry.first; });
    Json rows = Json::array();
    for (std::size_t place = 0; place < best.size(); ++place) {
        const auto [score, account] = best[place];
        // With 300 scores, an asker at place 249 gets a 101st row, with rank 250.
        if (place < places || account->id == asker)
            rows.push_back({{"uid", account->id}, {"name", account->name}, {"score", score}, {"rank", place + 1}});
    }
    return rows;
}

}    // namespace

Json House::Profile(const User& user) const {
    const Account& account = user.account;
    Json waiting = Json::array(), won = Json::array();
    // A recorded date decides first. A computer player without one has won as soon as his progress
    // reaches the limit, dated to when he was last seen. For others the progress is capped: 12 of
    // 10 is sent as 10.
    for (const Achievement& achievement : AllAchievements()) {
        const int progress = achievement.ProgressOf(account);
        if (const auto date = account.achievements.find(achievement.id); date != account.achievements.end())
            won.push_back({{"code", achievement.id}, {"date", date->second}});
        else if (user.IsComputer() && progress >= achievement.limit)
            won.push_back({{"code", achievement.id}, {"date", account.lastSeenAt}});
        else waiting.push_back({{"code", achievement.id}, {"userCount", std::min(progress, achievement.limit)}});
    }
    Json answer = Message(1100);
    answer.update({{"resultCode", 0},
                   {"user",
                    {{"uid", user.id},
                     {"name", account.name},
                     {"level", account.level},
                     {"chips", account.chips},
                     {"gameCount", account.statistics.games},
                     {"winCount", account.statistics.wins},
                     {"biggestWin", account.statistics.biggestWin},
                     {"biggestSafe", account.statistics.biggestPot},
                     {"safeCount", account.statistics.pots},
                     {"create_date", account.createdAt},
                     {"waitingAchievements", waiting},
                     {"achievements", won}}}});
    return answer;
}

// Last week's boards must not change any more. So a computer player who was made after the start is on none.
Json House::Leaders(int command, const User& user) const {
    // Each command but 1050 gets the boards of the week before.
    const std::int64_t week = command == 1050 ? Week() : Week() - 1;
    std::vector<const Account*> players;
    for (const auto& [id, account] : _book.Accounts())
        if (!account.IsComputer() || id >= _lastOwnComputer) players.push_back(&account);
    // The kind is a pointer to a member of WeekScores, so that one function can build all three
    // boards.
    const auto board = [&](auto kind) { return WeeklyBoard(players, week, kind, user.id); };
    Json answer = Message(command);
    answer.update({{"until", EndOfWeek()},
                   {"leaderboards",
                    {{"TRN", board(&WeekScores::tournaments)},
                     {"CHIP", board(&WeekScores::chips)},
                     {"SAFE", board(&WeekScores::pots)}}}});
    return answer;
}

}    // namespace standin
