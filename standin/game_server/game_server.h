#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "standin/game_server/game.h"

namespace standin {

class LineServer;

struct GameServerOptions {
    int port = 0;                    // 0: any free one
    std::string key = "71036140";    // of the frames
    std::string secret = {};         // what clients must sign in with; empty: anything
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
    std::string script = {};         // a file that takes the place of the game, see script.h
    bool prints = false;             // every message, to standard output
};

// What can go wrong on a line or with a request. The first group holds until `None` comes, the second happens once.
enum class Fault {
    None,
    ByteByByte,
    JoinedFrames,
    Silence,
    LatePings,
    RefuseLines,    // new ones, as if nobody listened
    BrokenFrame,
    Close,
    SecondClient,
    DropSignIn,    // the line closes in place of the answer
    RefuseJoin,
    RefuseDraw,
    RefuseDiscard,
    RefuseFinish
};
std::optional<Fault> FaultNamed(std::string_view name);    // as "refuse-draw"
std::string FaultNames();

// A game server on this machine, for the client's tests and for playing without any other. People sign in with any id
// that no computer player has, sit down with computer players or each other, and play by the rules. Its clocks go by
// engine::clock. Any thread.
class GameServer {
public:
    explicit GameServer(GameServerOptions options = {});    // listens when it returns; throws when it can't
    GameServer(const GameServer&) = delete;
    ~GameServer();

    int Port() const;
    void Do(Fault fault);
    void CloseAfter(int messages);                            // cuts all lines after so many more messages to a client
    void WishDeal(const DealWishes& wishes);                  // for all deals from the next one on
    void Send(const std::string& json);                       // to every client, as it is
    std::optional<Game> GameOf(std::int64_t userId) const;    // a copy of the one that runs at his table

    // How many messages went each way, pings included. Who counts his own knows when nothing is under way any more,
    // and time may go on.
    int Sent() const;
    int Heard() const;
    int Lines() const;    // that are open; a client may notice the end of its own much later
    const LineServer& Sockets() const;

private:
    struct Hall;
    std::unique_ptr<Hall> _hall;
};

}    // namespace standin
