#pragma once
#include <list>
#include <map>
#include <set>

#include "standin/game_server/game_server.h"
#include "standin/game_server/table.h"
#include "standin/game_server/user.h"
#include "standin/wire/clockwork.h"

namespace standin {

// Everybody and every table. All of it happens under the clockwork's lock.
class House {
public:
    House(const GameServerOptions& options, Clockwork& clockwork);

    void Receive(Client& client, const Json& message);
    void Lose(Client& client);
    void SignOutEverybody();    // as if each signed in elsewhere
    void Do(Fault fault) { _faults.insert(fault); }
    bool HasFault(Fault fault) { return _faults.erase(fault) > 0; }    // and is over it

    const GameServerOptions& Options() const { return _options; }
    const Clockwork& Time() const { return _clockwork; }
    Game::Random& Random() { return _random; }
    double Between(double from, double to) { return from + (to - from) * (_random() >> 11) / double(1ull << 53); }
    std::int64_t NewGameId() { return ++_lastGame; }
    User& CallComputerPlayer(bool isResident = false);    // one who is at no table
    Json TimeBonus(const User& user) const;
    void Send(const User& user, const Json& message) const;
    void TellFriends(const User& user);    // where he is
    void CountTournamentGame(User& user, bool won);
    std::optional<Game> GameOf(std::int64_t userId);

    DealWishes deal;

private:
    User& SignIn(std::int64_t id);
    void Authenticate(Client& client, const Json& message);
    void InRoom(User& user, int command, const Json& message);
    void AtTable(User& user, int command, const Json& message);
    void AmongPeople(User& user, int command, const Json& message);
    void InTournament(User& user, int command, const Json& message);

    void OpenRooms();
    Table& OpenTable(int room, std::int64_t bet, bool isDouble, int residents);
    Table* FindTable(std::int64_t id);
    User* Find(std::int64_t id);
    void Join(User& user, Table* table, int position);
    void QuickPlay(User& user, const Json& message);
    void CreateTable(User& user, const Json& message);
    void SendTables(User& user);
    int CountIn(int room) const;
    void ClaimBonus(User& user);
    double BonusLeft(const User& user) const;    // seconds
    void Invite(User& user, User* guest);
    void AskFriend(User& user, User* other);
    void AnswerFriend(User& user, User& asker, bool accepts);
    int JoinTournament(User& user, const Json& message);
    void FindOpponents(User& user);
    void AnswerOffer(User& user, const Json& message);
    void ClaimPrize(User& user);
    void SendBalance(const User& user) const;
    Json TournamentInfo() const;
    Json Profile(const User& user) const;
    Json Leaders(int command) const;

    const GameServerOptions _options;
    Clockwork& _clockwork;
    Game::Random _random;
    std::set<Fault> _faults;
    std::int64_t _lastGame = 0, _lastTable = 0, _lastOwnTable = 0;
    std::map<std::int64_t, User> _users;
    std::map<Client*, User*> _clients;
    std::list<Table> _tables;
    std::map<std::int64_t, Clockwork::Alarm> _answers;    // to come, by who gives or awaits them
};

}    // namespace standin
