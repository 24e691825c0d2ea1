#include "server_link/responses/Plausible.h"

#include "engine/base/errors.h"
#include "shell/utils/Constants.h"
#include "table/rules/Tile.h"

namespace Tessaro::Plausible {

static constexpr int TilesInGame = Tile::EmptyTileId;    // the client alone uses ids from here on

void Require(bool holds, const char* otherwise) {
    if (!holds) throw engine::FormatError(otherwise);
}

void Position(int position) {
    Require(position >= Constants::TablePlayer::SpectatorPosition && position < static_cast<int>(Seats),
            "no such seat");
}

void TileId(int id) { Require(id >= 0 && id < TilesInGame, "no such tile"); }

void Hand(const std::vector<int>& ids) {
    Require(ids.size() <= FullHand, "too many tiles for a hand");
    for (const int id : ids) TileId(id);
}

void Stack(const std::vector<int>& ids) {
    Require(ids.size() <= TilesInGame, "too many tiles for a stack");
    for (const int id : ids) TileId(id);
}

void PileCount(int count) { Require(count >= 0 && count <= TilesInGame, "no such number of tiles in the pile"); }

void Amount(std::int64_t chips) {
    constexpr std::int64_t most = std::int64_t{1} << 60;
    Require(chips >= -most && chips <= most, "no such amount of chips");
}

}    // namespace Tessaro::Plausible
