#pragma once
#include <memory>
#include <string>

#include "engine/base/enum_names.h"

namespace Tessaro {

enum class TileColor { Red = 0, Blue = 1, Black = 2, Yellow = 3, None = 4 };

inline const engine::EnumNames& NamesOf(TileColor) {
    using enum TileColor;
    static const auto names = engine::MakeEnumNames<TileColor>(
        {{Red, "Red"}, {Blue, "Blue"}, {Black, "Black"}, {Yellow, "Yellow"}, {None, "None"}});
    return names;
}

// One tile of the game. Holders share it; two tiles are the same when they are the same object.
// Ids 0 to 103 are numbered tiles (colour × 13 + number − 1, + 52 for the second deck), 104 and 105 the fake okeys.
class Tile {
public:
    static constexpr int MinTileIndex = 1, MaxTileIndex = 13, DeckCount = 52, FakeOkeyIdLimit = 103;
    static constexpr int EmptyTileId = 106;     // a free cell of the rack
    static constexpr int PooledTileId = 107;    // face down: the pile's top, and what was just drawn from it

    explicit Tile(int id);            // std::invalid_argument for what is no tile
    Tile(int id, int indicatorId);    // knows whether it is an okey, or the indicator's twin
    Tile(int index, TileColor color, bool secondDeck);
    static std::shared_ptr<Tile> CreateFakeJokerReplica(int indicatorId);    // the face that a fake okey plays as

    const int Id;
    const int Index;    // the number, 1 to 13
    const TileColor Color;
    bool IsPulledFromPool = false;
    bool IsJoker = false;        // the okey of this game
    bool IsTrumpTwin = false;    // the same tile as the indicator, from the other deck
    bool IsAutoMove = false;     // the server moved it for the player
    bool IsFakeJoker() const { return Id > FakeOkeyIdLimit; }
    std::string ToString() const;
};

using TilePtr = std::shared_ptr<Tile>;

constexpr int FullHand = 15;    // of who discards next; all others have one tile less

}    // namespace Tessaro
