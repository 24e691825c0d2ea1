#pragma once
#include <cstdint>
#include <optional>
#include <set>
#include <string>

#include "standin/wire/json.h"

namespace standin {

class Table;

constexpr int TournamentRoom = 1048;

// The line to a person, as the house sees it.
class Client {
public:
    virtual void Send(const std::string& text) = 0;
    virtual void Close() = 0;    // after what was sent

protected:
    ~Client() = default;
};

// A person, or a computer player: those have ids from -1 down to -999.
struct User {
    std::int64_t id = 0;
    std::string name;
    int level = 1, experience = 0, loyalty = 0;
    std::int64_t chips = 0, diamonds = 50;
    int games = 0, wins = 0, pots = 0;
    std::int64_t biggestWin = 0, biggestPot = 0;
    int gift = 0;

    Client* client = nullptr;    // none while he is away
    Table* table = nullptr;
    int room = 0;    // none: 0
    std::set<std::int64_t> friends;
    std::string settings;                  // as his client sent them, or empty
    int bonusStage = 1;                    // 0: all done
    double bonusPlayed = 0;                // seconds of that stage, before this game
    std::optional<double> playingSince;    // in a game that counts for the bonus

    struct Run {    // of a tournament
        int payment, lives, wins = 0;
        bool isWon = false;    // and the prize not yet claimed
        bool isSearching = false;
    };
    std::optional<Run> run;
    int runs = 0;

    void StopPlaying(double now);
    void StandUp(double now);    // from his seat, or his place to watch from
    bool IsComputer() const { return IsComputerId(id); }
    static bool IsComputerId(std::int64_t id) { return id < 0 && id > -1000; }
};

Json Message(int command, int error = 0);    // with its name where that is known
Json UserRecord(const User& user);
Json ShortRecord(const User& user);    // as lists of players have it
Json FriendRecord(const User& user);
Json Whereabouts(const User& user);                             // for his friends
Json TournamentState(const User& user, bool isOver = false);    // of his run

}    // namespace standin
