#include "table/rules/Tile.h"

#include <stdexcept>

#include "table/rules/Index2D.h"

namespace Tessaro {
namespace {

constexpr int TileColors = 4;

int OkeyOf(int indicatorId) { return (indicatorId + 1) % Tile::MaxTileIndex == 0 ? indicatorId - 12 : indicatorId + 1; }

TileColor ColorOf(int id) {
    if (id < 0) throw std::invalid_argument("");
    return id > Tile::FakeOkeyIdLimit ? TileColor::None
                                      : static_cast<TileColor>(id % Tile::DeckCount / Tile::MaxTileIndex);
}

int IdOf(int index, TileColor color, bool secondDeck) {
    const int place = static_cast<int>(color);
    if (index < Tile::MinTileIndex || index > Tile::MaxTileIndex || place < 0 || place > TileColors)
        throw std::invalid_argument("");
    return place * Tile::MaxTileIndex + index - 1 + (secondDeck ? Tile::DeckCount : 0);
}

}    // namespace

Tile::Tile(int id) : Id(id), Index(id % DeckCount % MaxTileIndex + 1), Color(ColorOf(id)) {}

Tile::Tile(int id, int indicatorId) : Tile(id) {
    if (IsFakeJoker()) return;
    IsJoker = id % DeckCount == OkeyOf(indicatorId) % DeckCount;
    IsTrumpTwin = id % DeckCount == indicatorId % DeckCount;
}

Tile::Tile(int index, TileColor color, bool secondDeck)
    : Id(IdOf(index, color, secondDeck)), Index(index), Color(color) {}

TilePtr Tile::CreateFakeJokerReplica(int indicatorId) { return std::make_shared<Tile>(OkeyOf(indicatorId)); }

std::string Tile::ToString() const { return "Id: " + std::to_string(Id) + ", Color: " + engine::EnumName(Color); }

std::string Index2D::ToString() const {
    return "ColumnIndex: " + std::to_string(ColumnIndex) + ", RowIndex: " + std::to_string(RowIndex);
}

}    // namespace Tessaro
