/*
 * Keeps who sits and who watches at a table, and describes the table to clients. People come by
 * Join or Sit and go by Leave, while computer players fill seats, give them up to people and take
 * over from those who leave in mid-game. Take and Vacate do the seating for them all. While a game
 * runs, all four seats must be filled, since much of the code uses At without a check. When the
 * last person is gone, GoQuiet stops the alarms and the game.
 */
#include "standin/game_server/table.h"

#include <nlohmann/json.hpp>

#include "standin/game_server/house.h"

namespace standin {

Table::Table(House& house, Terms terms, int residents) : _house(house), _terms(terms), _residents(residents) {
    for (int seat = 0; seat < residents; ++seat) Take(_house.CallComputerPlayer(true), seat);
    // The pot starts as if earlier games had filled it. With a bet of 1000 and a factor of 3 it
    // holds 1500.
    if (residents) _pot = terms.bet / 2 * static_cast<std::int64_t>(_house.Between(0, 9));
}

bool Table::HasPeople() const {
    return !_watchers.empty() || std::any_of(_seats.begin(), _seats.end(),
                                             [](const Seat& seat) { return seat.user && !seat.user->IsComputer(); });
}

int Table::FreeSeats() const {
    return static_cast<int>(std::count_if(_seats.begin(), _seats.end(), [](const Seat& seat) { return !seat.user; }));
}

// Once a game runs the stake is already paid, so nothing is owed any more.
std::int64_t Table::StakeOwedBy(const User& user) const { return !_game && SeatOf(user) >= 0 ? _terms.bet : 0; }

int Table::SeatOf(const User& user) const {
    return FindSeat([&](const Seat& seat) { return seat.user == &user; });
}

// The first person, or else the first computer player.
Json Table::Owner() const {
    const User* owner = nullptr;
    // A computer player who was found first gives way to the first person, and a person gives way
    // to nobody.
    for (const Seat& seat : _seats)
        if (seat.user && (!owner || (owner->IsComputer() && !seat.user->IsComputer()))) owner = seat.user;
    return owner ? Player(*owner) : Json();
}

Json Table::Player(const User& user) const {
    const int seat = SeatOf(user);
    Json record = UserRecord(user);
    record.update(
        {{"position", seat}, {"giftId", user.gift}, {"goingDouble", seat >= 0 && _game && _game->GoesDouble(seat)}});
    return record;
}

// A full table is called started even before the deal. Welcome overrides that for those who are at
// the table.
Json Table::Info() const {
    return {{"tableId", _terms.id},
            {"bet", _terms.bet},
            {"safe", _pot},
            {"state", _game || !FreeSeats() ? "GAME_STARTED" : "OPEN"},
            {"dealer", _game ? At(_game->Dealer()).id : 0},
            {"remainingSeconds", 0},
            {"isDouble", _terms.isDouble},
            {"isChatEnabled", !_terms.IsTournament()}};
}

Json Table::Summary() const {
    Json table = Info(), players = Json::array();
    for (const Seat& seat : _seats) {
        // An empty seat becomes null, so that the index in the list stays the seat number.
        players.push_back(seat.user ? UserRecord(*seat.user) : Json());
        if (seat.user) players.back()["uid"] = std::to_string(seat.user->id);    // a text in this list only
    }
    table["players"] = players;
    return table;
}

Json Table::Invitation() const {
    Json players = Json::array();
    for (const Seat& seat : _seats)
        if (seat.user) players.push_back(Player(*seat.user));
    return {{"table", Info()}, {"players", players}};
}

Json Table::GameFor(const User& user) const {
    if (!_game) return {};
    const int own = SeatOf(user);
    // Whole seconds, rounded down: 12.7 becomes 12. It stays 0 during the grace that BeginTurn
    // adds to the limit.
    const int remaining = static_cast<int>(std::max(0., _turnEnds - _house.Time().Now()));
    Json game{{"turnInfo", {{"remainingTime", remaining}, {"currentPlayerId", At(_game->Turn()).id}}},
              {"gosterge", _game->Indicator()},
              {"stackCount", _game->PileCount()},
              {"gameId", _gameId}};
    // Only the user's own tiles are sent. Of the other hands he gets the counts, and a watcher
    // gets no deck.
    if (own >= 0) game["deck"] = {{"tiles", _game->Hand(own)}};
    Json discards = Json::array(), counts = Json::array();
    for (int seat = 0; seat < 4; ++seat) {
        const Tiles& tiles = _game->Discards(seat);
        discards.push_back(tiles.empty() ? Json() : Json(tiles));
        counts.push_back({{"uid", At(seat).id}, {"count", _game->Hand(seat).size()}});
    }
    game["tileHistory"] = {{"tiles", discards}};
    game["userPileCount"] = counts;
    return game;
}

void Table::Welcome(User& user) const {
    Json message = Message(2001), players = Json::array(), watchers = Json::array();
    for (const Seat& seat : _seats)
        if (seat.user) players.push_back(Player(*seat.user));
    for (const User* watcher : _watchers) watchers.push_back(Player(*watcher));
    Json info = Info();
    info["state"] = _game ? "GAME_STARTED" : "OPEN";
    message.update({{"players", players},
                    {"spectators", watchers},
                    {"tableInfo", info},
                    {"owner", Owner()},
                    {"position", SeatOf(user)},
                    {"game", GameFor(user)},
                    {"roomId", _terms.room},
                    {"timeBonus", _house.TimeBonus(user)}});
    _house.Send(user, message);
}

void Table::Tell(const Json& message, const User* except) const {
    for (const Seat& seat : _seats)
        if (seat.user && seat.user != except) _house.Send(*seat.user, message);
    for (const User* watcher : _watchers)
        if (watcher != except) _house.Send(*watcher, message);
}

// The wanted seat when it is free, else another one, for which a computer player may leave. -1 while a game runs.
int Table::ChooseSeat(int wanted) {
    if (_game || wanted < 0) return -1;
    if (wanted < 4 && !_seats[wanted].user) return wanted;
    if (const int free = FindSeat([](const Seat& seat) { return !seat.user; }); free >= 0) return free;
    // No seat is free at this point, so every seat has a user to ask.
    const int computer = FindSeat([](const Seat& seat) { return seat.user->IsComputer(); });
    if (computer >= 0) Vacate(computer);
    return computer;
}

void Table::Take(User& user, int seat) {
    // This also resets isSubstitute and timeOuts, so whoever sits down starts without the marks of
    // the one before.
    _seats[seat] = {&user};
    user.table = this;
    // A computer player with less than ten bets gets a new balance. With a bet of 1000, the
    // numbers 25 and 340 make 25340 chips.
    if (user.IsComputer() && user.account.chips < 10 * _terms.bet) {
        user.account.chips = _terms.bet * static_cast<std::int64_t>(_house.Between(10, 90));
        user.account.chips += static_cast<std::int64_t>(_house.Between(0, _terms.bet));
    }
    if (user.IsComputer()) _house.TellFriends(user);
    // Wait counts the time to the start from the moment when the last seat was taken.
    if (!FreeSeats()) _fullSince = _house.Time().Now();
}

void Table::Vacate(int seat) {
    User& user = At(seat);
    Json message = Message(2008);
    // Player looks up the position, so this must come before the seat is emptied. The owner is
    // looked up after it, as it may have been this user.
    message["player"] = Player(user);
    _seats[seat] = {};
    user.StandUp(_house.Time().Now());
    message.update({{"owner", Owner()}, {"gameId", _game ? _gameId : 0}});
    Tell(message);
    if (user.IsComputer()) _house.TellFriends(user);
}

void Table::TellOfArrival(const User& user, const User* except) const {
    Json message = Message(2009);
    message["player"] = Player(user);
    Tell(message, except);
}

int Table::Join(User& user, int position) {
    if (user.table) return AlreadyAtTable;
    if (_terms.IsTournament()) return Closed;
    if (user.account.chips < _terms.bet && position >= 0) return NotEnoughChips;
    // Without a seat, he watches if a game runs or if he asked for no position. Otherwise four
    // people sit here, and the table is full.
    const int seat = ChooseSeat(position);
    if (seat < 0 && position >= 0 && !_game) return Full;
    if (seat >= 0) Take(user, seat);
    else _watchers.push_back(&user), user.table = this;
    Welcome(user);
    TellOfArrival(user, &user);
    _house.TellFriends(user);
    // Wait stops _next, which holds the timer of the turn while a game runs.
    if (!_game) Wait();
    return Seated;
}

// Gives exactly the wanted seat or refuses, whereas Join looks for another one.
int Table::Sit(User& user, int position) {
    if (SeatOf(user) >= 0) return AlreadyAtTable;
    if (user.account.chips < _terms.bet) return NotEnoughChips;
    if (_game || position < 0 || position > 3 || _seats[position].user) return Full;
    // Tell goes through seats and watchers, so he would get everything twice if he stayed in both.
    std::erase(_watchers, &user);
    Take(user, position);
    TellOfArrival(user);
    Json message = Message(2010);
    message.update({{"tableId", _terms.id}, {"position", position}});
    _house.Send(user, message);
    Wait();
    return Seated;
}

bool Table::Invite(User& computer) {
    const int free = FindSeat([](const Seat& seat) { return !seat.user; });
    if (_game || computer.table || free < 0) return false;
    Take(computer, free);
    TellOfArrival(computer);
    Wait();
    return true;
}

void Table::Leave(User& user, bool autoKick, bool noChips) {
    Json answer = Message(2002);
    answer.update({{"autoKick", autoKick}, {"noChips", noChips}, {"gameId", _game ? _gameId : 0}});
    _house.Send(user, answer);
    const int seat = SeatOf(user);
    // Who leaves a tournament in mid-game has lost it. When a game has ended, _game is already
    // reset, so the result isn't counted again here.
    if (seat >= 0 && _game && _terms.IsTournament()) _house.CountTournamentGame(user, Outcome::Loss);
    Json again = Message(2008);
    if (seat >= 0) Vacate(seat);
    std::erase(_watchers, &user);
    // Vacate has done this only for a user with a seat; a watcher needs it too.
    user.StandUp(_house.Time().Now());
    _house.TellFriends(user);
    if (!HasPeople()) return GoQuiet();
    if (seat >= 0 && _game) {
        // A computer player goes on with his tiles. Then clients are told again that he left: he doesn't watch either.
        User& substitute = _house.CallComputerPlayer();
        Take(substitute, seat);
        // Must follow Take, which resets the whole seat.
        _seats[seat].isSubstitute = true;
        Json message = Message(1986);
        message.update({{"botId", substitute.id}, {"position", seat}});
        Tell(message);
        // The turn was that of the person who left, and _next still waits for him to time out.
        if (_game->Turn() == seat) Think();
    }
    // His position is -1 by now, while the message from Vacate still had his seat.
    again.update({{"player", Player(user)}, {"owner", Owner()}, {"gameId", _game ? _gameId : 0}});
    Tell(again);
    if (!_game) Wait();
}

void Table::LoseSight(User& user) {
    // Who has a seat keeps it, and TimeOut plays for him until he is kicked.
    if (SeatOf(user) < 0) Leave(user);
}

// Called when no person is left, or no game will follow. The table's own computer players stay.
void Table::GoQuiet() {
    _next.Stop();
    _tidying.Stop();
    _deciding.Stop();
    _game.reset();
    _startsFrom = _fillsFrom = 0;
    int stay = _residents;
    for (Seat& seat : _seats) {
        // Empty seats and substitutes don't use up the count. With two residents and a substitute
        // in the second of four taken seats, the first and third stay, and the second and fourth
        // are emptied.
        if (!seat.user || (!seat.isSubstitute && stay-- > 0)) continue;
        User& user = *std::exchange(seat, {}).user;
        user.StandUp(_house.Time().Now());
        _house.TellFriends(user);
    }
}

void Table::ExpectGuest() {
    constexpr double toMakeUpHisMind = 120;
    _expectsUntil = _house.Time().Now() + toMakeUpHisMind;
}

void Table::ExpectFriends() {
    constexpr double toAskThem = 30;
    _fillsFrom = _house.Time().Now() + toAskThem;
}

void Table::ChangeResidents(int by) {
    // For these two minutes an invited person finds the table as it was.
    if (HasPeople() || _house.Time().Now() < _expectsUntil) return;
    const int free = FindSeat([](const Seat& seat) { return !seat.user; });
    if (by > 0 && free >= 0) Take(_house.CallComputerPlayer(true), free);
    // Counted anew from who sits here. With three seated and -1 this gives 2, and GoQuiet then
    // sends the third away. With two seated and +1, a third has just sat down, and 3 stay.
    _residents = std::max(0, 4 - FreeSeats() + std::min(by, 0));
    GoQuiet();
}

}    // namespace standin
