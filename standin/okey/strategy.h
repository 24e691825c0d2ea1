#pragma once
#include <optional>

#include "standin/okey/judge.h"

namespace standin {

// How a computer player thinks about its own hand. It knows no other tiles than these.

struct Arrangement {
    Board sets;
    Tiles rest;
};

// As many tiles in runs and groups as possible, and among the rest those that may become some.
Arrangement Arrange(const Tiles& hand, const Judge& judge);
Arrangement ArrangePairs(const Tiles& hand, const Judge& judge);

struct Finish {
    Board board;
    int last;
};

// Of a hand of 15 tiles. With the okey as last tile where that works.
std::optional<Finish> FindFinish(const Tiles& hand, const Judge& judge, bool goesDouble);

bool WantsTile(const Tiles& hand, int tile, const Judge& judge, bool goesDouble);
Tiles ChooseDiscards(const Tiles& hand, const Judge& judge, bool goesDouble);    // at least one, the most useless first
bool WantsToGoDouble(const Tiles& hand, const Judge& judge);

}    // namespace standin
