#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "standin/book/account.h"
#include "standin/okey/game.h"

namespace standin {

class Book;
class LineServer;

enum class Temper { Agreeable, Moody, Refusing };    // of computer players who are invited, or asked to be friends
enum class Outcome { Win, Loss, Draw };

struct TournamentOptions {
    // Of a tournament, and from its end to the next; `timeFactor` doesn't change them.
    double seconds = 7200, pause = 300;
    int mostRuns = 10;    // of one player in one tournament
};

struct GameServerOptions {
    static constexpr int MostRooms = 6;

    int port = 0;                    // 0: any free one
    std::string key = "71036140";    // that messages are encrypted with
    std::string secret = {};         // signs in any id; see GameServer
    std::uint64_t seed = 1;
    double timeFactor = 1;    // how many seconds pass for the server in one
    std::string name = "Oyuncu";
    std::int64_t chips = 1'000'000;
    int level = 10;
    int bonusStage = 1;        // of the chest, 1 to 6; 0: all done
    double bonusPlayed = 0;    // seconds of that stage
    int rooms = 1;
    int computerPlayers = 3;         // at most so many sit down at a person's table
    bool areAbsentMinded = false;    // they miss every other chance, so that a person wins more often
    int gameStartTime = 5;           // seconds from the fourth player to the deal
    DealWishes deal = {};            // for every deal
    bool prints = false;             // every message, to standard output
    bool isLively = false;           // tables fill and empty, and computer players invite and befriend people unasked
    Temper temper = Temper::Agreeable;
    TournamentOptions tournament = {};

    Account Newcomer() const;    // with the name, chips, level and bonus above
};

// What can go wrong on a line or with a request. All up to RefuseLines hold until None comes, the others happen once.
enum class Fault {
    None,
    ByteByByte,
    JoinedFrames,
    Silence,
    LatePings,
    RefuseLines,    // new connections, as if nobody listened
    BrokenFrame,
    Close,
    SecondClient,
    DropSignIn,    // the line closes in place of the answer
    RefuseSignIn,
    RefuseJoin,     // joining a table fails: it is closed
    NotEligible,    // joining fails: it isn't for this player
    TableGone,      // joining fails: it is there no more
    RefuseGift,
    NoOpponents,    // in a tournament
    RefuseDraw,
    RefuseDiscard,
    RefuseFinish
};
std::optional<Fault> FaultNamed(std::string_view name);    // as "refuse-draw"
std::string FaultNames();

// A game server on this machine, for tests and for playing without any other. People play by the rules, with computer
// players or each other. Its clocks go by engine::clock. Any thread.
class GameServer {
public:
    // Listens when it returns, and throws when it can't. Without a book anybody can sign in, unless there is a secret.
    // With a book, which must outlive the server, it takes the hash of the player's last web login, or the secret.
    explicit GameServer(GameServerOptions options = {});
    GameServer(GameServerOptions options, Book& book);
    GameServer(const GameServer&) = delete;
    ~GameServer();

    int Port() const;
    void Do(Fault fault);
    void CloseAfter(int messages);                            // cuts all lines after so many more; pings don't count
    void WishDeal(const DealWishes& wishes);                  // for all deals from the next one on
    void Send(const std::string& json);                       // to every client, as it is
    std::optional<Game> GameOf(std::int64_t userId) const;    // a copy of the one that runs at his table

    void SetTemper(Temper temper);
    void SetFullPot(double seconds);    // from now on; 0 ends it
    void StartTournament();
    void EndTournament();    // the next one starts after the pause

    // The functions with a user id throw when it has no account.
    void PushBalance(std::int64_t userId);                    // a tenth of a second from now
    bool InviteFromSomeTable(std::int64_t userId);            // by a computer player; false when none waits at a table
    std::int64_t AskToBeFriends(std::int64_t userId);         // returns the id of the computer player who asks
    void DecideGame(std::int64_t userId, Outcome outcome);    // two seconds into his next game, or from now if one runs
    void RaiseLevel(std::int64_t userId);
    void SetBan(std::int64_t userId, Ban ban);

    // How many messages went each way, pings included. A test that counts its client's knows when none is under way.
    int Sent() const;
    int Heard() const;
    int Lines() const;    // open connections; a client may notice much later that its own has ended
    const LineServer& Sockets() const;

private:
    struct Hall;
    std::unique_ptr<Hall> _hall;
};

}    // namespace standin
