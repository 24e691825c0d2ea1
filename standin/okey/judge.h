#pragma once
#include <vector>

namespace standin {

constexpr int TileCount = 106, FakeOkey = 104;    // the first fake okey; both come after the numbered tiles

struct Face {
    int colour, number;    // 0 to 3 and 1 to 13
    friend bool operator==(const Face&, const Face&) = default;
};

using Tiles = std::vector<int>;
using Board = std::vector<Tiles>;

// Decides what a hand is worth when `indicator` lies open.
class Judge {
public:
    explicit Judge(int indicator);

    bool IsOkey(int tile) const { return tile < FakeOkey && FaceOf(tile) == _okey; }
    bool ShowsIndicator(int tile) const { return tile < FakeOkey && FaceOf(tile) == _indicator; }
    Face PlaysAs(int tile) const { return tile < FakeOkey ? FaceOf(tile) : _okey; }    // not for okeys

    // The order of the tiles doesn't matter.
    bool IsRun(const Tiles& tiles) const;
    bool IsGroup(const Tiles& tiles) const;
    bool IsPair(const Tiles& tiles) const;

    // A run as it lies on the table, with okeys in its gaps; any other set as it is.
    Tiles InOrder(const Tiles& set) const;

    // Whether these sets are a whole hand: runs and groups, or seven pairs for who goes double.
    bool Wins(const Board& board, bool goesDouble) const;

private:
    static Face FaceOf(int tile) { return {tile % 52 / 13, tile % 13 + 1}; }

    const Face _indicator, _okey;
};

}    // namespace standin
