#pragma once
#include <algorithm>
#include <array>
#include <optional>
#include <vector>

#include "standin/game_server/user.h"
#include "standin/okey/game.h"
#include "standin/wire/clockwork.h"

namespace standin {

class House;

// Four seats, who watches, and one game after the other. Plays only while a person is there.
class Table {
public:
    struct Terms {
        std::int64_t id;
        int room;
        std::int64_t bet;
        bool isDouble = false;                                          // partners face each other
        bool IsTournament() const { return room == TournamentRoom; }    // one game, without stakes
    };
    enum Answer {
        Seated = 0,
        Closed = 1,
        NotEnoughChips = 3,
        AlreadyAtTable = 4,
        Full = 5,
        NotEligible = 6,
        Gone = 99
    };

    Table(House& house, Terms terms, int residents = 0);    // computer players who wait here for company

    const Terms& Of() const { return _terms; }
    bool IsPlaying() const { return _game.has_value(); }
    const std::optional<Game>& RunningGame() const { return _game; }
    bool HasPeople() const;
    int FreeSeats() const;
    std::int64_t StakeOwedBy(const User& user) const;    // for the next game, if he is seated and it hasn't begun
    Json Summary() const;                                // as the lobby lists it
    Json Invitation() const;

    // All answer the user and tell the others. A position that can't be had becomes another, or a place to watch from.
    int Join(User& user, int position);
    int Sit(User& user, int position);
    void Leave(User& user, bool autoKick = false, bool noChips = false);
    void Welcome(User& user) const;    // the whole table, as he sees it
    void LoseSight(User& user);        // his client is gone; a seat stays his, a place to watch from doesn't
    bool Invite(User& computer);       // sits down where a seat is free
    void Match(const std::vector<User*>& players);    // for a game of a tournament, which begins by itself

    void Draw(User& user, const Json& message);
    void Discard(User& user, const Json& message);
    void Finish(User& user, const Json& message);
    void ShowIndicator(User& user, int tile);
    void GoDouble(User& user);
    void DecideSoon();               // ends a running game if the outcome was set for one of its players
    void ChangeResidents(int by);    // one comes or goes, unless people are here or expected
    void ExpectGuest();              // a person was invited: the computer players stay as he saw them
    void ExpectFriends();            // of the person who opens it: computer players come later by themselves
    void Tell(const Json& message, const User* except = nullptr) const;    // everybody at the table
    Json Player(const User& user) const;

private:
    struct Seat {
        User* user = nullptr;
        bool isSubstitute = false;    // for a person who left in mid-game
        int timeOuts = 0;             // in a row
    };

    template <class Fits> int FindSeat(Fits fits) const {    // -1: none
        const auto seat = std::find_if(_seats.begin(), _seats.end(), fits);
        return seat == _seats.end() ? -1 : static_cast<int>(seat - _seats.begin());
    }
    int SeatOf(const User& user) const;    // -1: watching
    User& At(int seat) const { return *_seats[seat].user; }
    Json Owner() const;
    Json Info() const;
    Json GameFor(const User& user) const;
    int ChooseSeat(int wanted);
    void Take(User& user, int seat);
    void Vacate(int seat);
    void TellOfArrival(const User& user, const User* except = nullptr) const;
    void GoQuiet();

    void Wait();      // for players, then for the start
    void TidyUp();    // after a game
    void Start();
    void BeginTurn();
    void TimeOut();
    void Think();    // the computer player whose turn it is
    void ThinkAboutDiscard();
    bool IsAttentive() const;
    int SeatOfMove(const User& user, const Json& message) const;      // -1: it isn't for the game that runs
    Refusal DrawFor(int seat, bool fromPile, bool isAuto = false);    // tells everybody, unless it is refused
    Refusal DiscardFor(int seat, int tile, bool isAuto = false);
    void Show(int seat, int tile);
    void End(int winner, const Board& board, int last);    // -1: nobody
    void EndTournamentGame(int winner);
    void Decide();
    std::int64_t PayWinner(int winner, bool withPot);
    void Reward(User& user, bool won);
    bool Refuses(User& user, int command, Refusal refusal) const;

    House& _house;
    const Terms _terms;
    int _residents;
    std::array<Seat, 4> _seats;
    std::vector<User*> _watchers;
    std::int64_t _pot = 0, _gameId = 0;
    std::optional<Game> _game;
    int _dealer = -1;
    double _fullSince = 0, _startsFrom = 0, _fillsFrom = 0, _turnEnds = 0, _expectsUntil = 0;
    Clockwork::Alarm _next, _tidying, _deciding;    // what will happen by itself
};

}    // namespace standin
