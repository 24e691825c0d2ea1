#pragma once
#include <array>
#include <optional>
#include <random>

#include "standin/okey/judge.h"

namespace standin {

// What a deal shall hold; everything else comes as shuffled.
struct DealWishes {
    Tiles hand = {};                      // of the first person at the table: up to 14 tiles
    std::optional<int> indicator = {};    // no fake okey
    Tiles draws = {};                     // the first tiles of the pile, in order
    std::optional<int> pile = {};         // how many tiles are left to draw
    std::optional<int> dealer = {};       // a seat
};

// The numbers that refused moves are answered with.
enum class Refusal { None, WrongTurn, WrongTile, NoWinningHand };

// One deal by the rules, without clocks and messages. Players are seats 0 to 3.
class Game {
public:
    using Random = std::mt19937_64;

    Game(int dealer, Random& random, const DealWishes& wishes = {}, int wishingSeat = 0);

    Refusal Draw(int seat, bool fromPile);
    Refusal Discard(int seat, int tile);
    Refusal Finish(int seat, const Board& board, int last);
    Refusal ShowIndicator(int seat, int tile);
    void GoDouble(int seat) { _players[seat].goesDouble = true; }

    int Dealer() const { return _dealer; }
    int Indicator() const { return _indicator; }
    int Turn() const { return _turn; }
    bool HasDrawn() const { return Hand(_turn).size() == 15; }
    int LastDrawn() const { return _lastDrawn; }    // by the player whose turn it is
    int PileCount() const { return static_cast<int>(_pile.size()); }
    bool IsOver() const { return _isOver; }
    const Judge& Rules() const { return _judge; }

    const Tiles& Hand(int seat) const { return _players[seat].hand; }
    const Tiles& Discards(int seat) const { return _players[seat].discards; }    // what still lies there, oldest first
    bool GoesDouble(int seat) const { return _players[seat].goesDouble; }
    bool HasDiscarded(int seat) const { return _players[seat].hasDiscarded; }

    static int After(int seat) { return (seat + 1) % 4; }
    static int Before(int seat) { return (seat + 3) % 4; }

private:
    struct Player {
        Tiles hand, discards;
        bool goesDouble = false, hasDiscarded = false, hasShown = false;
    };

    const int _dealer, _indicator;
    const Judge _judge;
    std::array<Player, 4> _players;
    Tiles _pile;    // the next tile is the last
    int _turn, _lastDrawn = -1;
    bool _isOver = false;
};

}    // namespace standin
