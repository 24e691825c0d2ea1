#pragma once
#include <optional>

#include "standin/okey/judge.h"

namespace standin {

// How a computer player thinks about its own hand. It knows no other tiles than these.

struct Arrangement {
    Board sets;
    Tiles rest;
};

// Puts as many tiles as possible into runs and groups, and leaves a rest that may become more.
Arrangement Arrange(const Tiles& hand, const Judge& judge);
Arrangement ArrangePairs(const Tiles& hand, const Judge& judge);

struct Finish {
    Board board;
    int last;
};

// The way to win with a hand of 15 tiles, if there is one; with the okey as last tile where that works.
std::optional<Finish> FindFinish(const Tiles& hand, const Judge& judge, bool goesDouble = false);

bool WantsTile(const Tiles& hand, int tile, const Judge& judge, bool goesDouble = false);
// At least one, the most useless first.
Tiles ChooseDiscards(const Tiles& hand, const Judge& judge, bool goesDouble = false);
bool WantsToGoDouble(const Tiles& hand, const Judge& judge);

}    // namespace standin
