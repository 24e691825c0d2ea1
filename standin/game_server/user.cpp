/*
 * Builds the JSON that the game server sends about players, and ends a player's time at a table.
 * Message makes the frame of a message, to which callers add their own fields. The records build
 * on one another: UserRecord extends ShortRecord, and FriendRecord takes in Whereabouts. They read
 * the User and its Account and change neither, whereas StopPlaying and StandUp write to both.
 */
#include "standin/game_server/user.h"

#include <map>
#include <nlohmann/json.hpp>

#include "standin/game_server/table.h"

namespace standin {
namespace {

// Each bound belongs to the higher group: level 4 is a Rookie, 5 a Shark, 10 an Ace, 20 a Black
// Jack and 30 a Champion.
const char* LevelGroup(int level) {
    return level < 5 ? "Rookie" : level < 10 ? "Shark" : level < 20 ? "Ace" : level < 30 ? "Black Jack" : "Champion";
}

}    // namespace

// Both kinds of win share one name, so the ledger can't tell them apart. The empty name is for
// values outside the enum.
const char* NameInLedger(Reason reason) {
    switch (reason) {
        case Reason::Gift: return "gift";
        case Reason::Stake: return "stake";
        case Reason::Win:
        case Reason::SecondWin: return "win";
        case Reason::Achievement: return "achievement";
        case Reason::TimeBonus: return "time-bonus";
        case Reason::NewLevel: return "new-level";
        case Reason::DealersShare: return "dealers-share";
        case Reason::PotWon: return "pot";
        case Reason::TilesRanOut: return "stake-returned";
    }
    return "";
}

// Adds the time since playingSince to the bonus time: from 100 to 160 adds 60. The reset keeps a
// second call from counting the same time again.
void User::StopPlaying(double now) {
    if (playingSince) account.bonusPlayed += now - *playingSince;
    playingSince.reset();
}

// The gift shown at the table gives way to the lasting one. The room is left as it is.
void User::StandUp(double now) {
    StopPlaying(now);
    table = nullptr;
    gift = account.lastingGift;
}

// Each account lists only those it blocked itself, so both lists must be asked.
bool User::IsBlockedWith(const User& other) const {
    return account.blocked.contains(other.id) || other.account.blocked.contains(id);
}

Json Message(int command, int error) {
    static const std::map<int, const char*> names{
        {1986, "CLIENT_BOT_ENTERED"},     {2001, "SERVER_JOIN_TABLE"},        {2002, "SERVER_LEAVE_TABLE"},
        {2008, "CLIENT_TABLE_USER_LEFT"}, {2009, "CLIENT_TABLE_USER_JOINED"}, {2010, "SERVER_SIT_TABLE"},
        {2013, "SERVER_GO_DOUBLE"},       {4000, "CLIENT_GAME_START"},        {4002, "SERVER_PICK_TILE"},
        {4008, "SERVER_THROW_TILE"},      {4010, "CLIENT_GAME_END"},
    };
    Json message{{"command", command}};
    // A command that isn't in the map, such as 5001, goes out without command_name.
    if (const auto name = names.find(command); name != names.end()) message["command_name"] = name->second;
    message["error_code"] = error;
    return message;
}

// The tier is sent even if the player hides it; statusVisibility tells the client whether to show
// it. Crowns of both kinds add up in trnWC: 2 silver and 1 gold make 3.
Json ShortRecord(const User& user) {
    const Account& account = user.account;
    const Statistics& done = account.statistics;
    return {{"uid", user.id},
            {"name", account.name},
            {"userType", user.IsComputer() ? 0 : 5},
            {"status", account.club.tier},
            {"statusVisibility", account.showsTier ? 1 : 0},
            {"userStats",
             {{"trnJC", done.tournamentsJoined},
              {"trnWC", done.silverCrowns + done.goldCrowns},
              {"trnWCChip", done.silverCrowns},
              {"trnWCDiamond", done.goldCrowns},
              {"dailyBonusAbuseCount", 0}}},
            {"crownVisibility", account.showsCrown},
            {"level", account.level}};
}

Json UserRecord(const User& user) {
    const Account& account = user.account;
    Json record = ShortRecord(user);
    // A field named here would replace one of the same name from ShortRecord.
    record.update({{"chips", account.chips},
                   {"bingoCurrency", 0},
                   {"diamonds", account.diamonds},
                   {"levelGroup", LevelGroup(account.level)},
                   {"exp", account.experience},
                   {"last_seen", account.lastSeenAt},
                   {"create_date", account.createdAt},
                   {"game_count", account.statistics.games}});
    return record;
}

// A computer player has no client and still counts as online. At a tournament table isTrnTable
// alone is true, at another table isInTable alone, and away from tables neither.
Json Whereabouts(const User& user) {
    const bool isInTournament = user.table && user.table->Of().IsTournament();
    return {{"online", user.client || user.IsComputer()},
            {"isInTable", user.table && !isInTournament},
            {"isTrnTable", isInTournament}};
}

// Here chips are text, while UserRecord has them as a number. seenBy matters for fType only, which
// tells whether the user's Facebook friends include him.
Json FriendRecord(const User& user, const User& seenBy) {
    const Account& account = user.account;
    Json record{{"uid", user.id},
                {"name", account.name},
                {"last_seen", account.lastSeenAt},
                {"chips", std::to_string(account.chips)},
                {"fType", account.facebookFriends.contains(seenBy.id)},
                {"level", account.level},
                {"status", account.club.tier},
                {"statusVisibility", account.showsTier ? 1 : 0}};
    record.update(Whereabouts(user));
    return record;
}

// JoinTournament compares the client's number with this one, and replies use it too, so both
// directions must keep the same numbering.
int PaymentType(Currency currency) { return currency == Currency::Chips ? 1 : 2; }

// ClaimPrize sends the final state while isWon is still set, so isOver has to switch
// needToClaimTrnWin off.
Json TournamentState(const TournamentRun& run, bool isOver) {
    return {{"trnRoomId", TournamentRoom},
            {"remLifeCount", run.lives},
            {"currentWinCount", run.wins},
            {"paymentTypeId", PaymentType(run.currency)},
            {"needToClaimTrnWin", run.isWon && !isOver},
            {"segment", 1},
            {"currentJoinCount", run.number},
            {"trnProgressCompleted", isOver}};
}

}    // namespace standin
