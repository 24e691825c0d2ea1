#pragma once
#include <list>
#include <map>
#include <set>

#include "standin/book/book.h"
#include "standin/game_server/game_server.h"
#include "standin/game_server/table.h"
#include "standin/game_server/user.h"

namespace standin {

// All players and tables. Everything happens under the book's lock. The functions lie in the files named below.
class House {
public:
    // With `needsLogin` a player needs the hash of his web login, or the secret of the options.
    House(const GameServerOptions& options, Book& book, bool needsLogin);

    // house.cpp
    void Receive(Client& client, const Json& message);
    void Lose(Client& client);
    void SignOutEverybody();    // as if each signed in elsewhere
    void Do(Fault fault) { _faults.insert(fault); }
    bool HasFault(Fault fault) { return _faults.erase(fault) > 0; }    // true only once: then the fault is over
    User* Find(std::int64_t id);
    User& Admit(std::int64_t id);                         // with a new account, if need be
    User& CallComputerPlayer(bool isResident = false);    // one who is at no table
    void Send(const User& user, const Json& message) const;
    void SetBan(User& user, Ban ban);
    void SetFullPot(double seconds);
    bool IsPotFull() const;

    const GameServerOptions& Options() const { return _options; }
    const Clockwork& Time() const { return _clockwork; }
    Game::Random& Random() { return _random; }
    double Between(double from, double to) { return from + (to - from) * (_random() >> 11) / double(1ull << 53); }
    std::int64_t NewGameId() { return ++_lastGame; }

    // earnings.cpp
    void Pay(User& user, std::int64_t chips, Reason reason);    // and tells his table, or him
    void PushBalance(User& user);
    void RaiseLevel(User& user);
    void AwardAchievements(User& user);
    Json TimeBonus(const User& user) const;

    // people.cpp
    void TellFriends(const User& user);    // where he is
    void AskFriend(User& user, User& other);

    // bustle.cpp
    bool InviteFromSomeTable(User& guest);

    // tournament.cpp
    void CountTournamentGame(User& user, Outcome outcome);
    void StartTournament();
    void EndTournament();

    DealWishes deal;
    Temper temper;

private:
    // house.cpp
    void FillComputerAccount(Account& account);
    bool Knows(std::int64_t id, const Json& signIn);
    void Authenticate(Client& client, const Json& message);
    void Greet(User& user);
    Json Configuration() const;
    void AtTable(User& user, int command, const Json& message);

    // lobby.cpp
    void InRoom(User& user, int command, const Json& message);
    void OpenRooms();
    Json Rooms() const;
    Table& OpenTable(int room, std::int64_t bet, bool isDouble = false, int residents = 0);
    void JoinTable(User& user, std::int64_t table, int position);
    void JoinFriend(User& user, const User& host);
    void Join(User& user, Table& table, int position, const User* host = nullptr);
    void QuickPlay(User& user, const Json& message);
    void CreateTable(User& user, const Json& message);
    void SendTables(User& user);
    int CountIn(int room) const;

    // earnings.cpp
    void SendBalance(User& user) const;
    void ClaimBonus(User& user);
    double BonusLeft(const User& user) const;    // seconds
    void SendGift(User& user, const Json& message);

    // people.cpp
    void AmongPeople(User& user, int command, const Json& message);
    void WithOther(User& user, int command, User& other, const Json& message);
    Json WhoCanBeInvited(const User& user) const;
    void Invite(User& user, User& guest);
    void SendInvitation(const User& host, const User& guest) const;
    void AnswerFriend(User& user, User& asker, bool accepts);
    void EndFriendship(User& user, User& other);
    void Block(User& user, User& other, bool blocks);
    bool ComputerAgrees();

    // standings.cpp
    Json Profile(const User& user) const;
    Json Leaders(int command, const User& user) const;

    // bustle.cpp
    void Bustle();
    void Approach(User& person);

    // tournament.cpp
    void InTournament(User& user, int command, const Json& message);
    int JoinTournament(User& user, const Json& message);
    int StartSearch(User& user);
    void FindOpponents(User& user);
    void SendOffers(const User& user) const;
    void AnswerOffer(User& user, const Json& message);
    void ClaimPrize(User& user);
    void SendRun(User& user, bool isOver);
    void AnnounceTournament() const;
    Json TournamentInfo() const;

    const GameServerOptions _options;
    Book& _book;
    const bool _needsLogin;
    const Clockwork _clockwork;    // of the games, which may run faster than the book's
    Game::Random _random;
    Game::Random _whims;    // for moods and visits, so that they don't change the deals
    std::set<Fault> _faults;
    std::int64_t _lastGame = 0, _lastTable = 0;
    std::int64_t _lastOwnTable = 0, _lastOwnComputer = 0;    // the last ids that exist from the start
    std::map<std::int64_t, User> _users;
    std::map<Client*, User*> _clients;
    std::list<Table> _tables;
    std::int64_t _fullPotFrom = 0, _fullPotUntil = 0;    // Unix milliseconds
    bool _isTournamentOn = false;
    double _tournamentEnds = 0;    // by the book's time
    Clockwork::Alarm _tournament, _bustle;
};

}    // namespace standin
