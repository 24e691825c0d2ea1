#include "table/rules/RackList.h"

#include "table/rules/RegularSort.h"

namespace Tessaro {

std::vector<TilePtr> RackList::ToList() const {
    std::vector<TilePtr> tiles;
    for (int column = 0; column < Columns; ++column)
        for (int row = 0; row < Rows; ++row)
            if (const TilePtr& tile = (*this)[{column, row}]) tiles.push_back(tile);
    return tiles;
}

void RackList::UpdateWithEmptyTile(const TilePtr& tile) {
    if (const auto cell = FindCell([](const Tile& other) { return other.Id == Tile::PooledTileId; }))
        (*this)[*cell] = tile;
}

bool RackList::TryToInsertWithShiftingAt(Index2D index, const TilePtr& tile) {
    const bool isFree = !(*this)[index];
    if (!isFree && !TryToShiftAt(index)) {
        for (Index2D other{index.ColumnIndex, 0}; other.RowIndex < Rows; ++other.RowIndex) {
            if (other == index || ((*this)[other] && !TryToShiftAt(other))) continue;
            (*this)[other] = tile;
            return false;
        }
        throw std::out_of_range("");    // the rack has room for 28 tiles
    }
    (*this)[index] = tile;
    return isFree;
}

// Frees an occupied cell by moving the tiles between it and the nearest gap of its row; of two, the right one.
bool RackList::TryToShiftAt(Index2D index) {
    const auto cell = [&](int column) -> TilePtr& { return (*this)[{column, index.RowIndex}]; };
    int right = index.ColumnIndex, left = index.ColumnIndex;
    while (right < Columns && cell(right)) ++right;
    while (left >= 0 && cell(left)) --left;
    if (right == Columns && left < 0) return false;
    const bool toRight = right < Columns && (left < 0 || right - index.ColumnIndex <= index.ColumnIndex - left);
    const int step = toRight ? -1 : 1;
    for (int gap = toRight ? right : left; gap != index.ColumnIndex; gap += step)
        cell(gap) = std::exchange(cell(gap + step), nullptr);
    return true;
}

bool RackList::TryToMoveTileSet(const TileSet& tileSet, Index2D targetIndex, const Tile& holdingTile) {
    const std::vector<TilePtr>& tiles = tileSet.GetTiles();
    const auto holding =
        std::find_if(tiles.begin(), tiles.end(), [&](const TilePtr& tile) { return tile.get() == &holdingTile; });
    const int target = targetIndex.GetIntValue(Columns), lastCell = Columns * Rows - 1;
    if (!tileSet.IsSorted() || holding == tiles.end() || target < 0 || target > lastCell) return false;

    const int place = static_cast<int>(holding - tiles.begin());
    const int last = std::max(std::clamp(target + tileSet.Count() - 1 - place, 0, lastCell), tileSet.Count() - 1);
    const int first = last - tileSet.Count() + 1;
    if (first / Columns != last / Columns) return false;
    const auto cellAt = [](int number) { return Index2D{number % Columns, number / Columns}; };
    const auto isInSet = [&](const Tile& tile) {
        return std::any_of(tiles.begin(), tiles.end(), [&](const TilePtr& other) { return other->Id == tile.Id; });
    };
    for (int number = first; number <= last; ++number)
        if (const TilePtr& there = (*this)[cellAt(number)]; there && !isInSet(*there)) return false;
    for (const TilePtr& tile : tiles)
        if (!GetItemIndex(*tile)) return false;

    for (auto tile = tiles.rbegin(); tile != tiles.rend(); ++tile) Remove(**tile);
    for (int i = 0; i < tileSet.Count(); ++i) (*this)[cellAt(first + i)] = tiles[static_cast<std::size_t>(i)];
    return true;
}

std::vector<TileSetPtr> RackList::GetSets(int indicator, const Tile* finishedTile) const {
    std::vector<TileSetPtr> sets;
    for (int row = 0; row < Rows; ++row) {
        std::vector<TilePtr> stretch;
        for (int column = 0; column <= Columns; ++column) {
            const TilePtr tile = column < Columns ? (*this)[{column, row}] : nullptr;
            if (tile && !(finishedTile && tile->Id == finishedTile->Id)) stretch.push_back(tile);
            else if (!stretch.empty()) sets.push_back(std::make_shared<TileSet>(std::exchange(stretch, {}), indicator));
        }
    }
    return sets;
}

std::shared_ptr<RackList> RackList::Sort(OkeySorter& sorter, int indicator, OkeySorter::SortType sortType) const {
    std::vector<TilePtr> tiles = ToList();
    std::vector<int> ids;
    for (const TilePtr& tile : tiles) ids.push_back(tile->Id);
    const auto sorted = sorter.Sort(ids, indicator, Columns, sortType);
    if (!sorted) return nullptr;
    OkeySorter::Sets sets = *sorted;
    if (sortType == OkeySorter::SortType::Regular && ids.size() == FullHand)    // it may win
        RegularSort(ids, indicator, Columns).Complete(sets);

    auto grid = std::make_shared<RackList>();
    Index2D cursor;
    for (const std::vector<int>& set : sets) {
        const int length = static_cast<int>(set.size());
        const bool isAll = length >= Columns;    // the set fills a whole row, and there is no other set
        if (isAll) cursor = {};
        else if (cursor.ColumnIndex + length > Columns) cursor = {0, cursor.RowIndex + 1};
        for (const int id : set) {
            const auto tile = std::find_if(tiles.begin(), tiles.end(),
                                           [&](const TilePtr& other) { return other && other->Id == id; });
            if (tile == tiles.end() || cursor.RowIndex >= Rows) return nullptr;
            (*grid)[cursor] = std::exchange(*tile, nullptr);
            if (++cursor.ColumnIndex == Columns && isAll) cursor = {0, cursor.RowIndex + 1};
        }
        ++cursor.ColumnIndex;
    }
    return grid;
}

}    // namespace Tessaro
