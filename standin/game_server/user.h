#pragma once
#include <cstdint>
#include <optional>
#include <set>
#include <string>

#include "standin/book/account.h"
#include "standin/game_server/game_server.h"
#include "standin/wire/clockwork.h"
#include "standin/wire/json.h"

namespace standin {

class Table;

constexpr int TournamentRoom = 1048;
constexpr int Blocked = -25;    // the error of whatever is asked between two of whom one has blocked the other

// Why chips change hands, as clients number it.
enum class Reason {
    Gift = 1,
    Stake = 2,
    Win = 3,
    SecondWin = 4,
    Achievement = 15,
    TimeBonus = 16,
    NewLevel = 17,
    DealersShare = 18,
    PotWon = 19,
    TilesRanOut = 20
};
const char* NameInLedger(Reason reason);

// The connection to a person's client.
class Client {
public:
    virtual void Send(const std::string& text) = 0;
    virtual void Close() = 0;    // after what was sent

protected:
    ~Client() = default;
};

// A person or a computer player: his account, and what isn't saved.
struct User {
    explicit User(Account& account) : account(account), id(account.id), gift(account.lastingGift) {}

    Account& account;
    const std::int64_t id;
    int gift;

    Client* client = nullptr;    // null while he is away
    Table* table = nullptr;
    int room = 0;                          // none: 0
    std::optional<double> playingSince;    // in a game that counts for the bonus
    std::set<std::int64_t> askedBy;        // who wait for his answer to a friend request
    std::optional<Outcome> nextOutcome;    // of his next game
    int runs = 0;                          // in the tournament that is on
    bool isRunLate = false;                // the run's tournament ended while he played

    Clockwork::Alarm search;                // for opponents
    Clockwork::Alarm push;                  // of his balance
    Clockwork::Alarm arrival, answering;    // of a computer player who was invited, or asked to be a friend

    void StopPlaying(double now);
    void StandUp(double now);    // from his seat, or his place to watch from
    bool IsComputer() const { return account.IsComputer(); }
    bool IsBlockedWith(const User& other) const;    // by either of the two
};

Json Message(int command, int error = 0);    // with the command's name if known
Json UserRecord(const User& user);
Json ShortRecord(const User& user);    // as lists of players have it
Json FriendRecord(const User& user, const User& seenBy);
Json Whereabouts(const User& user);    // for his friends
int PaymentType(Currency currency);
Json TournamentState(const TournamentRun& run, bool isOver = false);

}    // namespace standin
