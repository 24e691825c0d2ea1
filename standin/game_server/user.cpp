#include "standin/game_server/user.h"

#include <map>
#include <nlohmann/json.hpp>

#include "standin/game_server/table.h"

namespace standin {
namespace {

const char* LevelGroup(int level) {
    return level < 5 ? "Rookie" : level < 10 ? "Shark" : level < 20 ? "Ace" : level < 30 ? "Black Jack" : "Champion";
}

}    // namespace

void User::StopPlaying(double now) {
    if (playingSince) bonusPlayed += now - *playingSince;
    playingSince.reset();
}

void User::StandUp(double now) {
    StopPlaying(now);
    table = nullptr;
    gift = 0;
}

Json Message(int command, int error) {
    static const std::map<int, const char*> names{
        {1986, "CLIENT_BOT_ENTERED"},     {2001, "SERVER_JOIN_TABLE"},        {2002, "SERVER_LEAVE_TABLE"},
        {2008, "CLIENT_TABLE_USER_LEFT"}, {2009, "CLIENT_TABLE_USER_JOINED"}, {2010, "SERVER_SIT_TABLE"},
        {2013, "SERVER_GO_DOUBLE"},       {4000, "CLIENT_GAME_START"},        {4002, "SERVER_PICK_TILE"},
        {4008, "SERVER_THROW_TILE"},      {4010, "CLIENT_GAME_END"},
    };
    Json message{{"command", command}};
    if (const auto name = names.find(command); name != names.end()) message["command_name"] = name->second;
    message["error_code"] = error;
    return message;
}

Json ShortRecord(const User& user) {
    return {
        {"uid", user.id},
        {"name", user.name},
        {"userType", user.IsComputer() ? 0 : 5},
        {"status", user.loyalty},
        {"statusVisibility", 1},
        {"userStats", {{"trnJC", 0}, {"trnWC", 0}, {"trnWCChip", 0}, {"trnWCDiamond", 0}, {"dailyBonusAbuseCount", 0}}},
        {"crownVisibility", true},
        {"level", user.level}};
}

Json UserRecord(const User& user) {
    constexpr std::int64_t created = 1'628'067'371'000, seen = 1'633'420'184'000;
    Json record = ShortRecord(user);
    record.update({{"chips", user.chips},
                   {"bingoCurrency", 0},
                   {"diamonds", user.diamonds},
                   {"levelGroup", LevelGroup(user.level)},
                   {"exp", user.experience},
                   {"last_seen", user.IsComputer() ? 0 : seen},
                   {"create_date", user.IsComputer() ? 0 : created},
                   {"game_count", user.games}});
    return record;
}

Json Whereabouts(const User& user) {
    const bool isInTournament = user.table && user.table->Of().IsTournament();
    return {{"online", user.client || user.IsComputer()},
            {"isInTable", user.table && !isInTournament},
            {"isTrnTable", isInTournament}};
}

Json FriendRecord(const User& user) {
    Json record{{"uid", user.id},
                {"name", user.name},
                {"last_seen", 1'633'420'184'000},
                {"chips", std::to_string(user.chips)},
                {"fType", false},
                {"level", user.level},
                {"status", user.loyalty},
                {"statusVisibility", 1}};
    record.update(Whereabouts(user));
    return record;
}

Json TournamentState(const User& user, bool isOver) {
    const User::Run& run = *user.run;
    return {{"trnRoomId", TournamentRoom},
            {"remLifeCount", run.lives},
            {"currentWinCount", run.wins},
            {"paymentTypeId", run.payment},
            {"needToClaimTrnWin", run.isWon && !isOver},
            {"segment", 1},
            {"currentJoinCount", user.runs},
            {"trnProgressCompleted", isOver}};
}

}    // namespace standin
